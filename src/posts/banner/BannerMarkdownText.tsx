import { Fragment, type ReactNode, useMemo } from 'react';
import { Parser } from '@/markdown/parser/parser';
import { MarkdownRenderer, type Renderers } from '@/markdown/view/MarkdownRenderer';

const nothing = () => null;
const blank = () => ' ';
const line = ({ children }: { children: ReactNode[] }) => [...children, ' '];

/** Only the words of paragraphs and headings fit into one line. */
const renderers: Partial<Renderers> = {
  text: ({ literal }) => literal,
  paragraph: line,
  heading: line,
  softBreak: blank,
  hardBreak: blank,
  emoji: nothing,
  image: nothing,
  codeBlock: nothing,
  blockQuote: nothing,
  list: nothing,
  thematicBreak: nothing,
  htmlBlock: nothing,
  htmlInline: nothing,
  table: nothing,
};

const renderer = new MarkdownRenderer({ renderers });

/** The words of an announcement without their markdown. It stands in a text of the caller. */
export function BannerMarkdownText({ value }: { value: string }) {
  const document = useMemo(() => new Parser({ keepsWords: true }).parse(value), [value]);
  return <Fragment>{renderer.render(document)}</Fragment>;
}

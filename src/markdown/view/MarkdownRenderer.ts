import { cloneElement, isValidElement, type ReactNode } from 'react';
import type { ColumnAlign, Node } from '@/markdown/parser/node';

export interface NodeProps {
  /** The types of the nodes around this one, from the outside inwards. */
  context: readonly string[];
  /** Goes on after a picture that stood in the text. */
  continue?: boolean;
  index?: number;
}

type Renderer<P = object> = (props: NodeProps & P) => ReactNode;
type Container<P = object> = Renderer<P & { children: ReactNode[] }>;

export interface Renderers {
  text: Renderer<{ literal: string }>;
  emph: Container;
  strong: Container;
  del: Container;
  code: Renderer<{ literal: string }>;
  link: Container<{ href: string }>;
  /** The description comes drawn, and in words for those who do not see the picture. */
  image: Container<{ src: string; description: string; linkDestination?: string }>;
  atMention: Renderer<{ mentionName: string }>;
  channelLink: Renderer<{ channelName: string }>;
  emoji: Renderer<{ emojiName: string; literal: string }>;
  hashtag: Renderer<{ hashtag: string }>;
  paragraph: Container<{ first: boolean }>;
  heading: Container<{ level: number }>;
  codeBlock: Renderer<{ literal: string; language: string }>;
  blockQuote: Container;
  list: Container<{ start: number; tight: boolean; type: 'bullet' | 'ordered' }>;
  item: Container;
  hardBreak: Renderer;
  softBreak: Renderer;
  thematicBreak: Renderer;
  htmlBlock: Renderer<{ literal: string; isBlock: true }>;
  htmlInline: Renderer<{ literal: string }>;
  table: Container<{ numColumns: number }>;
  table_row: Container;
  table_cell: Container<{ align: ColumnAlign }>;
  mention_highlight: Container;
  editedIndicator: Renderer;
  seeMore: Renderer;
}

export interface MarkdownRendererOptions {
  renderers: Partial<Renderers>;
  /** Whether the paragraphs of list items are drawn as such, also in tight lists. */
  renderParagraphsInLists?: boolean;
}

function nameInContext(node: Node): string {
  if (node.type === 'heading') return `heading${node.level}`;
  return node.type === 'table_row' && node.isHeading ? 'table_header_row' : node.type;
}

function wordsOf(node: Node): string {
  const walker = node.walker();
  let words = '';
  for (let event = walker.next(); event; event = walker.next()) {
    words += event.node.isContainer ? '' : event.node.literal;
  }
  return words;
}

/**
 * Draws a tree with one function for each kind of node. A node that has no function shows what it holds, so that no
 * words are lost.
 */
export class MarkdownRenderer {
  constructor(private readonly options: MarkdownRendererOptions) {}

  static forwardChildren = ({ children }: { children: ReactNode[] }): ReactNode => children;

  render(document: Node): ReactNode[] {
    return this.renderChildren(document, []);
  }

  private renderChildren(node: Node, context: readonly string[]): ReactNode[] {
    const drawn: ReactNode[] = [];
    for (let child = node.firstChild; child; child = child.next) {
      const element = this.renderNode(child, context);
      // What a picture was lifted out of may hold nothing any more.
      if (element !== null && element !== undefined && !(Array.isArray(element) && element.length === 0)) {
        drawn.push(isValidElement(element) ? cloneElement(element, { key: drawn.length }) : element);
      }
    }
    return drawn;
  }

  private renderNode(node: Node, context: readonly string[]): ReactNode {
    const { renderers } = this.options;
    const props: NodeProps = { context, continue: node.continue, index: node.index };
    const { literal } = node;

    switch (node.type) {
      case 'text':
        return renderers.text?.({ ...props, literal });
      case 'softbreak':
        return renderers.softBreak?.(props);
      case 'linebreak':
        return renderers.hardBreak?.(props);
      case 'thematic_break':
        return renderers.thematicBreak?.(props);
      case 'edited_indicator':
        return renderers.editedIndicator?.(props);
      case 'see_more':
        return renderers.seeMore?.(props);
      case 'code':
        return (renderers.code ?? renderers.text)?.({ ...props, literal });
      case 'html_inline':
        return (renderers.htmlInline ?? renderers.text)?.({ ...props, literal });
      case 'html_block':
        return renderers.htmlBlock
          ? renderers.htmlBlock({ ...props, literal, isBlock: true })
          : renderers.text?.({ ...props, literal });
      case 'code_block':
        return renderers.codeBlock
          ? renderers.codeBlock({ ...props, literal, language: node.info?.split(/\s/, 1)[0] ?? '' })
          : renderers.text?.({ ...props, literal });
      case 'at_mention':
        if (renderers.atMention) return renderers.atMention({ ...props, mentionName: node.mentionName ?? '' });
        break;
      case 'channel_link':
        if (renderers.channelLink) return renderers.channelLink({ ...props, channelName: node.channelName ?? '' });
        break;
      case 'emoji':
        if (renderers.emoji) return renderers.emoji({ ...props, emojiName: node.emojiName ?? '', literal });
        break;
      case 'hashtag':
        if (renderers.hashtag) return renderers.hashtag({ ...props, hashtag: node.hashtag ?? '' });
        break;
    }
    return this.renderContainer(node, props);
  }

  private renderContainer(node: Node, common: NodeProps): ReactNode {
    const { renderers, renderParagraphsInLists = false } = this.options;
    const children = this.renderChildren(node, [...common.context, nameInContext(node)]);
    const props = { ...common, children };

    switch (node.type) {
      case 'emph':
      case 'strong':
      case 'del':
      case 'item':
      case 'table_row':
      case 'mention_highlight':
        return (renderers[node.type] ?? MarkdownRenderer.forwardChildren)(props);
      case 'block_quote':
        return (renderers.blockQuote ?? MarkdownRenderer.forwardChildren)(props);
      case 'link':
        return renderers.link ? renderers.link({ ...props, href: node.destination ?? '' }) : children;
      case 'image':
        if (!renderers.image) return children;
        return renderers.image({
          ...props,
          src: node.destination ?? '',
          description: wordsOf(node),
          linkDestination: node.linkDestination,
        });
      case 'paragraph': {
        const isInTightList = node.parent?.type === 'item' && node.parent.parent?.listTight === true;
        return renderers.paragraph && (renderParagraphsInLists || !isInTightList)
          ? renderers.paragraph({ ...props, first: node.prev === null })
          : children;
      }
      case 'heading':
        return renderers.heading ? renderers.heading({ ...props, level: node.level ?? 1 }) : children;
      case 'list':
        return renderers.list
          ? renderers.list({
              ...props,
              start: node.firstChild?.index ?? node.listStart ?? 1,
              tight: node.listTight ?? true,
              type: node.listType ?? 'bullet',
            })
          : children;
      case 'table':
        return renderers.table ? renderers.table({ ...props, numColumns: node.alignColumns?.length ?? 0 }) : children;
      case 'table_cell':
        return renderers.table_cell ? renderers.table_cell({ ...props, align: node.align ?? '' }) : children;
      default:
        return children;
    }
  }
}

import { perSession } from '@/common/per-session';
import type { MentionKey } from '@/entities/users/selectors';
import type { Node } from '@/markdown/parser/node';
import { Parser } from '@/markdown/parser/parser';
import { pullOutImages } from '@/markdown/rewrite/images';
import { highlightMentions } from '@/markdown/rewrite/mentions';
import {
  addListItemIndices,
  appendEnding,
  combineTextNodes,
  type Ending,
  keepBareSigns,
} from '@/markdown/rewrite/text';
import { getScheme, isValidUrl } from '@/ui/links/urls';

export interface DocumentOptions {
  mentionKeys: readonly MentionKey[];
  autolinkedUrlSchemes: readonly string[];
  minimumHashtagLength: number;
}

/** Enough for the rows that a person scrolls back and forth over. */
const MOST_DOCUMENTS = 300;
/** A very long text would hold much memory for a message that is rarely seen twice. */
const LONGEST_TEXT = 20_000;

/** "facebook.com/groups/1" and "www.a.mn", but not "Г.Бат/захирал/" or "B.Bat/CEO/". */
const reBareAddress = /^(?:[Ww]{3}|[\w.-]+\.[a-z]+\/)/;

const documents = perSession(() => new Map<string, { options: DocumentOptions; document: Node }>());

function makeDocument(value: string, options: DocumentOptions, ending?: Ending): Node {
  const { autolinkedUrlSchemes, minimumHashtagLength, mentionKeys } = options;
  const parser = new Parser({
    minimumHashtagLength,
    keepsWords: true,
    urlFilter: (url) => {
      const scheme = getScheme(url);
      // Phones begin a message with "Https". A number behind "Tel:" often has blanks, and a link would call a part of it.
      return scheme ? isValidUrl(url) || autolinkedUrlSchemes.includes(scheme) : reBareAddress.test(url);
    },
  });
  const document = highlightMentions(
    pullOutImages(addListItemIndices(combineTextNodes(keepBareSigns(parser.parse(value), value)))),
    mentionKeys,
  );
  return ending ? appendEnding(document, ending) : document;
}

/** The tree of a message as it is drawn. Rows that come back while a list scrolls find theirs again. */
export function getDocument(value: string, options: DocumentOptions, ending?: Ending): Node {
  const key = `${options.minimumHashtagLength} ${ending} ${value}`;
  const known = documents.current.get(key);
  if (
    known?.options.mentionKeys === options.mentionKeys &&
    known.options.autolinkedUrlSchemes === options.autolinkedUrlSchemes
  ) {
    // The map keeps its order of entry, so the first one is always the one that was not asked for longest.
    documents.current.delete(key);
    documents.current.set(key, known);
    return known.document;
  }
  const document = makeDocument(value, options, ending);
  if (value.length <= LONGEST_TEXT) {
    documents.current.delete(key);
    documents.current.set(key, { options, document });
    const [oldest] = documents.current.keys();
    if (documents.current.size > MOST_DOCUMENTS && oldest !== undefined) documents.current.delete(oldest);
  }
  return document;
}

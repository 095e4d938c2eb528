import { escapeRegex } from '@/common/patterns';
import type { MentionKey } from '@/entities/users/selectors';
import { Node, type NodeType } from '@/markdown/parser/node';

/** Scripts that put no spaces between words, so that a name may stand anywhere. */
const reWithoutSpaces = /[\u3000-\u303f\u3040-\u309f\u30a0-\u30ff\uff00-\uff9f\u4e00-\u9faf\u3400-\u4dbf\uac00-\ud7a3]/;

/** Letters that are none for "\b", which knows the English ones alone. */
const OTHER_LETTERS = '\\u00c0-\\u1fff';
const reOtherLetter = new RegExp(`[${OTHER_LETTERS}]`);

const patterns = new WeakMap<MentionKey, RegExp>();

/** What stands before the name is in a group. */
function sourceFor(name: string): string {
  const key = escapeRegex(name);
  if (reWithoutSpaces.test(name)) return key;
  if (!reOtherLetter.test(name)) return `\\b${key}_*\\b`;
  return `(^|[^\\w${OTHER_LETTERS}])${key}_*(?![\\w${OTHER_LETTERS}])`;
}

function patternFor(mention: MentionKey): RegExp {
  let pattern = patterns.get(mention);
  if (!pattern) {
    pattern = new RegExp(sourceFor(mention.key), mention.caseSensitive ? 'g' : 'gi');
    patterns.set(mention, pattern);
  }
  return pattern;
}

interface FoundMention {
  index: number;
  mention: MentionKey | null;
}

/** Finds one mention after the other in a text, and searches no part of it twice for the same key. */
class MentionFinder {
  private readonly searches: { mention: MentionKey; index: number }[];

  constructor(
    private readonly text: string,
    mentionKeys: readonly MentionKey[],
  ) {
    this.searches = mentionKeys
      .filter((mention) => mention.key.trim() !== '')
      .map((mention) => ({ mention, index: -1 }));
  }

  next(from: number): FoundMention {
    let first: FoundMention = { index: -1, mention: null };
    for (const search of this.searches) {
      if (search.index < from) {
        const pattern = patternFor(search.mention);
        pattern.lastIndex = from;
        const found = pattern.exec(this.text);
        search.index = found ? found.index + (found[1]?.length ?? 0) : Number.POSITIVE_INFINITY;
      }
      if (search.index < Number.POSITIVE_INFINITY && (first.index === -1 || search.index < first.index)) first = search;
    }
    return first;
  }
}

/** The earliest mention; of two at the same place the one whose key comes first. */
export function getFirstMention(text: string, mentionKeys: readonly MentionKey[]): FoundMention {
  const { index, mention } = new MentionFinder(text, mentionKeys).next(0);
  return { index, mention };
}

function wrap(node: Node, type: NodeType): Node {
  const wrapper = new Node(type);
  node.insertBefore(wrapper);
  wrapper.appendChild(node);
  return wrapper;
}

function textNode(literal: string): Node {
  const node = new Node('text');
  node.literal = literal;
  return node;
}

/** Leaves the characters between the two places in the node, inside a new one, and the others beside it. */
function highlightTextNode(node: Node, start: number, end: number, type: NodeType): Node {
  const { literal } = node;
  node.literal = literal.slice(start, end);
  const highlight = wrap(node, type);
  if (start !== 0) highlight.insertBefore(textNode(literal.slice(0, start)));
  if (end !== literal.length) highlight.insertAfter(textNode(literal.slice(end)));
  return highlight;
}

/** Answers the last node that the text was split into. */
function highlightText(node: Node, mentionKeys: readonly MentionKey[]): Node {
  const finder = new MentionFinder(node.literal, mentionKeys);
  const { length } = node.literal;
  let rest = node;
  let restStart = 0;
  for (;;) {
    const { index, mention } = finder.next(restStart);
    if (!mention) return rest;
    const end = Math.min(index + mention.key.length, length);
    const highlight = highlightTextNode(rest, index - restStart, end - restStart, 'mention_highlight');
    if (end === length || !highlight.next) return highlight;
    rest = highlight.next;
    restStart = end;
  }
}

function isMentioned(name: string, mentionKeys: readonly MentionKey[]): boolean {
  const mention = `@${name}`;
  return mentionKeys.some(({ key, caseSensitive }) =>
    caseSensitive ? key === mention : key.toLowerCase() === mention.toLowerCase(),
  );
}

export function highlightMentions(document: Node, mentionKeys: readonly MentionKey[]): Node {
  const walker = document.walker();
  for (let event = walker.next(); event; event = walker.next()) {
    const { node, entering } = event;
    if (!entering) continue;
    if (node.type === 'text') {
      walker.resumeAt(highlightText(node, mentionKeys), false);
    } else if (node.type === 'at_mention') {
      const isMention = isMentioned(node.mentionName ?? '', mentionKeys);
      walker.resumeAt(isMention ? wrap(node, 'mention_highlight') : node, false);
    }
  }
  return document;
}

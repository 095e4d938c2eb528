import { type Delimiter, processEmphasis } from '@/markdown/parser/emphasis';
import type { InlineParser, LinkTarget } from '@/markdown/parser/inline-parser';
import { type ImageSize, Node } from '@/markdown/parser/node';
import { isEscapable, normalizeLabel, normalizeURI, unescapeString } from '@/markdown/parser/text';

export interface Bracket {
  node: Node;
  previous: Bracket | null;
  previousDelimiter: Delimiter | null;
  index: number;
  image: boolean;
  bracketAfter: boolean;
}

const NEWLINE = 10;
const SPACE = 32;
const LONGEST_LABEL = 999;

const reBracedDestination = /<(?:[^<>\t\n\\]|\\[!-/:-@[-`{-~])*>/y;
const reSize = /=([0-9]*)x([0-9]*)/y;
const reRestOfLine = / *(?:\n|$)/y;
const reEmailAutolink =
  /<([a-zA-Z0-9.!#$%&'*+/=?^_`{|}~-]+@[a-zA-Z0-9](?:[a-zA-Z0-9-]{0,61}[a-zA-Z0-9])?(?:\.[a-zA-Z0-9](?:[a-zA-Z0-9-]{0,61}[a-zA-Z0-9])?)*)>/y;
// biome-ignore lint/suspicious/noControlCharactersInRegex: control characters end a URI
const reAutolink = /<[A-Za-z][A-Za-z0-9.+-]{1,31}:[^<>\x00-\x20]*>/y;

const titleClosings = new Map([
  ['"', '"'],
  ["'", "'"],
  ['(', ')'],
]);

function pushBracket(parser: InlineParser, block: Node, literal: string) {
  const image = literal === '![';
  if (parser.brackets) parser.brackets.bracketAfter = true;
  parser.brackets = {
    node: parser.appendText(block, literal),
    previous: parser.brackets,
    previousDelimiter: parser.delimiters,
    index: parser.pos + literal.length - 1,
    image,
    bracketAfter: false,
  };
  parser.pos += literal.length;
}

export function parseOpenBracket(parser: InlineParser, block: Node): boolean {
  pushBracket(parser, block, '[');
  return true;
}

export function parseBang(parser: InlineParser, block: Node): boolean {
  if (parser.subject[parser.pos + 1] === '[') {
    pushBracket(parser, block, '![');
  } else {
    parser.appendText(block, '!');
    parser.pos++;
  }
  return true;
}

/** Skips spaces with at most one line feed among them. */
function spnl(parser: InlineParser) {
  let lineFeeds = 0;
  for (let code = parser.peek(); code === SPACE || (code === NEWLINE && lineFeeds === 0); code = parser.peek()) {
    lineFeeds += code === NEWLINE ? 1 : 0;
    parser.pos++;
  }
}

/** The length of the label with its brackets, or 0. */
function parseLinkLabel(parser: InlineParser): number {
  const { subject, pos } = parser;
  if (subject[pos] !== '[') return 0;
  for (let end = pos + 1; end < subject.length && end <= pos + LONGEST_LABEL + 1; end++) {
    const character = subject[end];
    if (character === ']') {
      parser.pos = end + 1;
      return parser.pos - pos;
    }
    if (character === '[') return 0;
    if (character === '\\') end++;
  }
  return 0;
}

/** Everything up to white space or a parenthesis that was not opened here. */
function parsePlainDestination(parser: InlineParser): string | null {
  const { subject, pos } = parser;
  if (parser.unclosedParentheses.has(pos - 1)) return null;
  const open: number[] = [];
  let end = pos;
  for (; end < subject.length; end++) {
    const code = subject.charCodeAt(end);
    if (code === SPACE || (code >= 9 && code <= 13)) break;
    if (code === 92 && isEscapable(subject.charCodeAt(end + 1))) {
      end++;
    } else if (code === 40) {
      open.push(end);
    } else if (code === 41 && open.pop() === undefined) {
      break;
    }
  }
  if (open.length > 0) {
    // What begins inside an unclosed parenthesis fails the same way, save in the innermost one.
    for (const position of open.slice(0, -1)) {
      parser.unclosedParentheses.add(position);
    }
    return null;
  }
  parser.pos = end;
  return subject.slice(pos, end);
}

function parseLinkDestination(parser: InlineParser): string | null {
  const braced = parser.match(reBracedDestination);
  const destination = braced === null ? parsePlainDestination(parser) : braced.slice(1, -1);
  return destination === null ? null : normalizeURI(unescapeString(destination));
}

function parseLinkSize(parser: InlineParser): ImageSize | undefined {
  const found = parser.match(reSize);
  if (found === null) return undefined;
  const [width, height] = found.slice(1).split('x');
  const size: ImageSize = {};
  if (width) size.width = Number(width);
  if (height) size.height = Number(height);
  return size;
}

function findUnescaped(subject: string, character: string, from: number): number {
  for (let position = from; position < subject.length; position++) {
    if (subject[position] === character) return position;
    if (subject[position] === '\\' && isEscapable(subject.charCodeAt(position + 1))) position++;
  }
  return -1;
}

function parseLinkTitle(parser: InlineParser): string | null {
  const { subject, pos } = parser;
  const closing = titleClosings.get(subject.charAt(pos));
  if (!closing) return null;
  const end = parser.findClosing(closing, pos + 1, findUnescaped);
  if (end === -1) return null;
  parser.pos = end + 1;
  return unescapeString(subject.slice(pos + 1, end));
}

interface LinkParts extends LinkTarget {
  size?: ImageSize;
}

/** What stands in parentheses behind a link's text. */
function parseInlineTarget(parser: InlineParser): LinkParts | null {
  const start = parser.pos;
  if (parser.subject[start] === '(') {
    parser.pos++;
    spnl(parser);
    const destination = parseLinkDestination(parser);
    if (destination !== null) {
      spnl(parser);
      const size = parseLinkSize(parser);
      spnl(parser);
      const title = /\s/.test(parser.subject.charAt(parser.pos - 1)) ? parseLinkTitle(parser) : null;
      spnl(parser);
      if (parser.subject[parser.pos] === ')') {
        parser.pos++;
        return { destination, title: title ?? '', size };
      }
    }
  }
  parser.pos = start;
  return null;
}

function parseReferenceTarget(parser: InlineParser, opener: Bracket): LinkParts | null {
  if (parser.refmap.size === 0) return null;
  const start = parser.pos;
  const length = parseLinkLabel(parser);
  let label = '';
  if (length > 2) {
    label = parser.subject.slice(start + 1, parser.pos - 1);
  } else if (!opener.bracketAfter && start - opener.index <= LONGEST_LABEL + 2) {
    label = parser.subject.slice(opener.index + 1, start - 1);
  }
  const target = label && parser.refmap.get(normalizeLabel(label));
  if (!target) {
    parser.pos = start;
    return null;
  }
  return target;
}

export function parseCloseBracket(parser: InlineParser, block: Node): boolean {
  parser.pos++;
  const opener = parser.brackets;
  parser.brackets = opener?.previous ?? null;
  const active = opener && (opener.image || opener.index >= parser.lastLinkStart);
  const target = active && (parseInlineTarget(parser) ?? parseReferenceTarget(parser, opener));
  if (!target) {
    parser.appendText(block, ']');
    return true;
  }

  const link = new Node(opener.image ? 'image' : 'link');
  parser.containers++;
  link.destination = target.destination;
  link.title = target.title;
  if (target.size) link.size = target.size;
  processEmphasis(parser, opener.previousDelimiter);
  while (opener.node.next) {
    link.appendChild(opener.node.next);
  }
  opener.node.insertAfter(link);
  opener.node.unlink();
  if (!opener.image) parser.lastLinkStart = opener.index;
  return true;
}

/** Reads a link reference definition; answers how many characters it took. */
export function parseReference(
  parser: InlineParser,
  text: string,
  refmap: Map<string, LinkTarget>,
  start: number,
): number {
  if (parser.subject !== text) parser.startText(text);
  parser.pos = start;
  const labelLength = parseLinkLabel(parser);
  const label = normalizeLabel(text.slice(start + 1, start + labelLength - 1));
  if (labelLength === 0 || label === '' || text[parser.pos] !== ':') return 0;
  parser.pos++;
  spnl(parser);
  const destination = parseLinkDestination(parser);
  if (!destination) return 0;

  const afterDestination = parser.pos;
  spnl(parser);
  let title = parser.pos > afterDestination ? parseLinkTitle(parser) : null;
  if (title === null || parser.match(reRestOfLine) === null) {
    // The next line may only look like a title.
    title = null;
    parser.pos = afterDestination;
    if (parser.match(reRestOfLine) === null) return 0;
  }
  if (!refmap.has(label)) refmap.set(label, { destination, title: title ?? '' });
  return parser.pos - start;
}

function appendAutolink(parser: InlineParser, block: Node, text: string, prefix: string) {
  const link = new Node('link');
  link.destination = normalizeURI(prefix + text);
  link.title = '';
  parser.appendText(link, text);
  block.appendChild(link);
}

export function parseAutolink(parser: InlineParser, block: Node): boolean {
  const address = parser.match(reEmailAutolink);
  if (address !== null) {
    appendAutolink(parser, block, address.slice(1, -1), 'mailto:');
    return true;
  }
  const uri = parser.match(reAutolink);
  if (uri !== null) {
    appendAutolink(parser, block, uri.slice(1, -1), '');
    return true;
  }
  return false;
}

import type { InlineParser } from '@/markdown/parser/inline-parser';
import { Node } from '@/markdown/parser/node';
import { decodeReference } from '@/markdown/parser/references';
import { characterAt, ENTITY, isEscapable, isWordCharacter, reHtmlTag } from '@/markdown/parser/text';

const BACKQUOTE = 96;
const NEWLINE = 10;
const SPACE = 32;

const ALWAYS = 1;
const NOT_IN_WORDS = 2;

/** The characters at which plain text stops, as another construct may begin there. */
const stops = new Uint8Array(128);
for (const character of '\n`[]\\!<&*_~') {
  stops[character.charCodeAt(0)] = ALWAYS;
}
for (const character of '\'"@:;xX#') {
  stops[character.charCodeAt(0)] = NOT_IN_WORDS;
}

function dashes(run: string): string {
  const { length } = run;
  if (length % 3 === 0) return '—'.repeat(length / 3);
  if (length % 2 === 0) return '–'.repeat(length / 2);
  return length % 3 === 2 ? `${'—'.repeat((length - 2) / 3)}–` : `${'—'.repeat((length - 4) / 3)}––`;
}

/** Plain text, at least one character of it. */
export function parseString(parser: InlineParser, block: Node): boolean {
  const { subject, pos } = parser;
  const smart = parser.options.smart === true;
  const from = pos + (characterAt(subject, pos) > 0xffff ? 2 : 1);
  const limit = parser.mayHoldLinks ? parser.landmarks.nextStart(subject, from) : subject.length;
  let end = from;
  for (; end < limit; end++) {
    const code = subject.charCodeAt(end);
    const stop = code < 128 ? stops[code] : 0;
    if (stop === 0) continue;
    // In the middle of a word these characters begin nothing.
    if (stop === ALWAYS || (stop === NOT_IN_WORDS && (smart || !isWordCharacter(subject.charCodeAt(end - 1))))) break;
  }
  parser.pos = end;
  const text = subject.slice(pos, end);
  parser.appendText(block, smart ? text.replaceAll('...', '…').replace(/--+/g, dashes) : text);
  return true;
}

export function parseNewline(parser: InlineParser, block: Node): boolean {
  parser.pos++;
  const before = block.lastChild;
  let spaces = 0;
  if (before?.type === 'text') {
    const { literal } = before;
    while (literal.charCodeAt(literal.length - 1 - spaces) === SPACE) {
      spaces++;
    }
    if (spaces > 0) before.literal = literal.slice(0, literal.length - spaces);
  }
  block.appendChild(new Node(spaces >= 2 ? 'linebreak' : 'softbreak'));
  while (parser.peek() === SPACE) {
    parser.pos++;
  }
  return true;
}

export function parseBackslash(parser: InlineParser, block: Node): boolean {
  parser.pos++;
  const next = parser.peek();
  if (next === NEWLINE) {
    parser.pos++;
    block.appendChild(new Node('linebreak'));
  } else if (isEscapable(next)) {
    parser.appendText(block, parser.subject.charAt(parser.pos));
    parser.pos++;
  } else {
    parser.appendText(block, '\\');
  }
  return true;
}

function endOfRun(subject: string, start: number): number {
  let end = start;
  while (subject.charCodeAt(end) === BACKQUOTE) {
    end++;
  }
  return end;
}

/** Where the next run of as many backquotes begins. */
function findBackquotes(subject: string, run: string, from: number): number {
  let start = subject.indexOf('`', from);
  while (start !== -1) {
    const end = endOfRun(subject, start);
    if (end - start === run.length) return start;
    start = subject.indexOf('`', end);
  }
  return -1;
}

export function parseBackticks(parser: InlineParser, block: Node): boolean {
  const { subject, pos } = parser;
  const start = endOfRun(subject, pos);
  const run = subject.slice(pos, start);
  const end = parser.findClosing(run, start, findBackquotes);
  if (end === -1) {
    parser.pos = start;
    parser.appendText(block, run);
    return true;
  }
  let content = subject.slice(start, end).replaceAll('\n', ' ');
  if (content.startsWith(' ') && content.endsWith(' ')) content = content.slice(1, -1);
  const code = new Node('code');
  code.literal = block.type === 'table_cell' ? content.replaceAll('\\|', '|') : content;
  block.appendChild(code);
  parser.pos = end + run.length;
  return true;
}

/** The forms that run on to an ending, whatever is in between. */
function endingOfHtml(subject: string, pos: number): string | null {
  if (subject.startsWith('<?', pos)) return '?>';
  if (subject.startsWith('<!', pos)) return subject[pos + 2] === '[' ? ']]>' : '>';
  return null;
}

export function parseHtmlTag(parser: InlineParser, block: Node): boolean {
  const { subject, pos } = parser;
  // The pattern would look for a missing ending all over again from every opening.
  const ending = endingOfHtml(subject, pos);
  if (ending !== null && parser.findClosing(ending, pos) === -1) return false;
  const tag = parser.match(reHtmlTag);
  if (tag === null) return false;
  const node = new Node('html_inline');
  node.literal = tag;
  block.appendChild(node);
  return true;
}

const reEntity = new RegExp(ENTITY, 'iy');

export function parseEntity(parser: InlineParser, block: Node): boolean {
  const reference = parser.match(reEntity);
  if (reference === null) return false;
  parser.appendText(block, decodeReference(reference));
  return true;
}

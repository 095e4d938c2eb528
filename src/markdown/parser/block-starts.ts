import { type ListData, Node } from '@/markdown/parser/node';
import type { Parser } from '@/markdown/parser/parser';
import { startTable, startTableRow } from '@/markdown/parser/tables';
import { CLOSETAG, isAsciiDigit, OPENTAG } from '@/markdown/parser/text';

/** 0: no such block here. 1: a container was opened. 2: a leaf was opened, or the line is used. */
export type BlockStart = (parser: Parser, container: Node) => number;

/** Nobody writes deeper than this; it keeps drawing and the work on each line within bounds. */
const MAXIMUM_DEPTH = 32;

const blockTags =
  'address|article|aside|base|basefont|blockquote|body|caption|center|col|colgroup|dd|details|dialog|dir|div|dl|dt|' +
  'fieldset|figcaption|figure|footer|form|frame|frameset|h[1-6]|head|header|hr|html|iframe|legend|li|link|main|menu|' +
  'menuitem|nav|noframes|ol|optgroup|option|p|param|section|source|title|summary|table|tbody|td|tfoot|th|thead|tr|' +
  'track|ul';

/** In the order of the block types, which count from 1. */
const htmlBlockOpenings = [
  /<(?:script|pre|style)(?:\s|>|$)/iy,
  /<!--/y,
  /<[?]/y,
  /<![A-Z]/y,
  /<!\[CDATA\[/y,
  new RegExp(`</?(?:${blockTags})(?:\\s|/?>|$)`, 'iy'),
  new RegExp(`(?:${OPENTAG}|${CLOSETAG})\\s*$`, 'iy'),
];
const COMPLETE_TAG = 7;

const reThematicBreak = /(?:(?:\*[ \t]*){3,}|(?:_[ \t]*){3,}|(?:-[ \t]*){3,})$/y;
const reSetextLine = /(?:=+|-+)[ \t]*$/y;

const starters = new Uint8Array(128);
for (const character of '#`~*+_=<>-|0123456789') {
  starters[character.charCodeAt(0)] = 1;
}

function matches(pattern: RegExp, parser: Parser): boolean {
  pattern.lastIndex = parser.nextNonspace;
  return pattern.test(parser.currentLine);
}

function isBlankAt(line: string, position: number): boolean {
  return position >= line.length || line[position] === ' ' || line[position] === '\t';
}

/** Ordinary text can only begin a table, and only above a line that looks like a delimiter row. */
export function canStartBlock(parser: Parser, container: Node): boolean {
  if (parser.blank) return false;
  if (parser.indented || container.type === 'table' || container.type === 'table_row') return true;
  if (starters[parser.currentLine.charCodeAt(parser.nextNonspace)] === 1) return true;
  const { nextLine, nextNonspace } = parser;
  return (
    Boolean(nextLine) && (nextLine?.indexOf('|', nextNonspace) !== -1 || nextLine.indexOf('-', nextNonspace) !== -1)
  );
}

function isTooDeep(container: Node): boolean {
  let depth = 0;
  for (let node = container.parent; node; node = node.parent) {
    depth++;
  }
  return depth >= MAXIMUM_DEPTH;
}

function startQuote(parser: Parser, container: Node): number {
  if (parser.indented || parser.currentLine[parser.nextNonspace] !== '>' || isTooDeep(container)) return 0;
  parser.advanceNextNonspace();
  parser.advanceOffset(1);
  if (parser.offset < parser.currentLine.length && isBlankAt(parser.currentLine, parser.offset)) {
    parser.advanceOffset(1, true);
  }
  parser.closeUnmatchedBlocks();
  parser.addChild('block_quote', parser.nextNonspace);
  return 1;
}

/** Takes away a closing run of "#" that stands apart from the text. */
function headingText(rest: string): string {
  let textEnd = rest.length;
  while (textEnd > 0 && isBlankAt(rest, textEnd - 1)) {
    textEnd--;
  }
  let runStart = textEnd;
  while (runStart > 0 && rest[runStart - 1] === '#') {
    runStart--;
  }
  const standsApart = runStart === 0 || isBlankAt(rest, runStart - 1);
  return rest.slice(0, standsApart ? runStart : textEnd);
}

function startHeading(parser: Parser): number {
  const line = parser.currentLine;
  let end = parser.nextNonspace;
  while (line[end] === '#') {
    end++;
  }
  const level = end - parser.nextNonspace;
  if (parser.indented || level < 1 || level > 6 || !isBlankAt(line, end)) return 0;
  parser.advanceNextNonspace();
  parser.advanceOffset(level);
  parser.closeUnmatchedBlocks();
  const heading = parser.addChild('heading', parser.nextNonspace);
  heading.level = level;
  heading._string_content = headingText(line.slice(end));
  parser.advanceOffset(line.length - parser.offset);
  return 2;
}

function startFencedCode(parser: Parser): number {
  const line = parser.currentLine;
  const fence = line[parser.nextNonspace];
  if (parser.indented || (fence !== '`' && fence !== '~')) return 0;
  let end = parser.nextNonspace;
  while (line[end] === fence) {
    end++;
  }
  const length = end - parser.nextNonspace;
  if (length < 3 || line.includes(fence, end)) return 0;
  parser.closeUnmatchedBlocks();
  const block = parser.addChild('code_block', parser.nextNonspace);
  block._isFenced = true;
  block._fenceChar = fence;
  block._fenceLength = length;
  block._fenceOffset = parser.indent;
  parser.advanceNextNonspace();
  parser.advanceOffset(length);
  return 2;
}

function startHtml(parser: Parser, container: Node): number {
  if (parser.indented || parser.currentLine[parser.nextNonspace] !== '<') return 0;
  const type = htmlBlockOpenings.findIndex((opening) => matches(opening, parser)) + 1;
  if (type === 0 || (type === COMPLETE_TAG && container.type === 'paragraph')) return 0;
  parser.closeUnmatchedBlocks();
  // The line keeps its indentation, as it goes into the literal as it is.
  parser.addChild('html_block', parser.offset)._htmlBlockType = type;
  return 2;
}

function startSetextHeading(parser: Parser, container: Node): number {
  if (parser.indented || container.type !== 'paragraph' || !matches(reSetextLine, parser)) return 0;
  parser.closeUnmatchedBlocks();
  const heading = new Node('heading', container.sourcepos);
  heading._open = true;
  heading._string_content = container._string_content;
  container.insertAfter(heading);
  container.unlink();
  parser.tip = heading;
  heading.level = parser.currentLine[parser.nextNonspace] === '=' ? 1 : 2;
  parser.advanceOffset(parser.currentLine.length - parser.offset);
  return 2;
}

function startThematicBreak(parser: Parser): number {
  if (parser.indented || !matches(reThematicBreak, parser)) return 0;
  parser.closeUnmatchedBlocks();
  parser.addChild('thematic_break', parser.nextNonspace);
  parser.advanceOffset(parser.currentLine.length - parser.offset);
  return 2;
}

interface Marker {
  length: number;
  data: ListData;
}

function readMarker(parser: Parser, container: Node): Marker | null {
  const line = parser.currentLine;
  const start = parser.nextNonspace;
  const first = line[start] ?? '';
  const data: ListData = {
    type: 'bullet',
    tight: true,
    bulletChar: '',
    start: null,
    delimiter: '',
    padding: 0,
    markerOffset: parser.indent,
  };
  let end = start;
  if (first === '-' || first === '+' || first === '*') {
    end++;
    data.bulletChar = first;
  } else {
    while (isAsciiDigit(line.charCodeAt(end))) {
      end++;
    }
    const delimiter = line[end];
    if (end === start || end - start > 9 || (delimiter !== '.' && delimiter !== ')')) return null;
    data.type = 'ordered';
    data.start = Number(line.slice(start, end));
    data.delimiter = delimiter;
    end++;
  }
  if (!isBlankAt(line, end)) return null;
  // Inside a paragraph a marker must be plainly meant as one.
  if (container.type === 'paragraph' && (line.slice(end).trim() === '' || (data.start ?? 1) !== 1)) return null;
  return { length: end - start, data };
}

/** Moves to the item's content; answers the columns from the marker to there. */
function takeMarker(parser: Parser, length: number): number {
  parser.advanceNextNonspace();
  parser.advanceOffset(length, true);
  const { column, offset } = parser;
  const line = parser.currentLine;
  while (parser.column - column < 5 && parser.offset < line.length && isBlankAt(line, parser.offset)) {
    parser.advanceOffset(1, true);
  }
  const spaces = parser.column - column;
  const hasContent = parser.offset < line.length;
  if (spaces >= 1 && spaces < 5 && hasContent) return length + spaces;
  parser.column = column;
  parser.offset = offset;
  parser.partiallyConsumedTab = false;
  if (offset < line.length) parser.advanceOffset(1, true);
  return length + 1;
}

function startListItem(parser: Parser, container: Node): number {
  if (parser.indented && container.type !== 'list') return 0;
  const marker = readMarker(parser, container);
  if (!marker || isTooDeep(container)) return 0;
  const { data, length } = marker;
  data.padding = takeMarker(parser, length);
  parser.closeUnmatchedBlocks();
  const list = parser.tip._listData;
  if (
    parser.tip.type !== 'list' ||
    list?.type !== data.type ||
    list.delimiter !== data.delimiter ||
    list.bulletChar !== data.bulletChar
  ) {
    parser.addChild('list', parser.nextNonspace)._listData = data;
  }
  parser.addChild('item', parser.nextNonspace)._listData = data;
  return 1;
}

function startIndentedCode(parser: Parser): number {
  if (!parser.indented || parser.tip.type === 'paragraph' || parser.blank) return 0;
  parser.advanceOffset(4, true);
  parser.closeUnmatchedBlocks();
  parser.addChild('code_block', parser.offset);
  return 2;
}

export const blockStarts: BlockStart[] = [
  startQuote,
  startHeading,
  startFencedCode,
  startHtml,
  startSetextHeading,
  startThematicBreak,
  startListItem,
  startIndentedCode,
  startTable,
  startTableRow,
];

import type { Node, NodeType } from '@/markdown/parser/node';
import type { Parser } from '@/markdown/parser/parser';
import { continueTable, finalizeTable, finalizeTableRow } from '@/markdown/parser/tables';
import { unescapeString } from '@/markdown/parser/text';

export interface BlockKind {
  /** 0: the line goes on with the block. 1: it does not. 2: the block has used up the line. */
  continue: (parser: Parser, node: Node) => number;
  finalize: (parser: Parser, node: Node) => void;
  canContain: (type: NodeType) => boolean;
  acceptsLines: boolean;
  /** Whether a line that was just added is the block's last. */
  endsAt?: (node: Node, line: string) => boolean;
}

const SPACE = 32;
const TAB = 9;

/** By block type, which counts from 1; the later types end at a blank line. */
const htmlBlockEnds = [/<\/(?:script|pre|style)>/i, /-->/, /\?>/, />/, /\]\]>/];

const done = () => {};
const nothing = () => false;
const anyBlock = (type: NodeType) => type !== 'item';
const oneLine = () => 1;

function isSpaceOrTab(code: number): boolean {
  return code === SPACE || code === TAB;
}

function continueQuote(parser: Parser): number {
  if (parser.indented || parser.currentLine[parser.nextNonspace] !== '>') return 1;
  parser.advanceNextNonspace();
  parser.advanceOffset(1);
  if (isSpaceOrTab(parser.currentLine.charCodeAt(parser.offset))) parser.advanceOffset(1, true);
  return 0;
}

function continueItem(parser: Parser, node: Node): number {
  const data = node._listData;
  const contentIndent = data ? data.markerOffset + data.padding : 0;
  if (parser.blank) {
    if (!node.firstChild) return 1;
    parser.advanceNextNonspace();
    return 0;
  }
  if (parser.indent < contentIndent) return 1;
  parser.advanceOffset(contentIndent, true);
  return 0;
}

function isClosingFence(parser: Parser, node: Node): boolean {
  if (parser.indented) return false;
  const line = parser.currentLine;
  let end = parser.nextNonspace;
  while (end < line.length && line[end] === node._fenceChar) {
    end++;
  }
  return end - parser.nextNonspace >= (node._fenceLength ?? 3) && line.slice(end).trim() === '';
}

function continueCode(parser: Parser, node: Node): number {
  if (node._isFenced) {
    if (isClosingFence(parser, node)) {
      parser.finalize(node, parser.lineNumber);
      return 2;
    }
    for (
      let left = node._fenceOffset ?? 0;
      left > 0 && isSpaceOrTab(parser.currentLine.charCodeAt(parser.offset));
      left--
    ) {
      parser.advanceOffset(1, true);
    }
    return 0;
  }
  if (parser.indented) {
    parser.advanceOffset(4, true);
    return 0;
  }
  if (parser.blank) {
    parser.advanceNextNonspace();
    return 0;
  }
  return 1;
}

/** Where the last line with anything on it ends, its line feed left out. */
function endOfContent(text: string): number {
  let last = text.length;
  while (last > 0 && (isSpaceOrTab(text.charCodeAt(last - 1)) || text[last - 1] === '\n')) {
    last--;
  }
  const lineEnd = text.indexOf('\n', last);
  return lineEnd === -1 ? text.length : lineEnd;
}

function finalizeCode(parser: Parser, node: Node) {
  const content = node._string_content;
  if (node._isFenced) {
    const infoEnd = content.indexOf('\n');
    const info = content.slice(0, infoEnd).trim();
    node.info = unescapeString(info);
    // Many write their code right behind the fence. Only a single word can be a language and no more.
    const isCode = parser.options.keepsWords && /[^\w+#.-]/.test(info);
    node.literal = isCode ? info + content.slice(infoEnd) : content.slice(infoEnd + 1);
  } else {
    node.literal = `${content.slice(0, endOfContent(content))}\n`;
  }
  node._string_content = '';
}

function finalizeHtml(_parser: Parser, node: Node) {
  const content = node._string_content;
  node.literal = content.slice(0, endOfContent(content));
  node._string_content = '';
}

function finalizeParagraph(parser: Parser, node: Node) {
  const content = node._string_content;
  let start = 0;
  let shown = '';
  while (content[start] === '[') {
    const isHidden = parser.hidesDefinition(content.slice(start + 1, content.indexOf(']:', start)));
    const taken = parser.inlineParser.parseReference(content, isHidden ? parser.refmap : new Map(), start);
    if (taken === 0) break;
    if (!isHidden) shown += content.slice(start, start + taken);
    start += taken;
  }
  if (start > 0) {
    node._string_content = shown + content.slice(start);
    if (node._string_content.trim() === '') node.unlink();
  }
}

function endsWithBlankLine(block: Node): boolean {
  for (let node: Node | null = block; node; node = node.lastChild) {
    if (node._lastLineBlank) return true;
    if (node.type !== 'list' && node.type !== 'item') return false;
  }
  return false;
}

function isLoose(list: Node): boolean {
  for (let item = list.firstChild; item; item = item.next) {
    if (item.next && endsWithBlankLine(item)) return true;
    for (let child = item.firstChild; child; child = child.next) {
      if ((item.next || child.next) && endsWithBlankLine(child)) return true;
    }
  }
  return false;
}

function finalizeList(_parser: Parser, node: Node) {
  if (node._listData) node._listData.tight = !isLoose(node);
}

export const blocks: Partial<Record<NodeType, BlockKind>> = {
  document: { continue: () => 0, finalize: done, canContain: anyBlock, acceptsLines: false },
  list: { continue: () => 0, finalize: finalizeList, canContain: (type) => type === 'item', acceptsLines: false },
  block_quote: { continue: continueQuote, finalize: done, canContain: anyBlock, acceptsLines: false },
  item: { continue: continueItem, finalize: done, canContain: anyBlock, acceptsLines: false },
  heading: { continue: oneLine, finalize: done, canContain: nothing, acceptsLines: false },
  thematic_break: { continue: oneLine, finalize: done, canContain: nothing, acceptsLines: false },
  code_block: { continue: continueCode, finalize: finalizeCode, canContain: nothing, acceptsLines: true },
  html_block: {
    continue: (parser, node) => (parser.blank && (node._htmlBlockType ?? 0) > htmlBlockEnds.length ? 1 : 0),
    finalize: finalizeHtml,
    canContain: nothing,
    acceptsLines: true,
    endsAt: (node, line) => htmlBlockEnds[(node._htmlBlockType ?? 0) - 1]?.test(line) ?? false,
  },
  table: {
    continue: continueTable,
    finalize: finalizeTable,
    canContain: (type) => type === 'table_row',
    acceptsLines: false,
  },
  table_row: {
    continue: oneLine,
    finalize: finalizeTableRow,
    canContain: (type) => type === 'table_cell',
    acceptsLines: false,
  },
  table_cell: { continue: oneLine, finalize: done, canContain: nothing, acceptsLines: false },
  paragraph: {
    continue: (parser) => (parser.blank ? 1 : 0),
    finalize: finalizeParagraph,
    canContain: nothing,
    acceptsLines: true,
  },
};

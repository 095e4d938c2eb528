import { type ColumnAlign, Node } from '@/markdown/parser/node';
import type { Parser } from '@/markdown/parser/parser';

const reDelimiterRow = /^[ \t]{0,3}((?:\|[ \t]*)?:?-+:?[ \t]*(?:\|(?:[ \t]*:?-+:?[ \t]*)?)*\|?)$/;

/** White space after the last "|" would count as one more cell. */
function withoutSpaceAfterLastPipe(line: string): string {
  const trimmed = line.trimEnd();
  return trimmed.endsWith('|') ? trimmed : line;
}

/** Each cell with the place behind its closing "|". A "|" after a backslash belongs to the cell. */
function splitCells(line: string, start: number): { text: string; end: number }[] {
  const cells: { text: string; end: number }[] = [];
  let position = line[start] === '|' ? start + 1 : start;
  while (position < line.length) {
    let end = line.indexOf('|', position);
    while (end > position && line[end - 1] === '\\') {
      end = line.indexOf('|', end + 1);
    }
    if (end === -1) end = line.length;
    cells.push({ text: line.slice(position, end), end: end + 1 });
    position = end + 1;
  }
  return cells;
}

function readAlign(cell: string): ColumnAlign {
  const text = cell.trim();
  if (text.startsWith(':')) return text.endsWith(':') ? 'center' : 'left';
  return text.endsWith(':') ? 'right' : '';
}

/** The line that is read becomes the header when the one below it is a delimiter row of as many cells. */
export function startTable(parser: Parser, container: Node): number {
  if (container.type !== 'document' || parser.indented || !parser.nextLine?.includes('|')) return 0;
  const delimiterRow = reDelimiterRow.exec(withoutSpaceAfterLastPipe(parser.nextLine))?.[1];
  if (delimiterRow === undefined) return 0;
  const columns = splitCells(delimiterRow, 0);
  if (splitCells(withoutSpaceAfterLastPipe(parser.currentLine), parser.nextNonspace).length !== columns.length) {
    return 0;
  }
  parser.closeUnmatchedBlocks();
  parser.advanceNextNonspace();
  parser.addChild('table', parser.offset).alignColumns = columns.map((column) => readAlign(column.text));
  parser.skipNextLine();
  return 1;
}

export function startTableRow(parser: Parser, container: Node): number {
  if (container.type !== 'table') return 0;
  const line = parser.currentLine;
  parser.closeUnmatchedBlocks();
  parser.advanceNextNonspace();
  parser.addChild('table_row', parser.offset);
  let position = line[parser.offset] === '|' ? parser.offset + 1 : parser.offset;
  for (const cell of splitCells(line, parser.offset)) {
    parser.addChild('table_cell', position)._string_content = cell.text.trim();
    position = cell.end;
  }
  parser.advanceOffset(line.length - parser.offset);
  return 2;
}

export function continueTable(parser: Parser): number {
  return parser.blank || parser.indented ? 1 : 0;
}

export function finalizeTableRow(_parser: Parser, row: Node) {
  if (row.prev) return;
  row.isHeading = true;
  for (let cell = row.firstChild; cell; cell = cell.next) {
    cell.isHeading = true;
  }
}

/** Gives every row as many cells as the table has columns. */
export function finalizeTable(parser: Parser, table: Node) {
  const aligns = table.alignColumns ?? [];
  for (let row = table.firstChild; row; row = row.next) {
    let cell = row.firstChild;
    for (const align of aligns) {
      if (!cell) {
        if (parser.fillerCells === 0) break;
        parser.fillerCells--;
        const filler = new Node('table_cell');
        if (row.isHeading) filler.isHeading = true;
        row.appendChild(filler);
        filler.align = align;
        continue;
      }
      cell.align = align;
      cell = cell.next;
    }
    while (cell) {
      const { next } = cell;
      cell.unlink();
      cell = next;
    }
  }
}

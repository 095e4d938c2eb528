import { blocks } from '@/markdown/parser/block-kinds';
import { blockStarts, canStartBlock } from '@/markdown/parser/block-starts';
import { InlineParser, type LinkTarget } from '@/markdown/parser/inline-parser';
import { Node, type NodeType } from '@/markdown/parser/node';
import { normalizeLabel } from '@/markdown/parser/text';

export interface ParserOptions {
  /** A bare URL becomes a link only when this accepts it. */
  urlFilter?: (url: string) => boolean;
  /** Shortest tag, without "#", that counts as a hashtag. */
  minimumHashtagLength?: number;
  /**
   * Leaves words in sight that would only tell how to read others: a line such as "[update]: tomorrow", unless "[update]"
   * stands elsewhere in the text too, the first line of code when it stands right behind the fence, and the stars in
   * "90*200, 120*150".
   */
  keepsWords?: boolean;
  /** Typographic quotes, dashes and ellipses. */
  smart?: boolean;
  time?: boolean;
}

const TAB = 9;
const SPACE = 32;
const TAB_STOP = 4;

/** Neither a definition nor a text with its address right behind it. */
const reUsedLabel = /\[([^[\]]+)\](?![:(])/g;

function splitLines(text: string): string[] {
  if (text.includes('\r')) return withoutLastBreak(text, text.split(/\r\n|\n|\r/));
  // Most messages are one line.
  return text.includes('\n') ? withoutLastBreak(text, text.split('\n')) : [text];
}

/** A line feed at the very end begins no further line. */
function withoutLastBreak(text: string, lines: string[]): string[] {
  return text.endsWith('\n') ? lines.slice(0, -1) : lines;
}

/** Reads the blocks line by line, then hands their raw text to the inline parser. */
export class Parser {
  doc = new Node('document');
  tip: Node = this.doc;
  oldtip: Node = this.doc;
  lastMatchedContainer: Node = this.doc;
  allClosed = true;
  private text = '';
  private usedLabels: Set<string> | null = null;
  refmap = new Map<string, LinkTarget>();
  lineNumber = 0;
  currentLine = '';
  nextLine: string | undefined;
  offset = 0;
  column = 0;
  nextNonspace = 0;
  nextNonspaceColumn = 0;
  indent = 0;
  indented = false;
  blank = false;
  partiallyConsumedTab = false;
  lastLineLength = 0;
  shouldSkipNextLine = false;
  /** Cells that tables may still add to short rows, so that a few characters cannot ask for a huge table. */
  fillerCells = 0;
  options: ParserOptions;
  inlineParser: InlineParser;
  blocks = blocks;
  blockStarts = blockStarts;

  constructor(options: ParserOptions = {}) {
    options.minimumHashtagLength ??= 3;
    this.options = options;
    this.inlineParser = new InlineParser(options);
  }

  /** Whether the definition of a link goes out of sight. */
  hidesDefinition(label: string): boolean {
    if (!this.options.keepsWords) return true;
    this.usedLabels ??= new Set(Array.from(this.text.matchAll(reUsedLabel), ([, used = '']) => normalizeLabel(used)));
    return this.usedLabels.has(normalizeLabel(label));
  }

  parse(text: string): Node {
    this.text = text;
    this.usedLabels = null;
    this.doc = new Node('document', [
      [1, 1],
      [0, 0],
    ]);
    this.doc._open = true;
    this.tip = this.doc;
    this.oldtip = this.doc;
    this.lastMatchedContainer = this.doc;
    this.allClosed = true;
    if (this.refmap.size > 0) this.refmap = new Map();
    this.lineNumber = 0;
    this.lastLineLength = 0;
    this.shouldSkipNextLine = false;
    this.fillerCells = 5000;

    const lines = splitLines(text);
    for (let index = 0; index < lines.length; index++) {
      if (this.shouldSkipNextLine) {
        this.shouldSkipNextLine = false;
        this.lineNumber++;
      } else {
        this.incorporateLine(lines[index] ?? '', lines[index + 1]);
      }
    }
    const document = this.doc;
    while (document._open) {
      this.finalize(this.tip, lines.length);
    }
    this.processInlines(document);
    return document;
  }

  processInlines(document: Node) {
    this.inlineParser.refmap = this.refmap;
    this.inlineParser.options = this.options;
    this.parseTextOf(document);
  }

  /** The depth of blocks is limited, so this can go down by calling itself. */
  private parseTextOf(block: Node) {
    if (block.type === 'paragraph' || block.type === 'heading' || block.type === 'table_cell') {
      this.inlineParser.parse(block);
      return;
    }
    for (let child = block.firstChild; child; child = child.next) {
      this.parseTextOf(child);
    }
  }

  incorporateLine(line: string, nextLine?: string) {
    this.currentLine = line.includes('\0') ? line.replaceAll('\0', '\uFFFD') : line;
    this.nextLine = nextLine;
    this.lineNumber++;
    this.offset = 0;
    this.column = 0;
    this.blank = false;
    this.partiallyConsumedTab = false;
    this.oldtip = this.tip;

    const matched = this.matchContainers();
    if (matched) this.addRestOfLine(this.openBlocks(matched));
    this.lastLineLength = this.currentLine.length;
  }

  /** The innermost open block that the line continues, or nothing when a block has used up the line. */
  private matchContainers(): Node | null {
    let container = this.doc;
    for (let child = container.lastChild; child?._open; child = container.lastChild) {
      this.findNextNonspace();
      const answer = this.blocks[child.type]?.continue(this, child);
      if (answer === 1) break;
      if (answer === 2) return null;
      if (answer !== 0) throw new Error('continue returned illegal value, must be 0, 1, or 2');
      container = child;
    }
    this.allClosed = container === this.oldtip;
    this.lastMatchedContainer = container;
    return container;
  }

  private openBlocks(matched: Node): Node {
    let container = matched;
    if (container.type !== 'paragraph' && this.blocks[container.type]?.acceptsLines) return container;
    for (;;) {
      this.findNextNonspace();
      const answer = canStartBlock(this, container) ? this.tryBlockStarts(container) : 0;
      if (answer === 0) {
        this.advanceNextNonspace();
        return container;
      }
      container = this.tip;
      if (answer === 2) return container;
    }
  }

  private tryBlockStarts(container: Node): number {
    for (const start of this.blockStarts) {
      const answer = start(this, container);
      if (answer !== 0) return answer;
    }
    return 0;
  }

  private addRestOfLine(container: Node) {
    if (!this.allClosed && !this.blank && this.tip.type === 'paragraph') {
      // A line at the left edge ends a list item; anywhere else it goes on with the paragraph.
      if (this.tip.parent?.type !== 'item' || this.indent > 0) {
        this.addLine();
        return;
      }
    }
    this.closeUnmatchedBlocks();
    if (this.blank && container.lastChild) container.lastChild._lastLineBlank = true;
    const { type } = container;
    const lastLineBlank =
      this.blank &&
      type !== 'block_quote' &&
      !(type === 'code_block' && container._isFenced) &&
      !(type === 'item' && !container.firstChild && container.sourcepos?.[0][0] === this.lineNumber);
    for (let node: Node | null = container; node; node = node.parent) {
      node._lastLineBlank = lastLineBlank;
    }

    const kind = this.blocks[type];
    if (kind?.acceptsLines) {
      this.addLine();
      if (kind.endsAt?.(container, this.currentLine.slice(this.offset))) this.finalize(container, this.lineNumber);
    } else if (this.offset < this.currentLine.length && !this.blank) {
      this.addChild('paragraph', this.offset);
      this.advanceNextNonspace();
      this.addLine();
    }
  }

  findNextNonspace() {
    const line = this.currentLine;
    let position = this.offset;
    let column = this.column;
    let code = line.charCodeAt(position);
    while (code === SPACE || code === TAB) {
      column += code === TAB ? TAB_STOP - (column % TAB_STOP) : 1;
      code = line.charCodeAt(++position);
    }
    this.blank = position >= line.length;
    this.nextNonspace = position;
    this.nextNonspaceColumn = column;
    this.indent = column - this.column;
    this.indented = this.indent >= 4;
  }

  /** Moves on by characters, or by columns, where a tab may be taken in part. */
  advanceOffset(count: number, columns = false) {
    let left = count;
    while (left > 0 && this.offset < this.currentLine.length) {
      if (this.currentLine.charCodeAt(this.offset) !== TAB) {
        this.partiallyConsumedTab = false;
        this.column++;
        this.offset++;
        left--;
        continue;
      }
      const width = TAB_STOP - (this.column % TAB_STOP);
      this.partiallyConsumedTab = columns && width > left;
      this.column += columns ? Math.min(width, left) : width;
      this.offset += this.partiallyConsumedTab ? 0 : 1;
      left -= columns ? width : 1;
    }
  }

  advanceNextNonspace() {
    this.offset = this.nextNonspace;
    this.column = this.nextNonspaceColumn;
    this.partiallyConsumedTab = false;
  }

  addLine() {
    let rest = this.currentLine.slice(this.offset);
    if (this.partiallyConsumedTab) rest = ' '.repeat(TAB_STOP - (this.column % TAB_STOP)) + rest.slice(1);
    this.tip._string_content = `${this.tip._string_content}${rest}\n`;
  }

  addChild(type: NodeType, offset: number): Node {
    while (!this.blocks[this.tip.type]?.canContain(type)) {
      this.finalize(this.tip, this.lineNumber - 1);
    }
    const child = new Node(type, [
      [this.lineNumber, offset + 1],
      [0, 0],
    ]);
    child._open = true;
    this.tip.appendChild(child);
    this.tip = child;
    return child;
  }

  closeUnmatchedBlocks() {
    if (this.allClosed) return;
    while (this.oldtip !== this.lastMatchedContainer) {
      const { parent } = this.oldtip;
      this.finalize(this.oldtip, this.lineNumber - 1);
      this.oldtip = parent ?? this.doc;
    }
    this.allClosed = true;
  }

  finalize(block: Node, lineNumber: number) {
    const { parent } = block;
    block._open = false;
    if (block.sourcepos) block.sourcepos[1] = [lineNumber, this.lastLineLength];
    this.blocks[block.type]?.finalize(this, block);
    this.tip = parent ?? this.doc;
  }

  skipNextLine() {
    this.shouldSkipNextLine = true;
  }
}

/** Whether the walker enters a node of the type; the types here are all that a tree can hold. */
const containers = {
  document: true,
  block_quote: true,
  list: true,
  item: true,
  paragraph: true,
  heading: true,
  thematic_break: false,
  code_block: false,
  html_block: false,
  table: true,
  table_row: true,
  table_cell: true,
  text: false,
  softbreak: false,
  linebreak: false,
  emph: true,
  strong: true,
  del: true,
  code: false,
  link: true,
  image: true,
  html_inline: false,
  at_mention: true,
  channel_link: true,
  emoji: true,
  hashtag: true,
  custom_inline: true,
  custom_block: true,
  mention_highlight: true,
  edited_indicator: false,
  see_more: false,
};

export type NodeType = keyof typeof containers;

export type ColumnAlign = 'left' | 'center' | 'right' | '';

/** Start and end, each a line and a column counted from 1. */
export type SourcePos = [[number, number], [number, number]];

export interface ListData {
  type: 'bullet' | 'ordered';
  tight: boolean;
  bulletChar: string;
  start: number | null;
  delimiter: string;
  padding: number;
  markerOffset: number;
}

/** Each part only when the text gave it. */
export interface ImageSize {
  width?: number;
  height?: number;
}

export interface WalkerEvent {
  entering: boolean;
  node: Node;
}

export class Node {
  type: NodeType;
  sourcepos: SourcePos | null;
  parent: Node | null = null;
  firstChild: Node | null = null;
  lastChild: Node | null = null;
  prev: Node | null = null;
  next: Node | null = null;
  literal = '';

  // Used while the blocks are read.
  _string_content = '';
  _open = false;
  _lastLineBlank = false;

  // Only some types have the members below.
  destination?: string;
  title?: string;
  size?: ImageSize;
  info?: string;
  level?: number;
  mentionName?: string;
  channelName?: string;
  emojiName?: string;
  hashtag?: string;
  onEnter?: string;
  onExit?: string;
  isHeading?: boolean;
  align?: ColumnAlign;
  alignColumns?: ColumnAlign[];

  // Set by the rewrites.
  index?: number;
  continue?: boolean;
  linkDestination?: string;

  _listData?: ListData;
  _isFenced?: boolean;
  _fenceChar?: string;
  _fenceLength?: number;
  _fenceOffset?: number;
  _htmlBlockType?: number;

  constructor(type: NodeType, sourcepos: SourcePos | null = null) {
    this.type = type;
    this.sourcepos = sourcepos;
  }

  get isContainer(): boolean {
    return containers[this.type];
  }

  get listType() {
    return this._listData?.type;
  }

  get listTight() {
    return this._listData?.tight;
  }

  get listStart() {
    return this._listData?.start;
  }

  get listDelimiter() {
    return this._listData?.delimiter;
  }

  appendChild(child: Node) {
    if (child.parent) child.unlink();
    child.parent = this;
    child.prev = this.lastChild;
    if (this.lastChild) {
      this.lastChild.next = child;
    } else {
      this.firstChild = child;
    }
    this.lastChild = child;
  }

  insertAfter(sibling: Node) {
    sibling.unlink();
    sibling.parent = this.parent;
    sibling.prev = this;
    sibling.next = this.next;
    if (this.next) {
      this.next.prev = sibling;
    } else if (this.parent) {
      this.parent.lastChild = sibling;
    }
    this.next = sibling;
  }

  insertBefore(sibling: Node) {
    sibling.unlink();
    sibling.parent = this.parent;
    sibling.next = this;
    sibling.prev = this.prev;
    if (this.prev) {
      this.prev.next = sibling;
    } else if (this.parent) {
      this.parent.firstChild = sibling;
    }
    this.prev = sibling;
  }

  unlink() {
    const { parent, prev, next } = this;
    if (prev) {
      prev.next = next;
    } else if (parent) {
      parent.firstChild = next;
    }
    if (next) {
      next.prev = prev;
    } else if (parent) {
      parent.lastChild = prev;
    }
    this.parent = null;
    this.prev = null;
    this.next = null;
  }

  walker(): NodeWalker {
    return new NodeWalker(this);
  }
}

/** Visits a subtree in document order. The step after an event is settled when that event is given out. */
class NodeWalker {
  private node: Node | null;
  private entering = true;

  constructor(private readonly root: Node) {
    this.node = root;
  }

  next(): WalkerEvent | null {
    const { node, entering } = this;
    if (!node) return null;
    if (entering && node.isContainer) {
      if (node.firstChild) {
        this.node = node.firstChild;
      } else {
        this.entering = false;
      }
    } else if (node === this.root) {
      this.node = null;
    } else if (node.next) {
      this.node = node.next;
      this.entering = true;
    } else {
      this.node = node.parent;
      this.entering = false;
    }
    return { entering, node };
  }

  resumeAt(node: Node, entering: boolean) {
    this.node = node;
    this.entering = entering;
  }
}

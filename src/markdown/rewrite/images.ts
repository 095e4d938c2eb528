import { Node } from '@/markdown/parser/node';

/**
 * So many pictures and copies of what stands around them. Pictures beyond this stay in the text, where they are drawn as
 * links.
 */
const MOST_PIECES = 400;

function continuationOf(node: Node): Node {
  const copy = new Node(node.type, node.sourcepos);
  Object.assign(copy, node, {
    parent: null,
    firstChild: null,
    lastChild: null,
    prev: null,
    next: null,
    continue: true,
  });
  if (node._listData) copy._listData = { ...node._listData };
  return copy;
}

/**
 * Splits top-level blocks at their pictures. Every node is looked at once, in order: what follows a picture moves into
 * copies of the nodes around it, which are made when the first thing to go into them turns up.
 */
class Lifter {
  private pieces = 0;
  private lastBlock: Node;
  /** The nodes around the current place, from the top-level block inwards. */
  private readonly around: Node[] = [];
  /** How many of them, counted from the outside, still take children. */
  private open = 0;

  constructor(block: Node) {
    this.lastBlock = block;
  }

  /** Answers how many pieces were made of the block. */
  run(limit: number): number {
    this.visit(this.lastBlock, 0, limit);
    return this.pieces;
  }

  private visit(node: Node, level: number, limit: number) {
    this.around[level] = node;
    this.open = level + 1;
    for (let child = node.firstChild; child; ) {
      const next: Node | null = child.next;
      if (this.open <= level) this.reopen(level);
      this.open = level + 1;
      const place = this.around[level];
      if (place && child.parent !== place) place.appendChild(child);
      if (child.type === 'image') {
        if (this.pieces < limit) {
          this.lift(child, level);
          if (next?.type === 'text' && next.literal.startsWith(' ')) next.literal = next.literal.slice(1);
        }
      } else if (child.firstChild) {
        this.visit(child, level + 1, limit);
      }
      child = next;
    }
  }

  private reopen(level: number) {
    for (let depth = this.open; depth <= level; depth++) {
      const node = this.around[depth];
      if (!node) return;
      const copy = continuationOf(node);
      this.pieces++;
      if (depth === 0) {
        this.addBlock(copy);
      } else {
        this.around[depth - 1]?.appendChild(copy);
      }
      this.around[depth] = copy;
    }
  }

  private lift(image: Node, level: number) {
    const link = this.around.slice(0, level + 1).find((node) => node.type === 'link');
    if (link) image.linkDestination = link.destination;
    this.addBlock(image);
    this.pieces++;
    this.open = 0;
  }

  private addBlock(block: Node) {
    this.lastBlock.insertAfter(block);
    this.lastBlock = block;
  }
}

/** Pictures become blocks of their own. Those in tables stay, and so do those inside another picture's description. */
export function pullOutImages(document: Node): Node {
  let left = MOST_PIECES;
  for (let block = document.firstChild; block; ) {
    const next: Node | null = block.next;
    if (block.type !== 'table' && block.type !== 'image') left -= new Lifter(block).run(left);
    block = next;
  }
  return document;
}

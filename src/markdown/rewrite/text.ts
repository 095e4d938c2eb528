import { Node } from '@/markdown/parser/node';

/** The parser splits plain text wherever something could have begun; this joins it again. */
export function combineTextNodes(document: Node): Node {
  const walker = document.walker();
  for (let event = walker.next(); event; event = walker.next()) {
    const { node, entering } = event;
    if (!entering || node.type !== 'text' || node.next?.type !== 'text') continue;
    while (node.next?.type === 'text') {
      node.literal += node.next.literal;
      node.next.unlink();
    }
    walker.resumeAt(node, false);
  }
  return document;
}

/** Signs that mark nothing, as in a message of "#" or "-", are all that somebody wanted to say. */
export function keepBareSigns(document: Node, value: string): Node {
  const walker = document.walker();
  for (let event = walker.next(); event; event = walker.next()) {
    if (!event.node.isContainer || event.node.type === 'image') return document;
  }
  const words = new Node('text');
  words.literal = value.trim();
  if (!words.literal) return document;
  const paragraph = new Node('paragraph');
  paragraph.appendChild(words);
  const kept = new Node('document');
  kept.appendChild(paragraph);
  return kept;
}

export function addListItemIndices(document: Node): Node {
  const walker = document.walker();
  for (let event = walker.next(); event; event = walker.next()) {
    const { node, entering } = event;
    if (!entering || node.type !== 'list') continue;
    let index = node.listStart ?? 1;
    for (let item = node.firstChild; item; item = item.next) {
      item.index = index++;
    }
  }
  return document;
}

/** What the app itself says behind a message: that it was changed, or that there is more of it. */
export type Ending = 'edited_indicator' | 'see_more';

/** Stands behind the last words of the message, or below what it ends with. */
export function appendEnding(document: Node, ending: Ending): Node {
  const indicator = new Node(ending);
  const last = document.lastChild;
  if (last?.type === 'heading' || last?.type === 'paragraph') {
    last.appendChild(indicator);
  } else {
    const paragraph = new Node('paragraph');
    paragraph.appendChild(indicator);
    document.appendChild(paragraph);
  }
  return document;
}

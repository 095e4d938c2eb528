import type { InlineParser } from '@/markdown/parser/inline-parser';
import { Node } from '@/markdown/parser/node';
import { characterAt, characterBefore, isAsciiDigit, isPunctuation, isWhitespace } from '@/markdown/parser/text';

/** A run of characters that may open or close emphasis, a strike-through or a quotation. */
export interface Delimiter {
  cc: string;
  numdelims: number;
  origdelims: number;
  node: Node;
  previous: Delimiter | null;
  next: Delimiter | null;
  can_open: boolean;
  can_close: boolean;
  /** Place in the text, by which runs are told to be older or newer. */
  place: number;
  removed: boolean;
  /** The next older opener that the same closers can match. */
  olderOpener: Delimiter | null;
}

const delimiterCharacters = '*_~\'"';
const openingQuotes = new Map([
  ["'", '‘'],
  ['"', '“'],
]);
const closingQuotes = new Map([
  ["'", '’'],
  ['"', '”'],
]);

function scanDelims(parser: InlineParser) {
  const { subject, pos } = parser;
  const cc = subject.charAt(pos);
  let end = pos + 1;
  if (cc !== "'" && cc !== '"') {
    while (subject[end] === cc) {
      end++;
    }
  }
  const before = pos === 0 ? 10 : characterBefore(subject, pos);
  const after = end === subject.length ? 10 : characterAt(subject, end);
  const spaceBefore = isWhitespace(before);
  const spaceAfter = isWhitespace(after);
  const punctuationBefore = isPunctuation(before);
  const punctuationAfter = isPunctuation(after);
  const left = !spaceAfter && (!punctuationAfter || spaceBefore || punctuationBefore);
  const right = !spaceBefore && (!punctuationBefore || spaceAfter || punctuationAfter);
  let can_open = left;
  let can_close = right;
  if (cc === '_') {
    can_open = left && (!right || punctuationBefore);
    can_close = right && (!left || punctuationAfter);
  } else if (cc !== '*') {
    can_open = left && !right;
  }
  return { cc, length: end - pos, can_open, can_close };
}

export function handleDelim(parser: InlineParser, block: Node): boolean {
  const { cc, length, can_open, can_close } = scanDelims(parser);
  if (cc === '~' && length < 2) return false;
  const place = parser.pos;
  parser.pos += length;
  const isBetweenDigits = [place - 1, parser.pos].every((at) => isAsciiDigit(parser.subject.charCodeAt(at)));
  if (cc === '*' && isBetweenDigits && parser.options.keepsWords) {
    parser.appendText(block, cc.repeat(length));
    return true;
  }
  // A lone single quote is most often an apostrophe.
  const quote = cc === "'" ? closingQuotes.get(cc) : openingQuotes.get(cc);
  const node = parser.appendText(block, quote ?? parser.subject.slice(place, parser.pos));
  const delimiter: Delimiter = {
    cc,
    numdelims: length,
    origdelims: length,
    node,
    previous: parser.delimiters,
    next: null,
    can_open,
    can_close,
    place,
    removed: false,
    olderOpener: null,
  };
  if (parser.delimiters) parser.delimiters.next = delimiter;
  parser.delimiters = delimiter;
  return true;
}

/** Characters used up by emphasis are cut from the run's text once, when the run leaves the stack. */
function settle(delimiter: Delimiter) {
  delimiter.removed = true;
  if (delimiter.numdelims === 0) {
    delimiter.node.unlink();
  } else if (delimiter.numdelims < delimiter.origdelims) {
    delimiter.node.literal = delimiter.cc.repeat(delimiter.numdelims);
  }
}

function removeDelimiter(delimiter: Delimiter) {
  settle(delimiter);
  if (delimiter.previous) delimiter.previous.next = delimiter.next;
  if (delimiter.next) delimiter.next.previous = delimiter.previous;
}

/** Two runs do not match when one of them could do both and their lengths add up to a multiple of three. */
function isOddMatch(opener: Delimiter, closer: Delimiter): boolean {
  return (
    (closer.can_open || (opener.can_open && opener.can_close)) && (opener.origdelims + closer.origdelims) % 3 === 0
  );
}

/**
 * The openers that were passed, in lists by everything that decides whether a closer matches them. So the nearest
 * match is at the head of one of a few lists, however many openers are waiting.
 */
class Openers {
  private readonly newest: (Delimiter | null)[] = [];

  private listOf(cc: string, canClose: boolean, remainder: number): number {
    return delimiterCharacters.indexOf(cc) * 6 + (canClose ? 3 : 0) + remainder;
  }

  add(delimiter: Delimiter) {
    const list = this.listOf(delimiter.cc, delimiter.can_close, delimiter.origdelims % 3);
    delimiter.olderOpener = this.newest[list] ?? null;
    this.newest[list] = delimiter;
  }

  findFor(closer: Delimiter, floor: Delimiter): Delimiter | null {
    const byLength = closer.cc === '*' || closer.cc === '_';
    const first = this.listOf(closer.cc, false, 0);
    let nearest: Delimiter | null = null;
    for (let list = first; list < first + 6; list++) {
      let opener = this.newest[list] ?? null;
      while (opener?.removed) {
        opener = opener.olderOpener;
      }
      this.newest[list] = opener;
      if (
        opener &&
        opener.place >= floor.place &&
        opener.place > (nearest?.place ?? -1) &&
        !(byLength && isOddMatch(opener, closer))
      ) {
        nearest = opener;
      }
    }
    return nearest;
  }
}

/** Puts everything between the two runs into a new node, and takes the runs in between from the stack. */
function wrap(parser: InlineParser, opener: Delimiter, closer: Delimiter, type: 'emph' | 'strong' | 'del') {
  for (let between = opener.next; between && between !== closer; between = between.next) {
    settle(between);
  }
  opener.next = closer;
  closer.previous = opener;

  const container = new Node(type);
  parser.containers++;
  for (let node = opener.node.next; node && node !== closer.node; node = opener.node.next) {
    container.appendChild(node);
  }
  opener.node.insertAfter(container);
}

function oldestAbove(parser: InlineParser, bottom: Delimiter | null): Delimiter | null {
  let oldest = parser.delimiters === bottom ? null : parser.delimiters;
  while (oldest && oldest.previous !== bottom) {
    oldest = oldest.previous;
  }
  return oldest;
}

/** Matches the runs above the bottom of the stack, and takes them from it. */
export function processEmphasis(parser: InlineParser, bottom: Delimiter | null) {
  const oldest = oldestAbove(parser, bottom);
  if (!oldest) return;
  const openers = new Openers();
  // For each character the oldest run that is still worth looking at.
  const floors = new Map<string, Delimiter>();
  let oddMatch = false;
  let closer: Delimiter | null = oldest;

  while (closer) {
    const { cc } = closer;
    if (!closer.can_close) {
      if (closer.can_open) openers.add(closer);
      closer = closer.next;
      continue;
    }
    let floor = floors.get(cc) ?? oldest;
    while (floor.removed && floor.next) {
      floor = floor.next;
    }
    floors.set(cc, floor);
    const opener = openers.findFor(closer, floor);

    if (!opener) {
      if (floor.place < closer.place) oddMatch = isOddMatch(floor, closer);
      const next: Delimiter | null = closer.next;
      closer.node.literal = closingQuotes.get(cc) ?? closer.node.literal;
      if (closer.can_open) {
        openers.add(closer);
      } else if (!oddMatch) {
        removeDelimiter(closer);
      }
      if (!oddMatch) floors.set(cc, closer);
      closer = next;
      continue;
    }

    oddMatch = isOddMatch(opener, closer);
    if (cc === '*' || cc === '_') {
      const used = opener.numdelims >= 2 && closer.numdelims >= 2 ? 2 : 1;
      wrap(parser, opener, closer, used === 2 ? 'strong' : 'emph');
      opener.numdelims -= used;
      closer.numdelims -= used;
      if (opener.numdelims === 0) removeDelimiter(opener);
      if (closer.numdelims === 0) {
        const next: Delimiter | null = closer.next;
        removeDelimiter(closer);
        closer = next;
      }
    } else if (cc === '~') {
      wrap(parser, opener, closer, 'del');
      const next: Delimiter | null = closer.next;
      for (const run of [opener, closer]) {
        run.numdelims = 0;
        removeDelimiter(run);
      }
      closer = next;
    } else {
      opener.node.literal = openingQuotes.get(cc) ?? opener.node.literal;
      closer.node.literal = closingQuotes.get(cc) ?? closer.node.literal;
      closer = closer.next;
    }
  }

  for (let left = parser.delimiters; left && left !== bottom; left = left.previous) {
    settle(left);
  }
  parser.delimiters = bottom;
  if (bottom) bottom.next = null;
}

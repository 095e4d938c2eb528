import { parseEmail, parseUrl } from '@/markdown/parser/bare-links';
import {
  parseAtMention,
  parseChannelLink,
  parseEmoji,
  parseEmoticon,
  parseHashtag,
} from '@/markdown/parser/chat-inlines';
import { type Delimiter, handleDelim, processEmphasis } from '@/markdown/parser/emphasis';
import {
  parseBackslash,
  parseBackticks,
  parseEntity,
  parseHtmlTag,
  parseNewline,
  parseString,
} from '@/markdown/parser/inline-text';
import { Landmarks } from '@/markdown/parser/landmarks';
import {
  type Bracket,
  parseAutolink,
  parseBang,
  parseCloseBracket,
  parseOpenBracket,
  parseReference,
} from '@/markdown/parser/links';
import { Node } from '@/markdown/parser/node';
import type { ParserOptions } from '@/markdown/parser/parser';

export interface LinkTarget {
  destination: string;
  title: string;
}

type Search = (subject: string, closing: string, from: number) => number;

function indexOf(subject: string, closing: string, from: number): number {
  return subject.indexOf(closing, from);
}

/** A text without any of these holds no URL and no address. */
const reLinkSign = /[:@/]|www/i;

/** Nobody nests styles and links deeper than this; drawing goes as deep as the tree. */
const MAXIMUM_DEPTH = 16;

/** Turns the raw text of one block into its children. */
export class InlineParser {
  subject = '';
  pos = 0;
  refmap = new Map<string, LinkTarget>();
  options: ParserOptions;
  delimiters: Delimiter | null = null;
  brackets: Bracket | null = null;
  /** Brackets before this place can no longer make a link, as they hold one. */
  lastLinkStart = 0;
  /** Inline containers made in this block. */
  containers = 0;
  /** Whether it is worth looking for URLs and addresses. */
  mayHoldLinks = false;
  /** How much more text may be looked at for URLs that the filter then refuses. */
  refusedUrlText = 0;
  readonly landmarks = new Landmarks();
  private readonly closings = new Map<string, { from: number; at: number }>();
  /** Where a link destination cannot begin, because a later parenthesis in it is never closed. */
  readonly unclosedParentheses = new Set<number>();

  constructor(options: ParserOptions) {
    this.options = options;
  }

  parse(block: Node) {
    this.startText(block._string_content.trim());
    while (this.parseInline(block)) {}
    processEmphasis(this, null);
    if (this.containers > MAXIMUM_DEPTH) flatten(block);
    block._string_content = '';
  }

  startText(text: string) {
    this.subject = text;
    this.pos = 0;
    this.delimiters = null;
    this.brackets = null;
    this.lastLinkStart = 0;
    this.containers = 0;
    this.mayHoldLinks = reLinkSign.test(text);
    if (this.mayHoldLinks) {
      this.refusedUrlText = 1000 + 8 * text.length;
      this.landmarks.reset();
    }
    if (this.closings.size > 0 || this.unclosedParentheses.size > 0) {
      this.closings.clear();
      this.unclosedParentheses.clear();
    }
  }

  /** Reads one construct, or plain text up to the next place where one can begin. Answers no at the end. */
  parseInline(block: Node): boolean {
    const code = this.peek();
    if (Number.isNaN(code)) return false;
    return (
      this.parseConstruct(block, code) ||
      (this.mayHoldLinks && (parseEmail(this, block) || parseUrl(this, block))) ||
      parseString(this, block)
    );
  }

  private parseConstruct(block: Node, code: number): boolean {
    switch (code) {
      case 10:
        return parseNewline(this, block);
      case 92: // backslash
        return parseBackslash(this, block);
      case 96: // backquote
        return parseBackticks(this, block);
      case 42: // *
      case 95: // _
        return handleDelim(this, block);
      case 39: // '
      case 34: // "
        return this.options.smart === true && handleDelim(this, block);
      case 91: // [
        return parseOpenBracket(this, block);
      case 33: // !
        return parseBang(this, block);
      case 93: // ]
        return parseCloseBracket(this, block);
      case 60: // <
        return parseAutolink(this, block) || parseHtmlTag(this, block) || parseEmoticon(this, block);
      case 38: // &
        return parseEmoticon(this, block) || parseEntity(this, block);
      case 64: // @
        return parseAtMention(this, block);
      case 126: // ~
        return handleDelim(this, block) || parseChannelLink(this, block);
      case 58: // :
        return parseEmoji(this, block) || parseEmoticon(this, block);
      case 59: // ;
      case 88: // X
      case 120: // x
        return parseEmoticon(this, block);
      case 35: // #
        return parseHashtag(this, block);
      default:
        return false;
    }
  }

  parseReference(text: string, refmap: Map<string, LinkTarget>, start = 0): number {
    return parseReference(this, text, refmap, start);
  }

  /** The character at the position, or NaN at the end. */
  peek(): number {
    return this.subject.charCodeAt(this.pos);
  }

  /** Takes what the sticky pattern finds at the position. */
  match(pattern: RegExp): string | null {
    pattern.lastIndex = this.pos;
    const found = pattern.exec(this.subject);
    if (!found) return null;
    this.pos = pattern.lastIndex;
    return found[0];
  }

  /** The answer of a search for the end of something (-1: none), without searching the same stretch again. */
  findClosing(closing: string, from: number, search: Search = indexOf): number {
    const known = this.closings.get(closing);
    if (known && known.from <= from && (from <= known.at || known.at === -1)) return known.at;
    const at = search(this.subject, closing, from);
    this.closings.set(closing, { from, at });
    return at;
  }

  appendText(block: Node, literal: string): Node {
    const node = new Node('text');
    node.literal = literal;
    block.appendChild(node);
    return node;
  }
}

/** Takes the containers away that are nested too deep, and leaves what they hold. */
function flatten(block: Node) {
  const walker = block.walker();
  let depth = -1;
  for (let event = walker.next(); event; event = walker.next()) {
    const { node, entering } = event;
    if (!node.isContainer) continue;
    depth += entering ? 1 : -1;
    if (entering && depth > MAXIMUM_DEPTH && node.firstChild) {
      walker.resumeAt(node.firstChild, true);
      while (node.firstChild) {
        node.insertBefore(node.firstChild);
      }
      node.unlink();
      depth--;
    }
  }
}

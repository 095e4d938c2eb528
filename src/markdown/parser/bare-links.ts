import { appendWithText, isWordStart } from '@/markdown/parser/chat-inlines';
import type { InlineParser } from '@/markdown/parser/inline-parser';
import { endOfDomain, isLocalCharacter } from '@/markdown/parser/landmarks';
import type { Node } from '@/markdown/parser/node';
import { isAsciiLetter, isDigit, isLetter, isWhitespace, normalizeURI } from '@/markdown/parser/text';

const quotedLocalPunctuation = new Set([...'(),:;<>@[].'].map((character) => character.charCodeAt(0)));

function appendLink(parser: InlineParser, block: Node, text: string, destination: string) {
  const link = appendWithText(parser, block, 'link', text);
  link.destination = normalizeURI(destination);
  link.title = '';
  parser.pos += text.length;
}

/** The end of an address whose local part stands in quotation marks, or -1. */
function endOfQuotedAddress(subject: string, start: number): number {
  let end = start + 1;
  for (;;) {
    const code = subject.charCodeAt(end);
    if (!isLocalCharacter(code) && !isWhitespace(code) && !quotedLocalPunctuation.has(code)) break;
    end++;
  }
  return end > start + 1 && subject.startsWith('"@', end) ? endOfDomain(subject, end + 2) : -1;
}

export function parseEmail(parser: InlineParser, block: Node): boolean {
  const { subject, pos, landmarks } = parser;
  const at = landmarks.at.seek(subject, pos);
  if (at === Number.POSITIVE_INFINITY || parser.brackets || !isWordStart(parser)) return false;
  let end = -1;
  if (subject[pos] === '"') {
    end = endOfQuotedAddress(subject, pos);
  } else if (at > pos && subject[pos] !== '.' && landmarks.at.about(subject).localStart <= pos) {
    end = landmarks.at.about(subject).addressEnd;
  }
  if (end === -1) return false;
  const address = subject.slice(pos, end);
  appendLink(parser, block, address, `mailto:${address}`);
  return true;
}

const reWww = /www\d{0,3}\./iy;
const reHostNumber = /\[[0-9a-f:]+\]/iy;
const reGroup = /\((?:[^\s()<>]|\([^\s()<>]+\))*\)/y;

const PLAIN = 0;
const NEEDS_MORE = 1;
const STAR = 2;
const OPEN = 3;
const NEVER = 4;

const bodyKinds = new Map<number, number>();
for (const character of '`![]{;:\'",?«»“”‘’') {
  bodyKinds.set(character.charCodeAt(0), NEEDS_MORE);
}
for (const character of '*_') {
  bodyKinds.set(character.charCodeAt(0), STAR);
}
bodyKinds.set(40, OPEN);
// Mail programs write "www.a.mn<http://www.a.mn>".
for (const character of ')<>') {
  bodyKinds.set(character.charCodeAt(0), NEVER);
}

function endOf(pattern: RegExp, subject: string, start: number): number {
  pattern.lastIndex = start;
  return pattern.test(subject) ? pattern.lastIndex : start;
}

/** Punctuation belongs to a URL only when more of it follows. */
function endOfUrlBody(subject: string, start: number): number {
  let end = start;
  for (;;) {
    const code = subject.charCodeAt(end);
    if (Number.isNaN(code) || isWhitespace(code)) return end;
    const kind = bodyKinds.get(code) ?? PLAIN;
    let next = end;
    if (kind === PLAIN) {
      next = end + 1;
    } else if (kind === OPEN) {
      next = endOf(reGroup, subject, end);
    } else if (kind === STAR) {
      let after = end + 1;
      while (bodyKinds.get(subject.charCodeAt(after)) === STAR) {
        after++;
      }
      // "Mercury_(planet)" ends with its bracket.
      const group = endOf(reGroup, subject, after);
      if (group > after) next = group;
      else next = after < subject.length && !isWhitespace(subject.charCodeAt(after)) ? after + 1 : end;
    } else if (kind === NEEDS_MORE) {
      next = code === 91 ? endOf(reHostNumber, subject, end) : end;
      if (next === end && end + 1 < subject.length && !/[\s()<>]/.test(subject.charAt(end + 1))) next = end + 2;
    }
    if (next === end) return end;
    end = next;
  }
}

/** The end of a URL that begins with a scheme, or -1. */
function endOfSchemeUrl(parser: InlineParser): number {
  const { subject, pos, landmarks } = parser;
  const colon = landmarks.colon.seek(subject, pos);
  if (colon === Number.POSITIVE_INFINITY || landmarks.colon.about(subject).schemeStart > pos) return -1;
  const start = colon + 1;
  const code = subject.codePointAt(start) ?? 0;
  if (subject[start] !== '/' && subject[start] !== '%' && !isLetter(code) && !isDigitOfUrl(code)) return -1;
  const body = start + (code > 0xffff ? 2 : 1);
  const end = endOfUrlBody(subject, body);
  return end > body ? end : -1;
}

function isDigitOfUrl(code: number): boolean {
  return code < 128 && isDigit(code);
}

function endOfUrl(parser: InlineParser): number {
  const { subject, pos, landmarks } = parser;
  const code = subject.codePointAt(pos) ?? 0;
  if (isAsciiLetter(code)) {
    const schemeEnd = endOfSchemeUrl(parser);
    if (schemeEnd !== -1) return schemeEnd;
    const start = code === 87 || code === 119 ? endOf(reWww, subject, pos) : pos;
    const end = start > pos ? endOfUrlBody(subject, start) : start;
    if (end > start) return end;
  }
  const slash = landmarks.slash.seek(subject, pos);
  const domain = slash === Number.POSITIVE_INFINITY ? null : landmarks.slash.about(subject);
  if (!domain || domain.firstStart > pos || domain.lastStart < pos) return -1;
  const end = endOfUrlBody(subject, slash + 1);
  return end > slash + 1 ? end : -1;
}

/**
 * Endings, which Mongolian joins to foreign names with a hyphen: "www.a.mn-ээс". Behind a path only those that are no
 * words: "www.a.mn/IT-парк" is one address.
 */
const reEndingBehind = /^((?:\w+:\/\/)?[\w.-]+\/?)-[\u0400-\u04ff]{1,5}$|^([!-~]+)-(?:(?:ий|ы)[гн]|[аоөэ]{2}[рс])$/;
const reEmojiBehind = /^([!-~]+)(?:\p{Extended_Pictographic}|[\u{1f3fb}-\u{1f3ff}\u200b-\u200f]|\ufe0f)+$/u;

export function parseUrl(parser: InlineParser, block: Node): boolean {
  if (parser.brackets || parser.refusedUrlText < 0 || !isWordStart(parser, '_')) return false;
  const { subject, pos } = parser;
  let end = endOfUrl(parser);
  if (end === -1) return false;
  const found = end - pos;
  while ('?!.,:*_~\'"。、，！？）」』】…'.includes(subject.charAt(end - 1))) {
    end--;
  }
  const url = subject.slice(pos, end).replace(reEndingBehind, '$1$2').replace(reEmojiBehind, '$1');
  if (parser.options.urlFilter && !parser.options.urlFilter(url)) {
    parser.refusedUrlText -= found;
    return false;
  }
  appendLink(parser, block, url, url);
  return true;
}

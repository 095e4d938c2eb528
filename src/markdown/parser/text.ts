import { decodeReference } from '@/markdown/parser/references';

const TAG_NAME = '[A-Za-z][A-Za-z0-9-]*';
const ATTRIBUTE_NAME = '[a-zA-Z_:][a-zA-Z0-9:._-]*';
const ATTRIBUTE_VALUE = `(?:[^"'=<>\`\\x00-\\x20]+|'[^']*'|"[^"]*")`;
const ATTRIBUTE = `(?:\\s+${ATTRIBUTE_NAME}(?:\\s*=\\s*${ATTRIBUTE_VALUE})?)`;

export const OPENTAG = `<${TAG_NAME}${ATTRIBUTE}*\\s*/?>`;
export const CLOSETAG = `</${TAG_NAME}\\s*>`;
const COMMENT = '<!---->|<!--(?:-?[^>-])(?:-?[^-])*-->';
const PROCESSING = '<[?][\\s\\S]*?[?]>';
const DECLARATION = '<![A-Z]+\\s+[^>]*>';
const CDATA = '<!\\[CDATA\\[[\\s\\S]*?\\]\\]>';

/** Sticky: set `lastIndex` to where the tag should begin. */
export const reHtmlTag = new RegExp(`${OPENTAG}|${CLOSETAG}|${COMMENT}|${PROCESSING}|${DECLARATION}|${CDATA}`, 'iy');

export const ENTITY = '&(?:#x[a-f0-9]{1,6}|#[0-9]{1,7}|[a-z][a-z0-9]{1,31});';
export const ESCAPABLE = '[!"#$%&\'()*+,./:;<=>?@[\\\\\\]^_`{|}~-]';

const reEscapeOrEntity = new RegExp(`\\\\(${ESCAPABLE})|${ENTITY}`, 'gi');
const reAmpersand = new RegExp(`${ENTITY}|&`, 'gi');
const rePlainUri = /^[\w;/?:@&=+$,.!~*'()#-]*$/;
const reBareWww = /^www\d{0,3}\./i;

export function unescapeString(text: string): string {
  if (!text.includes('\\') && !text.includes('&')) return text;
  return text.replace(reEscapeOrEntity, (match, escaped?: string) => escaped ?? decodeReference(match));
}

export function normalizeURI(uri: string): string {
  const full = reBareWww.test(uri) ? `http://${uri}` : uri;
  if (rePlainUri.test(full)) return full;
  try {
    decodeURI(full);
    // What is escaped already stays so: "%26" is no "&" that parts two values.
    return encodeURI(full).replace(/%25(?=[0-9a-f]{2})/gi, '%');
  } catch {
    return full;
  }
}

const escapes: Record<string, string> = { '<': '&lt;', '>': '&gt;', '"': '&quot;' };

export function escapeXml(text: string, preserveEntities = false): string {
  if (!/[&<>"]/.test(text)) return text;
  const ampersands = preserveEntities
    ? text.replace(reAmpersand, (match) => (match === '&' ? '&amp;' : match))
    : text.replaceAll('&', '&amp;');
  return ampersands.replace(/[<>"]/g, (character) => escapes[character] ?? character);
}

/** Letters that differ only in case, and any amount of white space, make the same label. */
export function normalizeLabel(label: string): string {
  return label.replace(/\s+/g, ' ').trim().toLowerCase().toUpperCase();
}

const LETTER = 1;
const DIGIT = 2;
const PUNCTUATION = 4;
const SPACE = 8;
const UNDERSCORE = 16;

const asciiKinds = new Uint8Array(128);
for (let code = 0; code < 128; code++) {
  const character = String.fromCharCode(code);
  if (/[a-z]/i.test(character)) {
    asciiKinds[code] = LETTER;
  } else if (/\d/.test(character)) {
    asciiKinds[code] = DIGIT;
  } else if (/\s/.test(character)) {
    asciiKinds[code] = SPACE;
  } else if (code > 32 && code < 127) {
    asciiKinds[code] = character === '_' ? PUNCTUATION | UNDERSCORE : PUNCTUATION;
  }
}

function isAscii(code: number, kinds: number): boolean {
  return code < 128 && ((asciiKinds[code] ?? 0) & kinds) !== 0;
}

// The tests below take a character code, or NaN where the text has ended, for which all answer no.

export function isAsciiLetter(code: number): boolean {
  return isAscii(code, LETTER);
}

export function isAsciiDigit(code: number): boolean {
  return isAscii(code, DIGIT);
}

export function isWordCharacter(code: number): boolean {
  return isAscii(code, LETTER | DIGIT | UNDERSCORE);
}

export function isEscapable(code: number): boolean {
  return isAscii(code, PUNCTUATION);
}

const reWhitespace = /\s/;
const rePunctuation = /\p{P}/u;
const reLetter = /\p{L}/u;
const reDigit = /\p{Nd}/u;

function isKind(code: number, ascii: number, others: RegExp): boolean {
  return code < 128 ? isAscii(code, ascii) : code >= 128 && others.test(String.fromCodePoint(code));
}

export function isWhitespace(code: number): boolean {
  return isKind(code, SPACE, reWhitespace);
}

export function isPunctuation(code: number): boolean {
  return isKind(code, PUNCTUATION, rePunctuation);
}

/** A letter of any script. */
export function isLetter(code: number): boolean {
  return isKind(code, LETTER, reLetter);
}

/** A decimal digit of any script. */
export function isDigit(code: number): boolean {
  return isKind(code, DIGIT, reDigit);
}

/** The whole character at the place, also when it takes two code units. */
export function characterAt(text: string, position: number): number {
  return text.codePointAt(position) ?? Number.NaN;
}

/** The whole character that ends just before the place. */
export function characterBefore(text: string, position: number): number {
  const code = text.charCodeAt(position - 1);
  if (code >= 0xdc00 && code <= 0xdfff && position > 1) {
    const pair = text.codePointAt(position - 2);
    if (pair !== undefined && pair > 0xffff) return pair;
  }
  return code;
}

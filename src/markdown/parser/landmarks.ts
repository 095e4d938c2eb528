import {
  characterAt,
  characterBefore,
  isAsciiDigit,
  isAsciiLetter,
  isDigit,
  isLetter,
  isWordCharacter,
} from '@/markdown/parser/text';

const NOWHERE = Number.POSITIVE_INFINITY;
const LONGEST_SCHEME = 32;
const LONGEST_LOCAL_PART = 64;

const PLUS = 43;
const HYPHEN = 45;
const DOT = 46;

const localPunctuation = new Set([..."!#$%&'*+-/=?^_{|}~`"].map((character) => character.charCodeAt(0)));

/** A character that may stand in front of the "@" of an address, full stops aside. */
export function isLocalCharacter(code: number): boolean {
  return isAsciiLetter(code) || localPunctuation.has(code) || isLetter(code) || isDigit(code);
}

function isLocalOrDot(code: number): boolean {
  return code === DOT || isLocalCharacter(code);
}

function isSchemeCharacter(code: number): boolean {
  return isAsciiLetter(code) || isAsciiDigit(code) || code === DOT || code === PLUS || code === HYPHEN;
}

function isLowerCaseSchemeCharacter(code: number): boolean {
  return isSchemeCharacter(code) && !(code >= 65 && code <= 90);
}

function isLowerCaseLetter(code: number): boolean {
  return code >= 97 && code <= 122;
}

function isDomainCharacter(code: number): boolean {
  return isAsciiDigit(code) || code === DOT || code === HYPHEN || isLetter(code);
}

/** Where the characters that end at the place and pass the test begin. */
function startOfRun(text: string, end: number, test: (code: number) => boolean, most = NOWHERE): number {
  let start = end;
  for (let count = 0; start > 0 && count < most; count++) {
    const code = characterBefore(text, start);
    if (!test(code)) break;
    start -= code > 0xffff ? 2 : 1;
  }
  return start;
}

/**
 * The next place of one mark in the text that is being read. URLs and addresses are told by a mark in their middle, so
 * what stands around it is looked at once for each mark, and not again from every character on the way there.
 */
class Landmark<Facts> {
  private position = -1;
  private facts: Facts | undefined;

  constructor(
    private readonly find: (text: string, from: number) => number,
    private readonly lookAround: (text: string, position: number) => Facts,
  ) {}

  reset() {
    this.position = -1;
  }

  /** The places asked for must never go back within one text. */
  seek(text: string, from: number): number {
    if (this.position < from) {
      const found = this.find(text, from);
      this.position = found === -1 ? NOWHERE : found;
      this.facts = undefined;
    }
    return this.position;
  }

  about(text: string): Facts {
    if (this.facts === undefined) this.facts = this.lookAround(text, this.position);
    return this.facts;
  }
}

function lookAroundColon(text: string, colon: number) {
  return { schemeStart: startOfRun(text, colon, isSchemeCharacter) };
}

/** The first place from which everything up to the "@" makes a local part. */
function startOfLocalPart(text: string, at: number): number {
  let start = at;
  let following = DOT;
  while (start > 0) {
    const code = characterBefore(text, start);
    if (code === DOT && following === DOT) return start + 1;
    if (!isLocalOrDot(code)) break;
    following = code;
    start -= code > 0xffff ? 2 : 1;
  }
  return start;
}

/** The end of the domain that begins at the place, or -1: letters, digits and dots, then 2 to 4 letters after a dot. */
export function endOfDomain(text: string, start: number): number {
  let found = -1;
  let dot = -1;
  let letters = 0;
  for (let end = start; ; ) {
    const code = characterAt(text, end);
    if (isLetter(code)) {
      letters++;
    } else {
      if (dot > start && letters >= 2 && letters <= 4) found = end;
      if (!isDomainCharacter(code)) return found;
      dot = code === DOT ? end : -1;
      letters = 0;
    }
    end += code > 0xffff ? 2 : 1;
  }
}

function lookAroundAt(text: string, at: number) {
  return {
    localStart: startOfLocalPart(text, at),
    addressEnd: endOfDomain(text, at + 1),
  };
}

/** For a domain that ends at a "/": the first and the last place at which it can begin. */
function lookAroundSlash(text: string, slash: number) {
  const topLevel = startOfRun(text, slash, isLetter, 5);
  const letters = [...text.slice(topLevel, slash)].length;
  if (letters < 2 || letters > 4 || text[topLevel - 1] !== '.') return null;
  return { firstStart: startOfRun(text, slash, isDomainCharacter), lastStart: topLevel - 2 };
}

const reWww = /www\d{0,3}\./y;

function findWww(text: string, from: number): number {
  let position = text.indexOf('www', from);
  while (position !== -1) {
    reWww.lastIndex = position;
    if (!isWordCharacter(text.charCodeAt(position - 1)) && reWww.test(text)) return position;
    position = text.indexOf('www', position + 1);
  }
  return -1;
}

/** The first place that passes the test and does not stand inside a word, or -1. */
function firstWordStart(text: string, from: number, end: number, test: (code: number) => boolean): number {
  for (let position = from; position < end; ) {
    const code = characterAt(text, position);
    if (test(code) && !isWordCharacter(text.charCodeAt(position - 1))) return position;
    position += code > 0xffff ? 2 : 1;
  }
  return -1;
}

function findScheme(text: string, from: number): number {
  for (let colon = text.indexOf(':', from); colon !== -1; colon = text.indexOf(':', colon + 1)) {
    const runStart = startOfRun(text, colon, isLowerCaseSchemeCharacter, LONGEST_SCHEME);
    const start = firstWordStart(text, Math.max(from, runStart), colon - 1, isLowerCaseLetter);
    if (start !== -1) return start;
  }
  return -1;
}

function findAddress(text: string, from: number): number {
  for (let at = text.indexOf('@', from); at !== -1; at = text.indexOf('@', at + 1)) {
    const runStart = startOfRun(text, at, isLocalOrDot, LONGEST_LOCAL_PART);
    const start = firstWordStart(text, Math.max(from, runStart), at, isLocalOrDot);
    if (start !== -1) return start;
  }
  return -1;
}

const noFacts = () => null;

export class Landmarks {
  readonly colon = new Landmark((text, from) => text.indexOf(':', from), lookAroundColon);
  readonly at = new Landmark((text, from) => text.indexOf('@', from), lookAroundAt);
  readonly slash = new Landmark((text, from) => text.indexOf('/', from), lookAroundSlash);
  private readonly www = new Landmark(findWww, noFacts);
  private readonly scheme = new Landmark(findScheme, noFacts);
  private readonly address = new Landmark(findAddress, noFacts);

  reset() {
    this.colon.reset();
    this.at.reset();
    this.slash.reset();
    this.www.reset();
    this.scheme.reset();
    this.address.reset();
  }

  /**
   * The first place at which a URL or an address may begin, or the end of the text. Places inside a word are passed
   * over, as nothing is recognised there.
   */
  nextStart(text: string, from: number): number {
    return Math.min(
      text.length,
      this.www.seek(text, from),
      this.scheme.seek(text, from),
      this.address.seek(text, from),
    );
  }
}

// Puts every text of every language through the app's own formatter, with sample values.
import { isDeepStrictEqual } from 'node:util';
import { formatMessage, type MessageValues } from '../src/i18n/formatter';
import {
  type Catalogue,
  contract,
  english,
  joinTexts,
  locales,
  readCatalogue,
  readTranslation,
} from './make-catalogues';

/** Counts that fall into different plural categories in one language or another. */
const COUNTS = [0, 1, 2, 5, 12, 21, 22, 1234];
/** These languages set no blanks between words. */
const WITHOUT_BLANKS = ['ja', 'zh-CN', 'zh-TW'];

function checkValues(locale: string, messages: Catalogue, id: string, names: string[]): string | undefined {
  const text = messages[id] ?? '';
  if (names.length === 0) return /[{}]/.test(text) ? 'names a value that no screen passes' : undefined;
  for (const count of COUNTS) {
    const values: Record<string, string | number> = {};
    const shown: string[] = [];
    for (const value of names) {
      const [name = '', kind] = value.split(':');
      values[name] = kind ? count : `<${name}>`;
      shown.push(kind ? new Intl.NumberFormat(locale).format(count) : `<${name}>`);
    }
    const result = formatMessage({ locale, messages }, { id }, values satisfies MessageValues);
    if (/[{}]/.test(result)) return `cannot be formatted: ${result}`;
    const lost = shown.find((value) => !result.includes(value));
    if (lost) return `does not show ${lost}: ${result}`;
  }
  return undefined;
}

function checkMarks(id: string, text: string): string | undefined {
  const marks = text.split('**').length - 1;
  if (!contract.bold.includes(id)) return marks > 0 ? 'has bold marks, but is not drawn as markdown' : undefined;
  return marks === 2 && /\*\*\S(.*\S)?\*\*/.test(text) ? undefined : 'needs one phrase in bold, without blanks inside';
}

function checkJoints(locale: string, id: string, text: string): string | undefined {
  const joint = contract.joined[id];
  if (!joint || WITHOUT_BLANKS.includes(locale)) return undefined;
  if (!text.endsWith(' ') || (joint === 'both' && !text.startsWith(' '))) return 'runs into the text beside it';
  return undefined;
}

function checkCatalogue(locale: string, messages: Catalogue, valuesOf: (id: string) => string[]): string[] {
  return Object.entries(messages).flatMap(([id, text]) => {
    const entries = contract.lists[id];
    const faults = [
      text === '' ? 'is empty' : undefined,
      checkValues(locale, messages, id, valuesOf(id)),
      checkMarks(id, text),
      checkJoints(locale, id, text),
      entries && text.split(',').length !== entries ? `needs ${entries} entries` : undefined,
    ];
    return faults.filter((fault) => fault !== undefined).map((fault) => `${locale} ${id} ${fault}`);
  });
}

const faults = checkCatalogue('en', english, (id) => contract.values[id] ?? []);
for (const locale of locales) {
  const translation = readTranslation(locale);
  const messages = joinTexts(locale, translation);
  if (!isDeepStrictEqual(messages, readCatalogue(locale)))
    faults.push(`${locale} is not up to date: run scripts/make-catalogues.ts`);
  const usual = translation.set === 'all' ? contract.values : { ...contract.values, ...contract.chatValues };
  faults.push(...checkCatalogue(locale, messages, (id) => translation.values?.[id] ?? usual[id] ?? []));
}
for (const fault of faults) console.error(fault);
if (faults.length > 0) process.exit(1);
console.log(`${locales.length + 1} languages`);

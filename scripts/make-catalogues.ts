// Joins the texts of each language in src/i18n/texts with the English ones that it keeps, and writes the catalogues
// that the app reads. English itself is written in its catalogue.
import fs from 'node:fs';
import path from 'node:path';

export type Catalogue = Record<string, string>;

export type Translation = {
  /** Some languages have only the ids of the chat screens; there the other texts show in English. */
  set: 'all' | 'chat';
  /** Ids that a language has beside its set, and those that it lacks. */
  also?: string[];
  without?: string[];
  /** Texts that name other values than the contract says. */
  values?: Record<string, string[]>;
  /** Texts that break their lines elsewhere than the English ones. */
  ownLines?: string[];
  /** Ids that keep the English text, and those that keep an older one. */
  english: string[];
  olderEnglish?: string[];
  texts: Catalogue;
};

export type Contract = {
  /** The ids of the chat screens. */
  chatIds: string[];
  /** What the languages of the chat set translate where English has changed since, or has dropped the id. */
  olderEnglish: Catalogue;
  /** The values that screens pass to a text: "name", "count:number" or "count:plural". */
  values: Record<string, string[]>;
  /** The same, where the texts of the chat set name other values. */
  chatValues: Record<string, string[]>;
  /** Texts with one phrase in bold. */
  bold: string[];
  /** Texts that are lists, with the number of their entries. */
  lists: Record<string, number>;
  /** Texts that a screen joins to others without a blank of its own. */
  joined: Record<string, 'end' | 'both'>;
};

const folder = path.join(__dirname, '../src/i18n');

function read<T>(file: string): T {
  return JSON.parse(fs.readFileSync(path.join(folder, file), 'utf8'));
}

export const contract = read<Contract>('texts/contract.json');
export const english = read<Catalogue>('catalogues/en.json');

export const locales = fs
  .readdirSync(path.join(folder, 'texts'))
  .map((file) => path.basename(file, '.json'))
  .filter((name) => name !== 'contract');

export function readTranslation(locale: string): Translation {
  return read(`texts/${locale}.json`);
}

export function readCatalogue(locale: string): Catalogue {
  return read(`catalogues/${locale}.json`);
}

/** Where a text breaks its lines. */
const linesOf = (text: string): string => text.replace(/[^\n]+/g, '…');

/** One text for each id of the language's set, in the order of the ids. */
export function joinTexts(locale: string, translation: Translation): Catalogue {
  const ids = new Set(translation.set === 'all' ? Object.keys(english) : contract.chatIds);
  for (const id of translation.also ?? []) ids.add(id);
  for (const id of translation.without ?? []) ids.delete(id);

  const texts = new Map(Object.entries(translation.texts));
  const faults: string[] = [];
  for (const [id, text] of texts) {
    const originals = [english[id], contract.olderEnglish[id]].filter((original) => original !== undefined);
    if (originals.includes(text)) faults.push(`${id}: is still English; name it among the texts that stay so`);
    else if (
      !translation.ownLines?.includes(id) &&
      !originals.some((original) => linesOf(original) === linesOf(text))
    ) {
      faults.push(`${id}: has its line breaks elsewhere than the English text`);
    }
  }
  const keep = (id: string, text: string | undefined) => {
    if (text === undefined) faults.push(`${id}: there is no English text to keep`);
    else if (texts.has(id)) faults.push(`${id}: has two texts`);
    else texts.set(id, text);
  };
  for (const id of translation.english) keep(id, english[id]);
  for (const id of translation.olderEnglish ?? []) keep(id, contract.olderEnglish[id]);
  for (const id of ids) if (!texts.has(id)) faults.push(`${id}: missing`);
  for (const id of texts.keys()) if (!ids.has(id)) faults.push(`${id}: not an id of this language`);
  if (faults.length > 0) throw new Error(`${locale}:\n  ${faults.join('\n  ')}`);
  return Object.fromEntries([...texts].sort(([a], [b]) => (a < b ? -1 : 1)));
}

if (require.main === module) {
  for (const locale of locales) {
    const catalogue = joinTexts(locale, readTranslation(locale));
    fs.writeFileSync(path.join(folder, `catalogues/${locale}.json`), `${JSON.stringify(catalogue, null, 2)}\n`);
    console.log(`${locale}: ${Object.keys(catalogue).length} texts`);
  }
}

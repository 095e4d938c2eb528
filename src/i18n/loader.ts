import dayjs from 'dayjs';
import mongolianDates from 'dayjs/locale/mn';
import localizedFormat from 'dayjs/plugin/localizedFormat';
import english from './catalogues/en.json';
import mongolian from './catalogues/mn.json';
import type { MessageCatalogue, MessageSource } from './formatter';
import { type Language, languages } from './languages';

// Screens write dates in the language's own forms, such as "LL".
dayjs.extend(localizedFormat);

/** The date library's fallback, and the language of the crash alert. The app itself starts in Mongolian. */
export const DEFAULT_LOCALE = 'en';

const fetched = new Map<string, { messages: MessageCatalogue; dates: ILocale }>();
const pending = new Map<string, Promise<void>>();
const listeners = new Set<() => void>();
/** Languages whose texts the formatter can use. */
const knownLanguages = new Set(['en', 'mn']);

function languageOf(locale: string): string {
  return locale.split('-')[0] ?? locale;
}

/** Registers the dates under the requested code, but never in the place of the English ones. */
function setDateLocale(dates: ILocale, locale: string): void {
  const name = locale.toLowerCase();
  dayjs.locale(name === DEFAULT_LOCALE ? dates : { ...dates, name });
}

export function resetMomentLocale(): void {
  dayjs.locale(DEFAULT_LOCALE);
}

async function fetchLanguage(locale: string, language: Language): Promise<void> {
  try {
    const [catalogue, dates] = await Promise.all([language.catalogue(), language.dates()]);
    fetched.set(locale, { messages: catalogue.default, dates: dates.default });
    knownLanguages.add(languageOf(locale));
    for (const listener of [...listeners]) listener();
  } catch {
    // English stays. The next request for the language tries again.
  }
}

/** Fetches a language's catalogue, unless it is at hand. */
export function loadTranslations(locale: string): Promise<void> {
  const language = languages.get(locale);
  if (!language || fetched.has(locale)) return Promise.resolve();
  let request = pending.get(locale);
  if (!request) {
    request = fetchLanguage(locale, language).finally(() => pending.delete(locale));
    pending.set(locale, request);
  }
  return request;
}

/** Tells when a fetched catalogue has taken the place of the English one. */
export function onTranslationsLoaded(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/**
 * The texts of a locale; English while they are being fetched or when that fails, Mongolian for a code that we have no
 * texts for. Dates are written in the same language from then on.
 */
export function getTranslations(locale: string): MessageCatalogue {
  if (locale !== DEFAULT_LOCALE && !languages.has(locale)) {
    setDateLocale(mongolianDates, locale);
    return mongolian;
  }
  const language = fetched.get(locale);
  if (language) {
    setDateLocale(language.dates, locale);
    return language.messages;
  }
  resetMomentLocale();
  void loadTranslations(locale);
  return english;
}

export function getLocalizedMessage(locale: string, id: string): string | undefined {
  const messages = getTranslations(locale);
  return Object.hasOwn(messages, id) ? messages[id] : undefined;
}

/** The texts of a locale with the locale by whose rules to format them. */
export function getMessageSource(locale: string): MessageSource {
  const messages = getTranslations(locale);
  if (messages === english) return { locale: DEFAULT_LOCALE, messages };
  // A language that we know nothing of gets the screens' own default texts.
  if (!knownLanguages.has(languageOf(locale))) return { locale: DEFAULT_LOCALE, messages: {}, defaults: english };
  return { locale, messages, defaults: english };
}

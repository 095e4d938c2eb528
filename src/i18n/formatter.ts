import { IntlMessageFormat } from 'intl-messageformat';
import { providePluralRules } from './plurals';

/** Message id to text, one flat map for each locale. */
export type MessageCatalogue = Readonly<Record<string, string>>;
/** Every text has an English one. */
export type MessageId = keyof typeof import('./catalogues/en.json');
/** A text comes from the catalogue. An id that is not in there brings its own, which stays English in every language. */
export type MessageDescriptor = { id: MessageId; defaultMessage?: string } | { id: string; defaultMessage: string };
type AnyDescriptor = { id: string; defaultMessage?: string };
export type MessageValue = string | number | boolean | null | undefined;
export type MessageValues = Readonly<Record<string, MessageValue>>;

/** The texts to look in and the locale whose number and plural rules they follow. */
export type MessageSource = {
  locale: string;
  messages: MessageCatalogue;
  /** English texts, for ids that the locale lacks. */
  defaults?: MessageCatalogue;
};

/** Default texts are written in English, so they are formatted by English rules. */
const DEFAULT_TEXT_LOCALE = 'en';

providePluralRules();

/** An engine that lacks the language of the texts would write numbers and dates in the device's own. */
export const withEnglish = (locale: string): string[] => [locale, DEFAULT_TEXT_LOCALE];

const parsed = new Map<string, IntlMessageFormat>();

function parse(text: string, locale: string): IntlMessageFormat {
  const key = `${locale}:${text}`;
  let format = parsed.get(key);
  if (!format) {
    // In our texts an apostrophe is an ordinary character. ICU takes one before a brace for a quote, a doubled one
    // for itself.
    format = new IntlMessageFormat(text.replaceAll("'", "''"), withEnglish(locale), undefined, { ignoreTag: true });
    parsed.set(key, format);
  }
  return format;
}

function find(messages: MessageCatalogue | undefined, id: string): string | undefined {
  return messages && Object.hasOwn(messages, id) ? messages[id] : undefined;
}

/** The text with its values put in, or nothing when a value is missing or the text is malformed. */
function tryFormat<T extends object>(
  text: string | undefined,
  locale: string,
  values: Readonly<Record<string, MessageValue | T>>,
): (string | T)[] | undefined {
  if (!text) return undefined;
  try {
    return parse(text, locale)
      .formatToParts<T>(values)
      .map((part) => part.value)
      .filter((piece) => piece !== '');
  } catch {
    return undefined;
  }
}

/**
 * Formats a message whose values may be objects, such as pressable texts. They stand as they are between the pieces of
 * text around them.
 */
export function formatPieces<T extends object>(
  { locale, messages, defaults }: MessageSource,
  { id, defaultMessage }: AnyDescriptor,
  values?: Readonly<Record<string, MessageValue | T>>,
): (string | T)[] {
  const stored = find(messages, id);
  const english = find(defaults, id);
  const unformatted = [stored || english || defaultMessage || id];
  if (!values || Object.keys(values).length === 0) return unformatted;
  return (
    tryFormat(stored, locale, values) ??
    tryFormat(english, DEFAULT_TEXT_LOCALE, values) ??
    tryFormat(defaultMessage, DEFAULT_TEXT_LOCALE, values) ??
    unformatted
  );
}

export function formatMessage(source: MessageSource, message: AnyDescriptor, values?: MessageValues): string {
  return formatPieces<never>(source, message, values).join('');
}

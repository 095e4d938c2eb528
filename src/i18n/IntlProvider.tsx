import { createContext, type ReactNode, useContext, useMemo, useSyncExternalStore } from 'react';
import {
  formatMessage,
  formatPieces,
  type MessageDescriptor,
  type MessageSource,
  type MessageValue,
  type MessageValues,
  withEnglish,
} from './formatter';
import { DEFAULT_LOCALE, getMessageSource, getTranslations, onTranslationsLoaded } from './loader';

export type IntlShape = {
  locale: string;
  formatMessage(message: MessageDescriptor, values?: MessageValues): string;
  /** For values that are drawn themselves: the pieces of the text in order, with the objects in their places. */
  formatPieces<T extends object>(
    message: MessageDescriptor,
    values?: Readonly<Record<string, MessageValue | T>>,
  ): (string | T)[];
  formatNumber(value: number, options?: Intl.NumberFormatOptions): string;
  formatDate(value: Date | number, options?: Intl.DateTimeFormatOptions): string;
};

function shapeOf(source: MessageSource): IntlShape {
  const locales = withEnglish(source.locale);
  return {
    locale: source.locale,
    formatMessage: (message, values) => formatMessage(source, message, values),
    formatPieces: (message, values) => formatPieces(source, message, values),
    formatNumber: (value, options) => new Intl.NumberFormat(locales, options).format(value),
    formatDate: (value, options) => new Intl.DateTimeFormat(locales, options).format(value),
  };
}

/** The same functions for code outside components. */
export function createIntl(locale: string): IntlShape {
  return shapeOf(getMessageSource(locale));
}

const IntlContext = createContext(createIntl(DEFAULT_LOCALE));

/** Gives the tree the texts of a locale. Another locale redraws the tree and keeps its state. */
export function IntlProvider({ locale, children }: { locale: string; children?: ReactNode }) {
  const messages = useSyncExternalStore(onTranslationsLoaded, () => getTranslations(locale));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the catalogue of a locale changes once it is fetched
  const intl = useMemo(() => createIntl(locale), [locale, messages]);
  return <IntlContext.Provider value={intl}>{children}</IntlContext.Provider>;
}

export function useIntl(): IntlShape {
  return useContext(IntlContext);
}

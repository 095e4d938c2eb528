import type { MessageCatalogue } from './formatter';

export type Language = {
  /** "You" as it stands behind "by", where that is another word. */
  byYou?: string;
  catalogue(): Promise<{ default: MessageCatalogue }>;
  dates(): Promise<{ default: ILocale }>;
};

/** Languages that are fetched when somebody chooses them. English and Mongolian come with the app. */
export const languages = new Map<string, Language>([
  ['de', { byYou: 'Sie', catalogue: () => import('./catalogues/de.json'), dates: () => import('dayjs/locale/de') }],
  ['es', { byYou: 'ti', catalogue: () => import('./catalogues/es.json'), dates: () => import('dayjs/locale/es') }],
  ['fr', { catalogue: () => import('./catalogues/fr.json'), dates: () => import('dayjs/locale/fr') }],
  ['it', { byYou: 'te', catalogue: () => import('./catalogues/it.json'), dates: () => import('dayjs/locale/it') }],
  ['ja', { catalogue: () => import('./catalogues/ja.json'), dates: () => import('dayjs/locale/ja') }],
  ['ko', { catalogue: () => import('./catalogues/ko.json'), dates: () => import('dayjs/locale/ko') }],
  ['nl', { catalogue: () => import('./catalogues/nl.json'), dates: () => import('dayjs/locale/nl') }],
  ['pl', { byYou: 'ciebie', catalogue: () => import('./catalogues/pl.json'), dates: () => import('dayjs/locale/pl') }],
  ['ru', { byYou: 'вас', catalogue: () => import('./catalogues/ru.json'), dates: () => import('dayjs/locale/ru') }],
  ['uk', { byYou: 'вас', catalogue: () => import('./catalogues/uk.json'), dates: () => import('dayjs/locale/uk') }],
]);

export const getByYou = (locale: string, you: string): string => languages.get(locale)?.byYou ?? you.toLowerCase();

/** Languages that the server may name, but whose texts are still to be written. They show English. */
export const untranslated = new Set(['pt-BR', 'ro', 'tr', 'zh-CN', 'zh-TW']);

import type { MessageCatalogue } from './formatter';

export type Language = {
  /** "You" as it stands behind "by", where that is another word. */
  byYou?: string;
  catalogue(): Promise<{ default: MessageCatalogue }>;
  dates(): Promise<{ default: ILocale }>;
};

/**
 * Languages that are fetched when the device or somebody's preferences name them. English and Mongolian come with the
 * app. What people can choose from is in `ChangeLanguage`.
 */
export const languages = new Map<string, Language>([
  ['de', { byYou: 'Sie', catalogue: () => import('./catalogues/de.json'), dates: () => import('dayjs/locale/de') }],
  ['es', { byYou: 'ti', catalogue: () => import('./catalogues/es.json'), dates: () => import('dayjs/locale/es') }],
  ['fr', { catalogue: () => import('./catalogues/fr.json'), dates: () => import('dayjs/locale/fr') }],
  ['it', { byYou: 'te', catalogue: () => import('./catalogues/it.json'), dates: () => import('dayjs/locale/it') }],
  ['ja', { catalogue: () => import('./catalogues/ja.json'), dates: () => import('dayjs/locale/ja') }],
  ['ko', { catalogue: () => import('./catalogues/ko.json'), dates: () => import('dayjs/locale/ko') }],
  ['nl', { catalogue: () => import('./catalogues/nl.json'), dates: () => import('dayjs/locale/nl') }],
  ['pl', { byYou: 'ciebie', catalogue: () => import('./catalogues/pl.json'), dates: () => import('dayjs/locale/pl') }],
  ['pt-BR', { catalogue: () => import('./catalogues/pt-BR.json'), dates: () => import('dayjs/locale/pt-br') }],
  ['ro', { catalogue: () => import('./catalogues/ro.json'), dates: () => import('dayjs/locale/ro') }],
  ['ru', { byYou: 'вас', catalogue: () => import('./catalogues/ru.json'), dates: () => import('dayjs/locale/ru') }],
  ['tr', { catalogue: () => import('./catalogues/tr.json'), dates: () => import('dayjs/locale/tr') }],
  ['uk', { byYou: 'вас', catalogue: () => import('./catalogues/uk.json'), dates: () => import('dayjs/locale/uk') }],
  ['zh-CN', { catalogue: () => import('./catalogues/zh-CN.json'), dates: () => import('dayjs/locale/zh-cn') }],
  ['zh-TW', { catalogue: () => import('./catalogues/zh-TW.json'), dates: () => import('dayjs/locale/zh-tw') }],
]);

export const getByYou = (locale: string, you: string): string => languages.get(locale)?.byYou ?? you.toLowerCase();

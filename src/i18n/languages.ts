import type { MessageCatalogue } from './formatter';

type Language = {
  catalogue(): Promise<{ default: MessageCatalogue }>;
  dates(): Promise<{ default: ILocale }>;
};

/** Languages that are fetched when somebody chooses them. English and Mongolian come with the app. */
export const languages = new Map<string, Language>([
  ['ja', { catalogue: () => import('./catalogues/ja.json'), dates: () => import('dayjs/locale/ja') }],
]);

import { Preferences } from '@/client/constants/preferences';

/** By the names that the light theme has; the dark one has to have them too. */
type ThemeColors = Record<keyof typeof Preferences.THEMES.default.colors, string>;

export type Theme = {
  type: 'light' | 'dark';
  /** The colours of code blocks. */
  codeTheme: string;
  colors: ThemeColors;
};

export const themes: Readonly<Record<'default' | 'dark', Theme>> = Preferences.THEMES;

export const isDarkTheme = (theme: Theme | null | undefined): boolean => theme?.codeTheme === themes.dark.codeTheme;

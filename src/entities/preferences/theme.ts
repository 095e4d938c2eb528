import { Preferences } from '@/client/constants/preferences';

type ThemeColors = {
  primaryMain: string;
  primaryDark: string;
  primaryLight: string;
  secondaryDark: string;
  secondaryMain: string;
  tertiaryMain: string;
  layoutTop: string;
  layoutBottom: string;
  layoutDivider: string;
  textHighlighted: string;
  textMuted: string;
  textDisabled: string;
  absoluteWhite: string;
  absoluteDark: string;
  absoluteLight: string;
  stateAlert: string;
  statePositive: string;
  stateInfo: string;
  stateNegative: string;
  overlay: string;
  googleButtonColor: string;
  facebookButtonColor: string;
};

export type Theme = {
  type: 'light' | 'dark';
  /** The colours of code blocks. */
  codeTheme: string;
  colors: ThemeColors;
};

export const themes: Readonly<Record<'default' | 'dark', Theme>> = Preferences.THEMES;

export const isDarkTheme = (theme: Theme | null | undefined): boolean => theme?.codeTheme === themes.dark.codeTheme;

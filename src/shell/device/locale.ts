import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { AppConfig } from '@/config';
import { getCurrentUser } from '@/entities/base';
import { getLanguagePreferences } from '@/entities/preferences/selectors';
import type { StoreState } from '@/store/state';

/** Whether the app talks to the server of the Japan region, where everything is in Japanese. */
export const isJapanLocale = (): boolean =>
  AppConfig.JapanServerUrl !== '' && Client4.getUrl() === AppConfig.JapanServerUrl;

export function getCurrentUserLocale(state: StoreState, defaultLocale: string = General.DEFAULT_LOCALE): string {
  if (isJapanLocale()) return General.JAPAN_LOCALE;
  return (getCurrentUser(state) ? getLanguagePreferences(state) : defaultLocale) || defaultLocale;
}

/** The language that the app speaks. */
export const getCurrentLocale = (state: StoreState): string => getCurrentUserLocale(state);

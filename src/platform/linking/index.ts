import * as Linking from 'expo-linking';
import { type Off, PlatformError } from '../common';
import { isAllowed, isShareUrl } from './schemes';

export { allowSchemes } from './schemes';
export type * from './types';

/** Each window that the app gets may have been opened by a link of its own. */
export async function getInitialURL(): Promise<string | null> {
  const url = Linking.getLinkingURL();
  Linking.clearInitialURL();
  return url && isShareUrl(url) ? null : url;
}

export function onUrl(listener: (event: { url: string }) => void): Off {
  return Linking.addEventListener('url', ({ url }) => {
    // Else the next window would follow it again.
    Linking.clearInitialURL();
    if (!isShareUrl(url)) listener({ url });
  });
}

/** The phone denies knowing apps that this one has not declared; only opening shows whether there is one. */
export async function canOpenURL(url: string): Promise<boolean> {
  return isAllowed(url);
}

export async function openURL(url: string): Promise<void> {
  if (!isAllowed(url)) throw new PlatformError('refused', 'This link cannot be opened.');
  try {
    await Linking.openURL(url);
  } catch {
    throw new PlatformError('missing', 'No app can open this link.');
  }
}

export const showsInside = (_url: string): boolean => true;

export function openSettings(): void {
  Linking.openSettings().catch(() => {});
}

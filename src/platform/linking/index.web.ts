import { exposeTesting, Listeners, type Off, PlatformError, testingAtLoad } from '../common';
import { isAllowed } from './schemes';
import type { LinkingTesting } from './types';

export { allowSchemes } from './schemes';
export type * from './types';

const links = new Listeners<[event: { url: string }]>();
const given = testingAtLoad('linking').initialUrl;
let initial: string | null = typeof given === 'string' ? given : takeAddress();

/**
 * Messages and channels have addresses of three parts, which open the app. Its next load begins as ever. What mail
 * programs and other sites add behind a link is no part of a name.
 */
function takeAddress(): string | null {
  const { origin, pathname } = location;
  if (!/^\/[^/]+\/[^/]+\/[^/]/.test(pathname)) return null;
  history.replaceState(history.state, '', '/');
  return origin + pathname;
}

export async function getInitialURL(): Promise<string | null> {
  const url = initial;
  initial = null;
  return url;
}

export function onUrl(listener: (event: { url: string }) => void): Off {
  return links.add(listener);
}

export async function canOpenURL(url: string): Promise<boolean> {
  return isAllowed(url);
}

export async function openURL(url: string): Promise<void> {
  if (!isAllowed(url)) throw new PlatformError('refused', 'This link cannot be opened.');
  const anchor = document.createElement('a');
  anchor.href = url;
  anchor.rel = 'noopener noreferrer';
  // Mail and phone links hand over to another program and leave the page as it is.
  if (/^https?:/i.test(url)) anchor.target = '_blank';
  anchor.click();
}

/** Opens another site, and tells whether the browser has let it: some open a tab only right after a press. */
export function openTab(url: string): boolean {
  // When the site answers with a download, this tab closes by itself. One that was opened empty at first would stay.
  const tab = window.open(url, '_blank');
  if (!tab) return false;
  // A foreign page may not take the app's own place.
  tab.opener = null;
  return true;
}

export function showsInside(url: string): boolean {
  return url === location.origin || url.startsWith(`${location.origin}/`);
}

export function openSettings(): void {}

export const testing: LinkingTesting = exposeTesting('linking', {
  receive(url: string) {
    links.emit({ url });
  },
});

import { Client4 } from '@/client/client4';
import { getStore } from '@/common/store-holder';
import { getTheme } from '@/entities/preferences/selectors';
import { getImageSource } from '@/platform/icons';
import { openURL, showsInside } from '@/platform/linking';
import { showNativeModal } from '@/shell/navigation/navigation';

const WEB_PAGE = /^https?:\/\//i;

/**
 * Opens a page outside the app if it may refuse to be shown inside, and answers whether it did. To be called in the
 * press itself: later a browser takes the new tab for an advertisement.
 */
export function openOutside(url: string): boolean {
  const companies = Client4.getCompanyFrontendRoute();
  const isCompanyPage = companies !== '' && url.startsWith(`${companies}/`);
  if (!WEB_PAGE.test(url) || isCompanyPage || showsInside(url)) return false;
  void openURL(url);
  return true;
}

/** Shows a page of the web over the screen, with a button to close it. Other kinds of addresses are left alone. */
export async function openWebPage(url: string): Promise<void> {
  if (!WEB_PAGE.test(url) || openOutside(url)) return;
  const { textDisabled } = getTheme(getStore().getState()).colors;
  const closeButton = await getImageSource('ambrell', 'close-cross-regular', 24, textDisabled);
  await showNativeModal('Webview', '', { closeButton, url });
}

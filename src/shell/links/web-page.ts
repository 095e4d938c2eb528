import { getStore } from '@/common/store-holder';
import { getTheme } from '@/entities/preferences/selectors';
import { getImageSource } from '@/platform/icons';
import { showNativeModal } from '@/shell/navigation/navigation';

const WEB_PAGE = /^https?:\/\//i;

/** Shows a page of the web over the screen, with a button to close it. Other kinds of addresses are left alone. */
export async function openWebPage(url: string): Promise<void> {
  if (!WEB_PAGE.test(url)) return;
  const { textDisabled } = getTheme(getStore().getState()).colors;
  const closeButton = await getImageSource('ambrell', 'close-cross-regular', 24, textDisabled);
  await showNativeModal('Webview', '', { closeButton, url });
}

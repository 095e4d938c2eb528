import { alert } from '@/platform/alert';
import { allowSchemes, canOpenURL, openURL } from '@/platform/linking';
import { normalizeProtocol } from '@/ui/links/urls';

/** People leave out what an address begins with: "facebook.com/groups/1". */
const reBareHost = /^[\w.-]+\.[a-z]{2,}(?:[/?#]|$)/i;

/** Opens an address of a message outside the app, if its scheme is one that the server allows. */
export async function openLink(address: string, schemes: readonly string[]): Promise<void> {
  const url = reBareHost.test(address) ? `http://${address}` : normalizeProtocol(address);
  allowSchemes([...schemes]);
  if (!(await canOpenURL(url))) return;
  try {
    await openURL(url);
  } catch (error) {
    alert('', error instanceof Error ? error.message : String(error));
  }
}

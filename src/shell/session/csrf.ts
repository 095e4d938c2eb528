import { Client4 } from '@/client/client4';
import { toError } from '@/common/errors';
import { getCookies } from '@/platform/http';

/** The code of the session that the cookies hold. The server wants it back with every change. */
export const getSessionCode = async (url: string): Promise<string> => (await getCookies(url)).CVCSRF?.value ?? '';

/** Takes the code over. A cookie store that cannot be read leaves the old one. */
export async function setCSRFFromCookie(url: string): Promise<void> {
  try {
    const code = await getSessionCode(url);
    if (code) Client4.setCSRF(code);
  } catch (error) {
    console.warn('The cookies could not be read', error);
  }
}

/**
 * Goes on with the session of a cookie that the browser sends, but shows to no script. Its code can be read: the one that
 * was there before belongs to whoever has left a session behind. Answers whether there is a new session.
 */
export async function takeHiddenSession(url: string, codeBefore: string): Promise<boolean> {
  const code = await getSessionCode(url);
  if (!code || code === codeBefore) return false;
  const { token, csrf } = Client4;
  Client4.setToken('');
  Client4.setCSRF(code);
  try {
    await Client4.getMe();
    return true;
  } catch (thrown) {
    Client4.setToken(token);
    Client4.setCSRF(csrf);
    if (toError(thrown).status_code === 401) return false;
    throw thrown;
  }
}

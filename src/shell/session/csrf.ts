import { Client4 } from '@/client/client4';
import { getCookies } from '@/platform/http';

/** Takes the token that the server wants back with every change. A cookie store that cannot be read leaves the old. */
export async function setCSRFFromCookie(url: string): Promise<void> {
  try {
    const cookie = (await getCookies(url)).CVCSRF;
    if (cookie) Client4.setCSRF(cookie.value);
  } catch (error) {
    console.warn('The cookies could not be read', error);
  }
}

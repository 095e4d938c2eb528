import CookieManager from '@react-native-cookies/cookies';
import { postForm } from './form';
import { FormParts } from './multipart';
import { sendText } from './send';
import { sessionHeaders, setSession } from './session';
import type { Fetch } from './types';

export type * from './types';
export { sessionHeaders, setSession };
export class Form extends FormParts {}

export function createFetch(defaults: { timeout: number }): Fetch {
  return async (url, { body, timeout = defaults.timeout, ...options } = {}) => {
    if (body instanceof FormParts) return postForm({ ...options, url, timeout, form: body });
    return sendText(url, { ...options, timeout, body: typeof body === 'string' ? body : undefined });
  };
}

export async function getCookies(url: string): Promise<Record<string, { value: string }>> {
  const cookies = await CookieManager.get(url).catch(() => ({}));
  return Object.fromEntries(Object.entries(cookies).map(([name, { value }]) => [name, { value }]));
}

export async function clearCookies(): Promise<void> {
  await CookieManager.clearAll().catch(() => false);
}

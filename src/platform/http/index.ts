import CookieManager from '@preeternal/react-native-cookie-manager';

export { createFetch } from './fetch';
export { FormParts as Form } from './multipart';
export { sessionHeaders, setSession } from './session';
export type * from './types';

export async function getCookies(url: string): Promise<Record<string, { value: string }>> {
  const cookies = await CookieManager.get(url).catch(() => ({}));
  return Object.fromEntries(Object.entries(cookies).map(([name, { value }]) => [name, { value }]));
}

export async function clearCookies(): Promise<void> {
  await CookieManager.clearAll().catch(() => false);
}

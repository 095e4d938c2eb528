import { exposeTesting } from '../common';
import { createFetch } from './fetch';
import { FormParts as Form } from './multipart';
import { originOf, readCookies, sessionHeaders, setSession } from './session';

export type * from './types';
export { createFetch, Form, sessionHeaders, setSession };

/** A page reads its own host's cookies only; they do not know ports. */
export async function getCookies(url: string): Promise<Record<string, { value: string }>> {
  const origin = originOf(url);
  if (!origin || new URL(origin).hostname !== location.hostname) return {};
  return Object.fromEntries(Object.entries(readCookies()).map(([name, value]) => [name, { value }]));
}

export async function clearCookies(): Promise<void> {
  for (const name of Object.keys(readCookies())) {
    // biome-ignore lint/suspicious/noDocumentCookie: the newer cookie store is missing in some browsers.
    document.cookie = `${name}=; path=/; expires=Thu, 01 Jan 1970 00:00:00 GMT`;
  }
}

exposeTesting('http', { createFetch, sessionHeaders, setSession, getCookies, clearCookies, Form });

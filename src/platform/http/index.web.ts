import { exposeTesting } from '../common';
import { createFetch } from './fetch';
import { FormParts as Form } from './multipart';
import { originOf, sessionHeaders, setSession } from './session';

export type * from './types';
export { createFetch, Form, sessionHeaders, setSession };

/** A page reads its own host's cookies only; they do not know ports. */
export async function getCookies(url: string): Promise<Record<string, { value: string }>> {
  const origin = originOf(url);
  if (!origin || new URL(origin).hostname !== location.hostname) return {};
  const cookies = document.cookie.split('; ').filter(Boolean);
  return Object.fromEntries(
    cookies.map((cookie) => {
      const [name = '', ...value] = cookie.split('=');
      return [name, { value: decode(value.join('=')) }];
    }),
  );
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

export async function clearCookies(): Promise<void> {
  for (const cookie of document.cookie.split('; ').filter(Boolean)) {
    // biome-ignore lint/suspicious/noDocumentCookie: the newer cookie store is missing in some browsers.
    document.cookie = `${cookie.split('=')[0]}=; path=/; expires=Thu, 01 Jan 1970 00:00:00 GMT`;
  }
}

exposeTesting('http', { createFetch, sessionHeaders, setSession, getCookies, clearCookies, Form });

import type { HttpModule } from './types';

type Session = ReturnType<Parameters<HttpModule['setSession']>[0]>;

let read: () => Session = () => ({ serverUrl: '', token: '' });

export function setSession(reader: () => Session): void {
  read = reader;
}

/** Scheme, host and port, or null for an address that has none. */
export function originOf(url: string): string | null {
  try {
    const { protocol, host } = new URL(url);
    return host ? `${protocol}//${host}` : null;
  } catch {
    return null;
  }
}

export function isServer(url: string): boolean {
  const origin = originOf(url);
  return origin !== null && origin === originOf(read().serverUrl);
}

export function sessionHeaders(url: string): Record<string, string> {
  const { token, csrf } = read();
  if (!(token || csrf) || !isServer(url)) return {};
  const login: Record<string, string> = token ? { Authorization: `Bearer ${token}` } : { 'X-CSRF-Token': csrf ?? '' };
  return { ...login, 'X-Requested-With': 'XMLHttpRequest' };
}

/** A caller's headers, with the session's own where they bring no login of another kind. */
export function withLogin(url: string, headers: Record<string, string> = {}): Record<string, string> {
  const hasLogin = Object.keys(headers).some((name) => name.toLowerCase() === 'authorization');
  return { ...(hasLogin ? {} : sessionHeaders(url)), ...withoutSession(url, headers) };
}

/** Drops what only the server may see from a request that goes elsewhere. A caller's other login stays. */
export function withoutSession(url: string, headers: Record<string, string>): Record<string, string> {
  const { serverUrl, token } = read();
  if (!serverUrl || isServer(url)) return headers;
  const kept = Object.entries(headers).filter(([name, value]) => {
    const lower = name.toLowerCase();
    if (lower === 'x-csrf-token' || lower === 'cookie') return false;
    return !(lower === 'authorization' && token && value.includes(token));
  });
  return Object.fromEntries(kept);
}

/**
 * A browser keeps answers where anybody can read them, also after the person has signed out. The phone's own requests are
 * not kept, and asking for that would change their addresses.
 */
export const notKept: { cache?: 'no-store' } = typeof document === 'undefined' ? {} : { cache: 'no-store' };

/** The cookies that a page may read. */
export function readCookies(): Record<string, string> {
  const cookies = document.cookie.split('; ').filter(Boolean);
  return Object.fromEntries(
    cookies.map((cookie) => {
      const [name = '', ...value] = cookie.split('=');
      return [name, decode(value.join('='))];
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

/**
 * A session without a token is a cookie, which all pages of a browser share: somebody else may have signed in since, in
 * another one. The code against forged requests comes with each session and tells them apart.
 */
function hasOwnCookie(): boolean {
  const { token, csrf } = read();
  return Boolean(token) || !csrf || typeof document === 'undefined' || Object.values(readCookies()).includes(csrf);
}

/** Cookies go to the server only; before one is chosen the caller decides. */
export function credentialsFor(url: string, wanted?: 'include' | 'omit'): 'include' | 'omit' | 'same-origin' {
  if (!read().serverUrl) return wanted ?? 'same-origin';
  return isServer(url) && hasOwnCookie() ? (wanted ?? 'include') : 'omit';
}

import type { Answer } from './types';

/** The one error for "no answer came", which callers know by its exact text and stack. */
export function networkError(): TypeError {
  const error = new TypeError('Network request failed');
  error.stack = `TypeError: Failed to fetch\n${(error.stack ?? '').split('\n').slice(1).join('\n')}`;
  return error;
}

const SPELLINGS: Record<string, string> = { etag: 'ETag', 'www-authenticate': 'WWW-Authenticate' };

function spell(name: string): string {
  return SPELLINGS[name] ?? name.replace(/(^|-)[a-z]/g, (letter) => letter.toUpperCase());
}

export function toHeaderMap(headers: Headers): Record<string, string> {
  const map: Record<string, string> = {};
  headers.forEach((value, name) => {
    map[spell(name.toLowerCase())] = value;
  });
  return map;
}

function redirectsOf(asked: string, answered: string): string[] {
  try {
    const last = new URL(answered).href;
    const first = new URL(asked);
    first.hash = '';
    return first.href === last ? [asked] : [asked, answered];
  } catch {
    return [asked];
  }
}

/** A response whose body has been read once and can be asked for again and again. */
export function toAnswer(response: Response, text: string, asked: string, answered: string = response.url): Answer {
  return Object.assign(response, {
    headerMap: toHeaderMap(response.headers),
    redirects: redirectsOf(asked, answered),
    text: async () => text,
    json: async () => JSON.parse(text),
  });
}

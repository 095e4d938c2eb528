import type { Answer, Fetch } from '@/platform/http';

type HeaderList = { forEach(listener: (value: string, name: string) => void): void };

/** Capitalises header names, and takes apart several headers that arrived in one value. */
export function parseResponseHeaders(headers: HeaderList): Record<string, string> {
  const main: Record<string, string> = {};
  const extra: Record<string, string> = {};
  headers.forEach((value, name) => {
    const lines = /\n\S+:\s\S/.test(value) ? value.split('\n') : [value];
    const [first = '', ...others] = lines;
    main[name.replace(/\b[a-z]/g, (letter) => letter.toUpperCase())] = first;
    for (const line of others) {
      const [extraName = '', extraValue = ''] = line.split(/:\s/);
      extra[extraName] = extraValue;
    }
  });
  return { ...main, ...extra };
}

/** Repeats the kept answer to a GET when the server says that it did not change. */
export function createEtagFetch(send: Fetch): Fetch {
  const kept = new Map<string, { etag: string; answer: Answer }>();

  return async (url, options = {}) => {
    if ((options.method ?? 'get').toLowerCase() !== 'get') return send(url, options);

    const known = kept.get(url);
    const headers = known ? { ...options.headers, 'If-None-Match': known.etag } : options.headers;
    const answer = await send(url, { ...options, headers });
    // An answer can be read any number of times, so the kept one serves every later request.
    if (answer.status === 304 && known) return known.answer;

    const etag = answer.headers.get('Etag');
    if (answer.status === 200 && etag) kept.set(url, { etag, answer });
    return answer;
  };
}

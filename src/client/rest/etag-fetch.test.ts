import { createEtagFetch, parseResponseHeaders } from '@/client/rest/etag-fetch';
import type { Answer, Fetch } from '@/platform/http';

const answer = (status: number, headers: Record<string, string> = {}) =>
  ({ status, headers: new Map(Object.entries(headers)) }) as unknown as Answer;

test('an unchanged answer is given again', async () => {
  const first = answer(200, { Etag: 'a' });
  const send = jest.fn<ReturnType<Fetch>, Parameters<Fetch>>().mockResolvedValueOnce(first);
  const fetch = createEtagFetch(send);
  await fetch('/x');

  send.mockResolvedValue(answer(304));
  expect(await fetch('/x', { headers: { A: '1' } })).toBe(first);
  expect(send).toHaveBeenLastCalledWith('/x', { headers: { A: '1', 'If-None-Match': 'a' } });

  await fetch('/x', { method: 'POST' });
  expect(send).toHaveBeenLastCalledWith('/x', { method: 'POST' });
});

test('header names are capitalised, and a value that holds further headers is taken apart', () => {
  const headers = new Map([
    ['x-version-id', '5.1'],
    ['cache-control', 'no-cache\nx-Other: b c'],
  ]);
  expect(Object.entries(parseResponseHeaders(headers))).toEqual([
    ['X-Version-Id', '5.1'],
    ['Cache-Control', 'no-cache'],
    ['x-Other', 'b c'],
  ]);
});

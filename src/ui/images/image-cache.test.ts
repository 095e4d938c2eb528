import { Client4 } from '@/client/client4';
import { exists } from '@/platform/files';
import { hashCode, ImageCache } from '@/ui/images/image-cache';

// The files are the browser's own, in memory; only the web is played.
const mockAnswers = new Map<string, { type: string; disposition?: string }>();
const mockAsked: string[] = [];

jest.mock('@/platform/files', () => {
  const files = jest.requireActual('@/platform/files');
  const { change } = jest.requireActual('@/platform/files/store.web');
  return {
    ...files,
    download: ({ url, path }: { url: string; path: string }) => ({
      promise: (async () => {
        mockAsked.push(url);
        const answer = mockAnswers.get(url);
        if (!answer) throw new Error('offline');
        await change({ put: [[path, new Blob(['x'])]] });
        const headerMap = { 'Content-Type': answer.type, 'Content-Disposition': answer.disposition ?? '' };
        return { path, isText: answer.type.startsWith('text/'), headerMap };
      })(),
    }),
  };
});

beforeEach(() => {
  Client4.setUrl('https://pictures.example');
  mockAnswers.clear();
  mockAsked.length = 0;
});

const extensionOf = (uri: string | null) => uri?.split('.').pop();

test('the hash is that of older files', () => {
  expect([hashCode('abc'), hashCode(''), hashCode('https://a.example/b')]).toEqual([96354, 0, -443006591]);
});

test('a picture is fetched once for all who ask, and later taken from its file', async () => {
  const url = 'https://pictures.example/a?size=1/2.5';
  mockAnswers.set(url, { type: 'image/png' });
  const heard: (string | null)[] = [];
  const results = await Promise.all([
    ImageCache.cache('', url, (uri) => heard.push(uri)),
    ImageCache.cache('', url, (uri) => heard.push(uri)),
  ]);
  expect(heard).toEqual(results);
  expect(await exists(results[0] ?? '')).toBe(true);
  expect(extensionOf(results[0])).toBe('png');
  expect(await ImageCache.cache('', url)).toBe(results[0]);
  expect(mockAsked).toEqual([url]);
});

test.each([
  ['the type of the answer', '', 'image/gif', undefined, 'gif'],
  ['the name in the answer', 'a.png', 'image/png', 'inline;filename="b.WEBP";', 'webp'],
  ['a name that leads elsewhere', 'a.png/../../b', 'image/png', undefined, 'png'],
])('the extension comes from %s', async (_, name, type, disposition, expected) => {
  const url = `https://pictures.example/${expected}${encodeURIComponent(name)}`;
  mockAnswers.set(url, { type, disposition });
  const uri = await ImageCache.cache(name, url);
  expect(extensionOf(uri)).toBe(expected);
  expect(await exists(uri ?? '')).toBe(true);
  expect(await ImageCache.cache(name, url)).toBe(uri);
  expect(mockAsked).toHaveLength(1);
});

test('addresses with the same hash keep their own files', async () => {
  const urls = ['https://pictures.example/Aa', 'https://pictures.example/BB'];
  for (const url of urls) mockAnswers.set(url, { type: 'image/png' });
  const [first, second] = await Promise.all(urls.map((url) => ImageCache.cache('', url)));
  expect(hashCode(urls[0] ?? '')).toBe(hashCode(urls[1] ?? ''));
  expect(first).not.toBe(second);
});

test('a failure and a text in place of a picture give null and are tried again', async () => {
  const url = 'https://pictures.example/late';
  expect(await ImageCache.cache('', url)).toBeNull();
  mockAnswers.set(url, { type: 'text/html' });
  expect(await ImageCache.cache('', url)).toBeNull();
  mockAnswers.set(url, { type: 'image/png' });
  expect(await ImageCache.cache('', url)).toMatch(/^file:\/\//);
});

test('what is not on the web, or lies on another site, is not fetched', async () => {
  expect(await ImageCache.cache('', 'https://elsewhere.example/a.png')).toBe('https://elsewhere.example/a.png');
  expect(await ImageCache.cache('', 'content://picked/1')).toBe('content://picked/1');
  expect(await ImageCache.cache('', '/cache/picked.png')).toBe('/cache/picked.png');
  expect(mockAsked).toEqual([]);
});

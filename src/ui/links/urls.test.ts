import * as urls from '@/ui/links/urls';

test.each([
  ['see `https://a.test` ![x](https://b.test/p.png) https://c.test/d.', 'https://c.test/d'],
  ['one<br>HTTP://c.test/(x)?', 'HTTP://c.test/(x)'],
  ['![a ![b](https://b.test) ![c] https://c.test', 'https://c.test'],
  ['gluedhttps://c.test', ''],
  ['no link', ''],
])('extracts the first link of %p', (text, link) => {
  expect(urls.extractFirstLink(text)).toBe(link);
});

test.each([
  ['https://www.youtube.com/watch?v=aaaaaa&x=1&v=dQw4w9WgXcQ', 'dQw4w9WgXcQ'],
  ['https://www.youtube.com/watch?app=1&v=dQw4w9WgXcQzz', 'dQw4w9WgXcQ'],
  ['https://youtube.com/embed/dQw4w9WgXcQ', 'dQw4w9WgXcQ'],
  ['https://youtu.be/dQw4w9WgXcQ?t=1', 'dQw4w9WgXcQ'],
  ['https://youtube.com/embed/12345', ''],
])('reads the video of %p', (link, id) => {
  expect(urls.getYouTubeVideoId(link)).toBe(id);
  expect(urls.isYoutubeLink(` see ${link}`)).toBe(true);
});

test('tells video and picture links from others', () => {
  expect(urls.isYoutubeLink('https://youtube.com/about')).toBe(false);
  expect(urls.isYoutubeLink('youtu.be/dQw4w9WgXcQ')).toBe(false);
  expect(urls.isImageLink('https://a.test/b.png?c=d')).toBe(true);
  expect(urls.isImageLink('https://a.test/b?fmt=jpg')).toBe(false);
  expect(urls.isImageLink('https://a.test/b.JPG')).toBe(false);
});

test('takes addresses apart', () => {
  expect(urls.normalizeProtocol('HTTPS://A.test/B')).toBe('https://A.test/B');
  expect(urls.getScheme('mailto:x')).toBe('mailto');
  expect(['no colon', '::é:', 'see é:ftp:x', ': a.b+c:'].map(urls.getScheme)).toEqual([null, null, 'ftp', 'a.b+c']);
  expect(urls.stripTrailingSlashes(' //a.b/c// ')).toBe('a.b/c');
});

test.each([
  ['Hello  World', 'hello-world'],
  ['a  b  c', 'a-b--c'],
  ['-Über Café-', 'uber-cafe'],
  ['Сайн уу', ''],
])('makes a name for addresses of %p', (name, expected) => {
  expect(urls.cleanUpUrlable(name)).toBe(expected);
});

test('reads hostile messages quickly', () => {
  const start = Date.now();
  urls.extractFirstLink('!['.repeat(100_000));
  for (let call = 0; call < 100; call++) urls.getScheme('www.'.repeat(30_000));
  urls.isYoutubeLink('https://youtube.com/watch'.repeat(650));
  urls.stripTrailingSlashes(`a${'/'.repeat(16000)}b`);
  expect(Date.now() - start).toBeLessThan(1000);
});

import { getPreviewedLink, getShownText } from '@/board/card/shown-text';
import { EMPTY_POST } from '@/entities/posts/received';

const show = (message: string, more: { file_ids?: string[]; isWhole?: boolean } = {}) =>
  getShownText({ ...EMPTY_POST, channel_id: 'topic', message, file_ids: more.file_ids }, more.isWhole ?? false);

test('a long message is cut in lists, and never through a character', () => {
  expect(show('a'.repeat(160))).toEqual({ text: 'a'.repeat(160), isCut: false, isPlain: true });
  expect(show('a'.repeat(161))).toEqual({ text: 'a'.repeat(160), isCut: true, isPlain: true });
  expect(show(`${'a'.repeat(159)}😀`).text).toBe('a'.repeat(159));
  expect(show('a'.repeat(161), { isWhole: true })).toMatchObject({ text: 'a'.repeat(161), isCut: false });
});

test('the words beside links and files are shown too', () => {
  expect(show('Read https://press.example')).toMatchObject({ text: 'Read https://press.example', isPlain: false });
  expect(show('My desk', { file_ids: ['desk'] })).toMatchObject({ text: 'My desk', isPlain: false });
});

test('the first link is told more of, unless a picture or video shows', () => {
  const link = (title: string, message: string) =>
    getPreviewedLink({ ...EMPTY_POST, channel_id: 'topic', title, message });
  expect(link('', 'See https://a.test/b, please')).toBe('https://a.test/b');
  expect(link('https://a.test', 'https://b.test')).toBe('https://a.test');
  expect(link('Plain http', 'http://b.test')).toBe('http://b.test');
  expect(link('', 'https://a.test/b.png')).toBe('');
  expect(link('', 'Watch https://youtu.be/abcdefghijk')).toBe('');
});

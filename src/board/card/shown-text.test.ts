import { getShownText, withSeeMore } from '@/board/card/shown-text';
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

test('the words that lead on do not take the place of the channels in the text', () => {
  expect(withSeeMore('~~old~~ ask ~general')).toBe('~~old~~ ask ~\u200Bgeneral... ~See_more');
});

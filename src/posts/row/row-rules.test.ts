import type { PostRecord } from '@/client/records';
import { hasEmojisOnly } from '@/posts/row/emoji-only';
import { getThreadPlace, isConsecutivePost, isSaidBy } from '@/posts/row/grouping';
import { getSendingState } from '@/posts/row/sending';
import { makePost } from '@/testing/fixtures';

test('posts of one author that follow each other closely go together', () => {
  const cases: [Partial<PostRecord>, Partial<PostRecord>, boolean][] = [
    [{ create_at: 300_001 }, {}, true],
    [{ create_at: 300_002 }, {}, false],
    [{ user_id: 'carl' }, {}, false],
    [{ root_id: 'previous' }, {}, true],
    [{ root_id: 'other' }, {}, false],
    [{}, { props: { from_webhook: 'true' } }, false],
    [{}, { type: 'system_join_channel' }, false],
  ];
  for (const [post, previous, expected] of cases) {
    expect([post, isConsecutivePost(makePost('post', post), makePost('previous', previous))]).toEqual([post, expected]);
  }
  expect(isConsecutivePost(makePost('post'), undefined)).toBe(false);
});

test('what the app says for somebody is not said by them, but an automatic reply is', () => {
  const by = (type: string) => isSaidBy('ann', makePost('post', { user_id: 'ann', type }));
  expect(['', 'system_header_change', 'system_ephemeral', 'system_auto_responder'].map(by)).toEqual([
    true,
    false,
    false,
    true,
  ]);
});

test('a run of replies shows once what it answers', () => {
  const reply = makePost('reply', { root_id: 'root' });
  const before = makePost('before', { root_id: 'root' });
  const other = makePost('other');
  const place = (previousPostId: string | null, previous?: PostRecord, next?: PostRecord) =>
    Object.values(getThreadPlace(reply, { renderReplies: true, previousPostId, previous, next }));
  // Whether it is the last, and whether the root is quoted.
  expect(place('before', before, before)).toEqual([false, false]);
  expect(place('root', makePost('root'))).toEqual([true, false]);
  expect(place('date-5')).toEqual([true, true]);
  expect(place('other', other, other)).toEqual([true, true]);
  expect(place(null)).toEqual([true, false]);
});

test('a message that is too long on its way counts as failed', () => {
  const pending = makePost('me:1', { pending_post_id: 'me:1', create_at: 1000 });
  expect(getSendingState(pending, 21_000)).toBe('pending');
  expect(getSendingState(pending, 21_001)).toBe('failed');
  expect(getSendingState({ ...pending, failed: true }, 1000)).toBe('failed');
  expect(getSendingState({ ...pending, id: 'sent' }, 99_000)).toBe('sent');
});

test('a message of nothing but emoji is told from one with words, signs or unknown names', () => {
  const custom = new Map([['ship_it', true]]);
  const large = [':smile:', ':smile: :heart:\n:ship_it:', '👍🏽', '🇲🇳 👩‍👩‍👧', ':)'];
  const none = ['', ':nothing_such:', 'ok :smile:', ':smile: !', '1 2', '#', '`:smile:`'];
  for (const text of large) {
    expect([text, hasEmojisOnly(text, custom)]).toEqual([text, { isEmojiOnly: true, shouldRenderJumboEmoji: true }]);
  }
  for (const text of none) expect([text, hasEmojisOnly(text, custom).isEmojiOnly]).toEqual([text, false]);
  expect(hasEmojisOnly('👍'.repeat(7), custom)).toEqual({ isEmojiOnly: true, shouldRenderJumboEmoji: false });
});

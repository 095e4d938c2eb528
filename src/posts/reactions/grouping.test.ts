import type { Dict, ReactionRecord } from '@/client/records';
import {
  ALL_EMOJIS,
  getReactionsByName,
  getSortedReactionsForHeader,
  getUniqueUserIds,
  sortReactions,
} from '@/posts/reactions/grouping';

const reactions = (given: [string, string][]): Dict<ReactionRecord> =>
  Object.fromEntries(
    given.map(([user_id, emoji_name]) => [
      `${user_id}-${emoji_name}`,
      { user_id, emoji_name, post_id: 'post', create_at: 0 },
    ]),
  );

test('the most frequent emoji come first, then by name, each with its people in their order', () => {
  const given = reactions([
    ['ann', 'wave'],
    ['ann', 'smile'],
    ['ben', 'heart'],
    ['carl', 'smile'],
  ]);
  const byName = getReactionsByName(given);
  expect(getSortedReactionsForHeader(byName).map(({ name, count }) => `${name} ${count}`)).toEqual([
    `${ALL_EMOJIS} 4`,
    'smile 2',
    'heart 1',
    'wave 1',
  ]);
  expect(sortReactions(byName).map(({ user_id }) => user_id)).toEqual(['ann', 'carl', 'ben', 'ann']);
  expect(getUniqueUserIds(given)).toEqual(['ann', 'ben', 'carl']);
});

import type { PostRecord } from '@/client/records';
import * as rowIds from '@/posts/list/row-ids';
import { makePreparePostIdsForPostList, type RowsInput } from '@/posts/list/rows';
import { makeGenerateCombinedPost } from '@/posts/notices/user-activity';
import { completeState } from '@/store/root-reducer';
import type { PartialState, StoreState } from '@/store/state';
import { makePost, makePreferences, makeUser } from '@/testing/fixtures';

const noon = new Date(2026, 2, 10, 12).getTime();
const HOUR = 3_600_000;
const dayOf = (time: number) => `date-${new Date(time).setHours(0, 0, 0, 0)}`;

/** The posts are given newest first; those of them that do not say otherwise were written by ben at noon. */
function stateOf(posts: PostRecord[], entities: PartialState['entities'] = {}): StoreState {
  return completeState({
    entities: {
      users: { currentUserId: 'me', profiles: { me: makeUser('me') } },
      ...entities,
      posts: { posts: Object.fromEntries(posts.map((post) => [post.id, post])), ...entities.posts },
    },
  });
}
const post = (id: string, members: Partial<PostRecord> = {}) => makePost(id, { create_at: noon, ...members });
const rowsOf = (posts: PostRecord[], input: RowsInput = {}, entities: PartialState['entities'] = {}) =>
  makePreparePostIdsForPostList()(stateOf(posts, entities), { postIds: posts.map(({ id }) => id), ...input });

test('each day begins with its date, and the first new post of others with a line', () => {
  const posts = [
    post('e', { create_at: noon + 25 * HOUR }),
    post('d', { create_at: noon + 24 * HOUR }),
    post('own', { create_at: noon + HOUR, user_id: 'me' }),
    post('a'),
  ];
  const [today, tomorrow] = [dayOf(noon), dayOf(noon + 24 * HOUR)];
  const cases: [RowsInput, string[]][] = [
    [{ lastViewedAt: noon }, ['e', 'd', tomorrow, 'own', 'a', today]],
    [
      { lastViewedAt: noon, indicateNewMessages: true },
      ['e', 'd', rowIds.START_OF_NEW_MESSAGES, tomorrow, 'own', 'a', today],
    ],
    [{ lastViewedAt: 0, indicateNewMessages: true }, ['e', 'd', tomorrow, 'own', 'a', today]],
    [{ postIds: [] }, []],
    [{ postIds: ['lost', 'a'] }, ['a', today]],
  ];
  for (const [input, rows] of cases) expect(rowsOf(posts, input)).toEqual(rows);
});

test('what is not sent stands below the day of the message before it, or below a newer one of its own', () => {
  const unsent = (create_at: number) =>
    post(`me:${create_at}`, { create_at, pending_post_id: `me:${create_at}`, user_id: 'me', failed: true });
  const [yesterday, tomorrow] = [unsent(noon - 24 * HOUR), unsent(noon + 24 * HOUR)];
  expect(rowsOf([tomorrow, yesterday, post('a')])).toEqual([
    tomorrow.id,
    dayOf(noon + 24 * HOUR),
    yesterday.id,
    'a',
    dayOf(noon),
  ]);
});

test('a day is one of the zone that the user has chosen', () => {
  // Around midnight in New York, some hours before the clocks there go forward.
  const [after, before] = [Date.UTC(2026, 2, 8, 5, 30), Date.UTC(2026, 2, 8, 4, 30)];
  const posts = [post('after', { create_at: after }), post('before', { create_at: before })];
  const daysIn = (manualTimezone: string, enabled = 'true') => {
    const timezone = { useAutomaticTimezone: 'false', automaticTimezone: '', manualTimezone };
    const rows = rowsOf(
      posts,
      {},
      {
        users: { currentUserId: 'me', profiles: { me: makeUser('me', { timezone }) } },
        general: { config: { ExperimentalTimezone: enabled } },
      },
    );
    return rows.filter(rowIds.isDateLine).map((row) => new Date(rowIds.getDateForDateLine(row)).toDateString());
  };
  expect(daysIn('America/New_York')).toEqual(['Sun Mar 08 2026', 'Sat Mar 07 2026']);
  expect(daysIn('Pacific/Kiritimati')).toEqual(['Sun Mar 08 2026']);
  expect(daysIn('Nowhere/Atlantis')).toEqual(daysIn('America/New_York', 'false'));
});

test('people who come and go one after another share a row', () => {
  const join = (id: string, members: Partial<PostRecord> = {}) => post(id, { type: 'system_join_channel', ...members });
  const many = Array.from({ length: 101 }, (_, index) => join(`j${index}`));
  const rows = rowsOf([join('c'), join('b'), post('header', { type: 'system_header_change' }), join('a')]);
  expect(rows).toEqual(['user-activity-c_b', 'header', 'user-activity-a', dayOf(noon)]);
  expect(rowsOf(many).map((row) => rowIds.getPostIdsForCombinedUserActivityPost(row).length)).toEqual([100, 1, 1]);

  const hidden = { preferences: { myPreferences: makePreferences(['advanced_settings', 'join_leave', 'false']) } };
  const own = join('own', { props: { username: 'me' } });
  expect(rowsOf([join('b'), own], {}, hidden)).toEqual(['user-activity-own', dayOf(noon)]);
});

test('the rows and the post of a combined row stay the same until something in them changes', () => {
  const posts = [post('b', { type: 'system_join_channel' }), post('a')];
  const state = stateOf(posts);
  const other: StoreState = {
    ...state,
    entities: {
      ...state.entities,
      posts: { ...state.entities.posts, posts: { ...state.entities.posts.posts, elsewhere: post('elsewhere') } },
    },
  };
  const getRows = makePreparePostIdsForPostList();
  const getCombined = makeGenerateCombinedPost();
  expect(getRows(other, { postIds: ['b', 'a'] })).toBe(getRows(state, { postIds: ['b', 'a'] }));
  expect(getCombined(other, 'user-activity-b')).toBe(getCombined(state, 'user-activity-b'));
});

test('row ids tell their posts', () => {
  const rows = ['start-of-new-messages', 'user-activity-d_c', 'b', 'user-activity-b_a', 'date-5-index-12'];
  expect([rowIds.getFirstPostId(rows), rowIds.getLastPostId(rows), rowIds.getLastPostIndex(rows)]).toEqual([
    'd',
    'a',
    3,
  ]);
  expect([rowIds.getFirstPostId([]), rowIds.getLastPostIndex([]), rowIds.getLastPostIndex(['a'])]).toEqual(['', 0, 0]);
  expect(rowIds.getDateForDateLine('date-5-index-12')).toBe(5);
  expect(['user-activity-', 'user-activity-a__b'].some(rowIds.isCombinedUserActivityPost)).toBe(false);
});

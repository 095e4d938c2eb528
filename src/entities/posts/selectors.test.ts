/*
 * Checks what the selectors and helpers make of stored posts. `withPosts` turns two lists of posts
 * into a whole store state that the selectors read, and `withRights` lays a server version and a
 * role over an empty one for the questions of who may edit or delete. Helpers that need no state
 * get their posts directly. The tests only read these states, so `channel` can serve several of
 * them.
 */
import type { ClientConfig, PostRecord, UserRecord } from '@/client/records';
import {
  getPostsInCurrentChannel,
  makeGetPostsAroundPost,
  makeGetPostsInChannel,
} from '@/entities/posts/contract-decoration';
import * as contract from '@/entities/posts/contract-selectors';
import { canDeletePost, canEditPost, isPostCommentMention, shouldFilterJoinLeavePost } from '@/entities/posts/helpers';
import * as posts from '@/entities/posts/selectors';
import { completeState } from '@/store/root-reducer';
import type { PartialState, PostBlock, StoreState } from '@/store/state';
import { makeMember, makePost, makePreferences, makeUser } from '@/testing/fixtures';

const me = makeUser('me', { notify_props: { comments: 'any' } });

/** A channel whose newest part holds the posts that are given newest first, and whose older posts are `older`. */
function withPosts(newest: PostRecord[], rest: PostRecord[] = [], entities: PartialState['entities'] = {}): StoreState {
  const idsOf = (list: PostRecord[]) => list.map(({ id }) => id);
  // The two blocks stand for parts with a gap between them, so a selector must not treat the last
  // post of one and the first of the other as neighbours. The second block exists even when `rest`
  // is empty.
  const blocks: PostBlock[] = [
    { order: idsOf(newest), recent: true },
    { order: idsOf(rest), recent: false, oldest: true },
  ];
  const all = [...newest, ...rest];
  // Replies are listed under their root's id in the order given. The root is not in its own list,
  // so `makeGetThread` has to add it.
  const postsInThread: Record<string, string[]> = {};
  for (const { id, root_id } of all) if (root_id) postsInThread[root_id] = [...(postsInThread[root_id] ?? []), id];
  return completeState({
    entities: {
      users: { currentUserId: 'me', profiles: { me } },
      channels: { currentChannelId: 'town' },
      ...entities,
      posts: {
        posts: Object.fromEntries(all.map((post) => [post.id, post])),
        postsInChannel: { town: blocks },
        postsInThread,
      },
    },
  });
}

const at = (id: string, time: number, members: Partial<PostRecord> = {}) =>
  makePost(id, { create_at: time, ...members });
const newest = [at('e', 50), at('d', 40), at('c', 30)];
const oldest = [at('b', 20), at('a', 10)];
const channel = withPosts(newest, oldest);

// Around 'd', at index 1 of e, d, c, no posts before and -1 after give slice(0, 2), which is e and
// d; -1 before and none after give slice(1), which is d and c. A count that reaches past the
// newest post is cut to 0, and a window never crosses into the other block.
test.each<[string, posts.PostWindow, string[] | null]>([
  ['e', { postsBeforeCount: 1, postsAfterCount: 1 }, ['e', 'd']],
  ['d', { postsBeforeCount: 0, postsAfterCount: -1 }, ['e', 'd']],
  ['d', { postsBeforeCount: -1, postsAfterCount: 0 }, ['d', 'c']],
  ['b', {}, ['b', 'a']],
  ['lost', {}, null],
])('the posts around %s with %j', (id, window, expected) => {
  expect(posts.makeGetPostIdsAroundPost()(channel, id, 'town', window)).toEqual(expected);
});

// The blocks cover the times 50 to 30 and 20 to 10. A visit at 25 falls into the gap, where it is
// unknown what was missed, so there is no answer. A visit at 5 precedes every loaded post, yet
// counts because that block is marked as the oldest.
test.each([
  ['the newest part reaches back to the visit', 35, 'e'],
  ['all of the oldest part is new', 5, 'b'],
  ['the visit lies inside a part', 15, 'b'],
  ['nothing is loaded at that time', 25, undefined],
])('where unread posts begin when %s', (_, lastViewedAt, first) => {
  expect(contract.getUnreadPostsChunk(channel, 'town', lastViewedAt)?.order[0]).toBe(first);
});

// Older posts do not stand in for a missing newest one: an empty recent block leaves the channel
// out altogether.
test('the newest post of a channel; a channel without one is absent', () => {
  expect(posts.getLastPostPerChannel(channel)).toEqual({ town: newest[0] });
  expect(posts.getLastPostPerChannel(withPosts([], oldest))).toEqual({});
});

const root = at('root', 1, { user_id: 'me' });
const reply = (id: string, time: number, members: Partial<PostRecord> = {}) =>
  at(id, time, { root_id: 'root', ...members });

// 'failed' was written at 3 but comes before 'sent' at 9. The second state has new containers
// around the same post objects, so `toBe` holds only if the selector compares the posts themselves
// and keeps its earlier list.
test('a thread has unsent posts first and stays the same list when other posts arrive', () => {
  const thread = [root, reply('sent', 9), reply('failed', 3, { failed: true }), reply('early', 2)];
  const getIds = posts.makeGetPostIdsForThread();
  const ids = getIds(withPosts(thread), 'root');
  expect(ids).toEqual(['failed', 'sent', 'early', 'root']);
  expect(getIds(withPosts([at('new', 99), ...thread]), 'root')).toBe(ids);
});

test('deleted, ephemeral and failed replies do not count', () => {
  const gone = reply('gone', 3, { state: 'DELETED' });
  const hint = reply('hint', 4, { type: 'system_ephemeral' });
  const failed = reply('failed', 7, { failed: true });
  const state = withPosts([root, gone, hint, failed, reply('one', 5), reply('two', 6)]);
  expect(posts.makeGetCommentCountForPost()(state, { post: root })).toBe(2);
  expect(posts.makeGetCommentCountForPost()(state, { post: undefined })).toBe(0);
});

// The first reply notifies because the user wrote the root, without having replied. A webhook's
// post under the user's own id counts as somebody else's.
test.each<[string, Partial<PostRecord>, string, boolean, boolean]>([
  ['a reply in an own thread', {}, 'root', false, true],
  ['an own reply', { user_id: 'me' }, 'any', true, false],
  ['an own reply through a webhook', { user_id: 'me', props: { from_webhook: 'true' } }, 'any', true, true],
  ['a reply when none are wanted', {}, 'never', true, false],
])('%s notifies or not', (_, members, comments, threadRepliedToByCurrentUser, expected) => {
  const currentUser: UserRecord = { ...me, notify_props: { comments } };
  const post = reply('reply', 5, members);
  expect(isPostCommentMention({ post, currentUser, threadRepliedToByCurrentUser, rootPost: root })).toBe(expected);
});

test('who came and went is hidden unless it was the user', () => {
  const added = (name: string) => makePost('p', { type: 'system_add_to_channel', props: { addedUsername: name } });
  const combined = makePost('p', {
    type: 'system_combined_user_activity',
    props: { user_activity_posts: [added('ben'), added('me')] },
  });
  // A combined post stays visible as soon as one of the posts inside it concerns the user, and an
  // ordinary message is not touched by the filter.
  const hidden = [added('me'), added('ben'), combined, makePost('p')].map((post) =>
    shouldFilterJoinLeavePost(post, false, 'me'),
  );
  expect(hidden).toEqual([false, true, false, false]);
  expect(shouldFilterJoinLeavePost(added('ben'), true, 'me')).toBe(false);
});

function withRights(serverVersion: string, ...permissions: string[]): StoreState {
  // The `channels` given here replace the whole entry that `withPosts` sets, because entities are
  // spread one level deep.
  return withPosts([], [], {
    general: { serverVersion },
    roles: { roles: { channel_user: { id: 'r', name: 'channel_user', permissions } } },
    channels: { myMembers: { town: makeMember('town') } },
  });
}
const NEW = '5.0.0';
const OLD = '4.0.0';

// The newer server decides by the role's permissions, the older one by `AllowEditPost`, where
// 'always' outweighs the limit of 300 seconds even at an age of 301.
test.each<[string, StoreState, ClientConfig, string, number, boolean]>([
  ['within the time limit', withRights(NEW, 'edit_post'), { PostEditTimeLimit: '300' }, 'me', 299, true],
  ['after the time limit', withRights(NEW, 'edit_post'), { PostEditTimeLimit: '300' }, 'me', 301, false],
  ['without a time limit', withRights(NEW, 'edit_post'), { PostEditTimeLimit: '-1' }, 'me', 301, true],
  ['of another user', withRights(NEW, 'edit_post'), {}, 'ben', 0, false],
  ['of another user with the right', withRights(NEW, 'edit_post', 'edit_others_posts'), {}, 'ben', 0, true],
  ['on an older server', withRights(OLD), { AllowEditPost: 'always', PostEditTimeLimit: '300' }, 'me', 301, true],
  ['of another user on an older server', withRights(OLD), { AllowEditPost: 'always' }, 'ben', 0, false],
])('whether a post can be edited %s', (_, state, config, user_id, age, expected) => {
  // The age is in seconds. At 299 a second is left for the test itself to run before the limit is
  // reached.
  const post = makePost('p', { user_id, create_at: Date.now() - age * 1000 });
  expect(canEditPost(state, config, 'team', 'town', 'me', post)).toBe(expected);
});

// Being an admin helps with 'all', even for another's post, but is not enough for 'system_admin',
// as the last argument stays false.
test('an older server names who may delete posts, and nobody may when it names none', () => {
  const may = (RestrictPostDelete: string, user_id: string, isAdmin: boolean) =>
    canDeletePost(
      withRights(OLD),
      { RestrictPostDelete },
      'team',
      'town',
      'me',
      makePost('p', { user_id }),
      isAdmin,
      false,
    );
  expect([may('all', 'me', false), may('all', 'ben', false), may('all', 'ben', true)]).toEqual([true, false, true]);
  expect([may('team_admin', 'me', false), may('system_admin', 'me', true), may('', 'me', true)]).toEqual([
    false,
    false,
    false,
  ]);
});

test('posts know what their neighbours and their thread mean for them', () => {
  const order = [
    reply('r2', 13),
    reply('r1', 12),
    at('other', 11, { user_id: 'me' }),
    at('joined', 10, { type: 'system_join_channel' }),
    root,
  ];
  const preferences = { myPreferences: makePreferences(['advanced_settings', 'join_leave', 'false']) };
  const state = withPosts(order, [], { preferences });
  // The join message is hidden by the preference, so the fourth post is the root and not 'joined'.
  // Both replies follow each other: r1 opens the run and shows what it answers, r2 closes it.
  const [r2, r1, other, last] = getPostsInCurrentChannel(state) ?? [];
  expect(r2).toMatchObject({
    isFirstReply: false,
    isLastReply: true,
    previousPostIsComment: true,
    consecutivePostByUser: true,
  });
  expect(r1).toMatchObject({ isFirstReply: true, isLastReply: false, commentedOnPost: root, isCommentMention: true });
  expect(other).toMatchObject({ id: 'other', isLastReply: false, consecutivePostByUser: false, replyCount: 0 });
  expect(last).toMatchObject({ id: 'root', replyCount: 2 });
  expect(makeGetPostsInChannel()(state, 'town', 1)).toHaveLength(1);
  const around = makeGetPostsAroundPost()(state, 'other', 'town') ?? [];
  expect(around.map(({ id, highlight }) => [id, highlight])).toContainEqual(['other', true]);
});

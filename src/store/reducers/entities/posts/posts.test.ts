import { PostTypes } from '@/client/action-types/posts';
import { batchActions } from '@/client/actions/batch';
import { General } from '@/client/constants/general';
import type { OrderedPosts, PostRecord } from '@/client/records';
import { entities } from '@/store/reducers/entities/entities';
import { posts as reduce } from '@/store/reducers/entities/posts';
import { createReducer } from '@/store/root-reducer';
import type { PostBlock, PostsState } from '@/store/state';
import { makePost } from '@/testing/fixtures';

type Action = { type: string; [member: string]: unknown };

const FEED = General.HOME_CHANNEL_ID.DEFAULT;

const post = (id: string, time: number, members: Partial<PostRecord> = {}): PostRecord =>
  makePost(id, { channel_id: 'chat', create_at: time, update_at: time, ...members });

function page(...list: PostRecord[]): OrderedPosts {
  const sorted = [...list].sort((a, b) => b.create_at - a.create_at);
  return {
    order: sorted.map(({ id }) => id),
    posts: Object.fromEntries(list.map((item) => [item.id, item])),
    next_post_id: '',
    prev_post_id: '',
  };
}

const run = (actions: Action[], state?: PostsState) =>
  actions.reduce<PostsState>(reduce, state ?? reduce(undefined, { type: 'start' }));

/** The channel's blocks, the newest one marked and first. */
const blocksOf = (state: PostsState, channelId = 'chat') =>
  state.postsInChannel[channelId]?.map(({ order, recent }) => `${recent ? '*' : ''}${order.join(' ')}`).sort();

/** Loads a page into the channel, as the answer of a request does. */
const received = (type: string, data: OrderedPosts, members: object = {}): Action[] => [
  { type: 'RECEIVED_POSTS', data },
  { type, channelId: 'chat', data, ...members },
];
const newest = (...list: PostRecord[]) => received('RECEIVED_POSTS_IN_CHANNEL', page(...list), { recent: true });
const older = (before: string, ...list: PostRecord[]) =>
  received('RECEIVED_POSTS_BEFORE', page(...list), { beforePostId: before });

const pending = post('me:50', 50, { pending_post_id: 'me:50', user_id: 'me' });
const failed = { ...pending, failed: true, update_at: 60 };
const sent = post('sent', 51, { pending_post_id: 'me:50', user_id: 'me' });
const start = newest(post('p2', 20), post('p1', 10));

const blockCases: [string, Action[], string[] | undefined][] = [
  ['a channel that was never loaded keeps no list', [{ type: 'RECEIVED_NEW_POST', data: post('p1', 10) }], undefined],
  ['pages that overlap become one block', [...start, ...newest(post('p3', 30), post('p2', 20))], ['*p3 p2 p1']],
  ['pages with a gap stay apart', [...start, ...newest(post('p5', 50), post('p4', 40))], ['*p5 p4', 'p2 p1']],
  [
    'an older page that closes the gap joins them',
    [...start, ...newest(post('p5', 50), post('p4', 40)), ...older('p4', post('p3', 30), post('p2', 20))],
    ['*p5 p4 p3 p2 p1'],
  ],
  [
    'posts since the last visit go in front of what is known',
    [...start, ...received('RECEIVED_POSTS_SINCE', page(post('p3', 30), post('p0', 5)))],
    ['*p3 p2 p1'],
  ],
  [
    'an unsent post stays in the newest block across a gap and joins nothing',
    [
      ...start,
      { type: 'RECEIVED_NEW_POST', data: pending },
      { type: 'RECEIVED_POST', data: failed },
      ...newest(post('p9', 90), post('p8', 80)),
    ],
    ['*me:50 p9 p8', 'p2 p1'],
  ],
  [
    'an unsent post stays before newer ones that come later',
    [
      ...start,
      { type: 'RECEIVED_NEW_POST', data: pending },
      { type: 'RECEIVED_POST', data: failed },
      ...newest(post('p9', 90), post('p2', 20)),
    ],
    ['*me:50 p9 p2 p1'],
  ],
  [
    'an unsent post stays before newer ones that come one by one, also from here',
    [
      ...start,
      { type: 'RECEIVED_NEW_POST', data: pending },
      { type: 'RECEIVED_POST', data: failed },
      { type: 'RECEIVED_NEW_POST', data: post('p9', 90) },
      { type: 'RECEIVED_NEW_POST', data: post('me:95', 95, { pending_post_id: 'me:95', user_id: 'me' }) },
      { type: 'RECEIVED_POST', data: post('p95', 95, { pending_post_id: 'me:95', user_id: 'me' }) },
    ],
    ['*me:50 p95 p9 p2 p1'],
  ],
  [
    'an unsent post older than all of the first page gets its place',
    [
      { type: 'RECEIVED_NEW_POST', data: pending },
      { type: 'RECEIVED_POST', data: failed },
      ...newest(post('p9', 90), post('p8', 80)),
      ...received('RECEIVED_POSTS_SINCE', page(failed)),
    ],
    ['*me:50 p9 p8'],
  ],
  [
    'an unsent post hides nothing of what was written before it',
    [
      ...received('RECEIVED_POSTS_IN_CHANNEL', page(failed), { recent: true }),
      ...received('RECEIVED_POSTS_SINCE', page(post('p9', 90), post('p1', 10))),
    ],
    ['*me:50 p9 p1'],
  ],
  [
    'a late event takes its place in time',
    [...start, { type: 'RECEIVED_NEW_POST', data: post('p15', 15) }],
    ['*p2 p15 p1'],
  ],
  ['leaving a channel drops its list', [...start, { type: 'LEAVE_CHANNEL', data: { id: 'chat' } }], undefined],
  [
    'an archived channel that may be viewed keeps it',
    [...start, { type: 'RECEIVED_CHANNEL_DELETED', data: { id: 'chat', viewArchivedChannels: true } }],
    ['*p2 p1'],
  ],
];

test.each(blockCases)('%s', (_name, actions, expected) => {
  expect(blocksOf(run(actions))).toEqual(expected);
});

describe('a post sent from here', () => {
  const answer = { type: 'RECEIVED_POST', data: sent };
  const event = { type: 'RECEIVED_NEW_POST', data: sent };
  const failure = { type: 'RECEIVED_POST', data: failed };
  const reload = { type: 'RECEIVED_POSTS', data: page(sent) };
  const begin = [...start, { type: 'RECEIVED_NEW_POST', data: pending }];

  test.each([
    ['answer, then event', [answer, event]],
    ['event, then answer', [event, answer]],
    ['event, then a failure of the request', [event, failure]],
    ['failure of the request, then event', [failure, event]],
    ['failure of the request, then a page', [failure, reload]],
  ])('stands there once after %s', (_name, actions) => {
    const state = run([...begin, ...actions]);
    expect(blocksOf(state)).toEqual(['*sent p2 p1']);
    expect(Object.keys(state.posts).sort()).toEqual(['p1', 'p2', 'sent']);
    expect(state.pendingPostIds).toEqual([]);
  });

  test('can be sent again when it failed', () => {
    const state = run([...begin, failure]);
    expect(blocksOf(state)).toEqual(['*me:50 p2 p1']);
    expect(state.pendingPostIds).toEqual([]);
    expect(
      run([{ type: 'RECEIVED_NEW_POST', data: { ...pending, update_at: 70 } }], state).posts['me:50']?.failed,
    ).toBe(undefined);
  });
});

describe('threads', () => {
  const root = post('root', 10);
  const reply = post('reply', 20, { root_id: 'root' });
  const begin = [...newest(root), { type: 'RECEIVED_NEW_POST', data: reply }];

  test('a reply counts once, and a deletion made here and told by the server counts once', () => {
    const counted = run([...begin, { type: 'RECEIVED_NEW_POST', data: reply }, { type: 'RECEIVED_POST', data: reply }]);
    expect(counted.posts.root?.reply_count).toBe(1);
    const deletion = { type: 'POST_DELETED', data: reply };
    const gone = run([deletion, deletion, { type: 'POST_DELETED', data: { ...reply, delete_at: 40 } }], counted);
    expect(gone.posts.root?.reply_count).toBe(0);
    expect(gone.posts.reply?.state).toBe('DELETED');
    // The server refused it.
    const back = run([{ type: 'RECEIVED_POST', data: { ...reply, update_at: 50 } }], gone);
    expect([back.posts.root?.reply_count, back.posts.reply?.state]).toEqual([1, undefined]);
  });

  test('a root that was fetched after the reply knows of it', () => {
    const fetched = { ...root, reply_count: 1, update_at: 20 };
    expect(run([...newest(fetched), { type: 'RECEIVED_NEW_POST', data: reply }]).posts.root?.reply_count).toBe(1);
  });

  const gone = (record: PostRecord) => ({ ...record, delete_at: 40, update_at: 40 });
  test.each([
    ['told by an event', [{ type: 'POST_DELETED', data: gone(root) }]],
    [
      'found after a break',
      received('RECEIVED_POSTS_SINCE', { ...page(), posts: { root: gone(root), reply: gone(reply) } }),
    ],
  ])('a deleted root stays as a stub without its replies, %s', (_name, actions) => {
    const state = run([...begin, ...actions]);
    expect(Object.values(state.posts).map((record) => `${record.id} ${record.state}`)).toEqual(['root DELETED']);
    expect([blocksOf(state), state.postsInThread]).toEqual([['*root'], {}]);
  });

  test('an answer that could not be sent stays in the channel and in the thread of a deleted root', () => {
    const unsent = { ...failed, root_id: 'root' };
    const sending = { type: 'RECEIVED_NEW_POST', data: { ...pending, root_id: 'root' } };
    const deletion = { type: 'POST_DELETED', data: gone(root) };
    const state = run([...begin, sending, { type: 'RECEIVED_POST', data: unsent }, deletion]);
    expect([blocksOf(state), state.postsInThread]).toEqual([['*me:50 root'], { root: ['me:50'] }]);
  });
});

test('a further page of a board continues the newest posts, not a single post that was opened first', () => {
  const blocks: PostBlock[] = [
    { order: ['c', 'b'], recent: false },
    { order: ['z', 'y'], recent: true },
  ];
  const next = { type: 'RECEIVED_POSTS_PER_PAGE', channelId: 'chat', data: page(post('x', 20), post('y', 21)) };
  expect(blocksOf(run([next], { ...run([]), postsInChannel: { chat: blocks } }))).toEqual(['*z y x', 'c b']);
});

describe('home feed', () => {
  const feed = (...ids: string[]) => ({ order: ids, posts: {}, next_post_id: '', prev_post_id: '' });
  const first = (...ids: string[]) => ({
    type: 'RECEIVED_POSTS_IN_CHANNEL',
    channelId: FEED,
    data: feed(...ids),
    recent: true,
  });
  const next = { type: 'RECEIVED_POSTS_PER_PAGE', channelId: FEED, data: feed('b', 'a') };
  const board = (id: string, root_id = '') => ({
    type: 'RECEIVED_POST_IN_DEFAULT_BULLETIN',
    data: post(id, 99, { root_id }),
  });
  const fromStorage: PostBlock[] = [{ order: ['c', 'b'], recent: true, stored: true }];

  test.each<[string, Action[], PostBlock[] | undefined, string[]]>([
    ['further pages go behind', [first('d', 'c', 'b'), next], undefined, ['*d c b a']],
    ['a new first page goes in front', [first('c', 'b'), next, first('e', 'c')], undefined, ['*e c b a']],
    ['a first page with a gap replaces the feed', [first('c', 'b'), first('z', 'y')], undefined, ['*z y']],
    ['a first page replaces the stored feed', [first('d', 'c')], fromStorage, ['*d c']],
    [
      'a post of a board goes in front, a reply does not',
      [first('b'), board('c'), board('r', 'c')],
      undefined,
      ['*c b'],
    ],
  ])('%s', (_name, actions, stored, expected) => {
    const state = run([]);
    const begin = stored ? { ...state, postsInChannel: { [FEED]: stored } } : state;
    expect(blocksOf(run(actions, begin), FEED)).toEqual(expected);
  });
});

test('the same events end in the same state in every order', () => {
  const root = post('p1', 10);
  const reply = post('reply', 61, { root_id: 'p1' });
  const ownReply = post('own', 62, { root_id: 'p1', pending_post_id: 'me:55', user_id: 'me' });
  const begin = run([
    ...newest(post('p2', 20), root),
    { type: 'RECEIVED_NEW_POST', data: pending },
    { type: 'RECEIVED_NEW_POST', data: { ...pending, id: 'me:55', pending_post_id: 'me:55', root_id: 'p1' } },
  ]);
  const events: Action[][] = [
    [{ type: 'RECEIVED_POST', data: sent }],
    [{ type: 'RECEIVED_NEW_POST', data: sent }],
    [{ type: 'RECEIVED_NEW_POST', data: ownReply }],
    [{ type: 'RECEIVED_POST', data: ownReply }],
    [{ type: 'RECEIVED_NEW_POST', data: reply }],
    [{ type: 'RECEIVED_NEW_POST', data: post('p7', 70) }],
    [{ type: 'RECEIVED_NEW_POST', data: post('p8', 80) }],
    [{ type: 'RECEIVED_POST', data: post('p2', 20, { message: 'edited', update_at: 90 }) }],
    [{ type: 'POST_DELETED', data: post('p2', 20, { delete_at: 95 }) }],
    newest(post('p8', 80), post('p7', 70), ownReply, reply, sent, post('p2', 20), {
      ...root,
      reply_count: 2,
      update_at: 62,
    }),
  ];
  // The stub of the deleted post may show its text of before or after the edit.
  const settle = (state: PostsState) => ({
    ...state,
    posts: { ...state.posts, p2: { ...state.posts.p2, message: '' } },
    postsInThread: Object.values(state.postsInThread).map((ids) => [...ids].sort()),
  });
  const inOrder = run(events.flat(), begin);
  const expected = settle(inOrder);
  expect(expected.postsInChannel.chat?.[0]?.order).toEqual(['p8', 'p7', 'own', 'reply', 'sent', 'p2', 'p1']);
  expect([inOrder.posts.p1?.reply_count, inOrder.posts.p2?.state]).toEqual([2, 'DELETED']);

  let seed = 1;
  const random = () => {
    seed = (seed * 48271) % 2147483647;
    return seed / 2147483647;
  };
  for (let round = 0; round < 300; round++) {
    const order = events.map((event) => ({ event, key: random() })).sort((a, b) => a.key - b.key);
    expect(
      settle(
        run(
          order.flatMap(({ event }) => event),
          begin,
        ),
      ),
    ).toEqual(expected);
  }
});

test('posts that come in one batch end as if they had come one by one, and leave the state before them as it was', () => {
  const update = createReducer({ entities });
  const known = update(undefined, { type: PostTypes.RECEIVED_NEW_POST, data: post('root', 1) });
  const before = JSON.stringify(known.entities.posts);
  const batch = [post('a', 2, { root_id: 'root' }), post('b', 3, { root_id: 'root' }), post('c', 4)].map((data) => ({
    type: PostTypes.RECEIVED_NEW_POST,
    data,
  }));
  const after = update(known, batchActions(batch));
  expect(JSON.stringify(known.entities.posts)).toBe(before);
  expect(after.entities.posts).toEqual(batch.reduce(update, known).entities.posts);
  expect(after.entities.posts.posts.root?.reply_count).toBe(2);
});

test('what is known already changes no object', () => {
  const reactions = [{ user_id: 'ben', post_id: 'p1', emoji_name: 'smile', create_at: 1 }];
  const embeds = [{ type: 'opengraph', url: 'https://a.example', data: { title: 'A' } }];
  const load = () => newest(post('p2', 20), post('p1', 10, { metadata: { reactions, embeds } }));
  const feed = () => ({ ...newest(post('p2', 20))[1], type: 'RECEIVED_POSTS_IN_CHANNEL', channelId: FEED });
  const state = run([...load(), feed()]);
  expect(state.posts.p1?.metadata).toEqual({ embeds: [{ type: 'opengraph', url: 'https://a.example' }] });
  expect(run([...load(), feed(), { type: 'SOMETHING_ELSE' }], state)).toBe(state);
});

test('the history of sent texts keeps the newest hundred', () => {
  const add = Array.from({ length: 101 }, (_, index) => ({ type: 'ADD_MESSAGE_INTO_HISTORY', data: `${index}` }));
  const { messagesHistory } = run([...add, { type: 'MOVE_HISTORY_INDEX_BACK', data: 'post' }]);
  expect([messagesHistory.messages.length, messagesHistory.messages[0], messagesHistory.index]).toEqual([
    100,
    '1',
    { post: 99, comment: 100 },
  ]);
});

import { General } from '@/client/constants/general';
import type { PostRecord } from '@/client/records';
import { completePost, EMPTY_POST } from '@/store/reducers/entities/posts/complete';
import { completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import type { StoreState } from '@/store/state';
import { makePost } from '@/testing/fixtures';

type Action = { type: string; [member: string]: unknown };

const { DEFAULT, HOT } = General.HOME_CHANNEL_ID;
const reduce = createReducer(serviceReducers);
const run = (...actions: Action[]) => actions.reduce<StoreState>(reduce, completeState({})).entities.posts;

const pending = makePost('me:90', { pending_post_id: 'me:90', create_at: 90, update_at: 90 });
const failed = { ...pending, failed: true, update_at: 95 };
const sent = makePost('sent', { pending_post_id: 'me:90', create_at: 50, update_at: 50 });
const write = { type: 'RECEIVED_NEW_POST', data: pending };
const answer = { type: 'RECEIVED_POST', data: sent };
const load = (channelId: string, ...posts: PostRecord[]) => ({
  type: 'RECEIVED_POSTS_IN_CHANNEL',
  channelId,
  recent: true,
  data: { order: posts.map(({ id }) => id), posts: Object.fromEntries(posts.map((post) => [post.id, post])) },
});
const { channel_id } = pending;

test.each<[string, Action[], string[], string[], string[]]>([
  ['being sent', [write], ['me:90'], ['me:90'], ['me:90']],
  ['sent', [write, answer], ['sent'], ['sent'], ['sent']],
  [
    'sent, and its event came first',
    [write, { ...answer, type: 'RECEIVED_NEW_POST' }, answer],
    ['sent'],
    ['sent'],
    ['sent'],
  ],
  ['sent, and one feed was loaded again', [write, answer, load(HOT, sent)], ['sent'], ['sent'], []],
  [
    'not sent, and the feed was loaded again',
    [write, { ...answer, data: failed }, load(HOT)],
    ['me:90'],
    ['me:90'],
    ['me:90'],
  ],
  ['refused for good', [write, { type: 'POST_REMOVED', data: pending }], [], [], []],
  ['a reply', [{ ...write, data: { ...pending, root_id: 'root' } }], ['me:90'], [], []],
  ['somebody else’s', [{ ...write, data: makePost('other') }], [], [], []],
])('a message that is %s stands in the lists that lack it', (_name, actions, inChannel, inDefault, inHot) => {
  const { writtenPostIds } = run(...actions);
  expect([channel_id, DEFAULT, HOT].map((id) => writtenPostIds[id] ?? [])).toEqual([inChannel, inDefault, inHot]);
});

test('both indexes are made from stored posts, and unsent ones say nothing of the server’s time', () => {
  const stored = completeState({ entities: { posts: { posts: { sent, [failed.id]: failed } } } }).entities.posts;
  expect([stored.lastPostTimes, stored.writtenPostIds[DEFAULT]]).toEqual([{ [channel_id]: 50 }, ['me:90']]);
});

test.each<[string, object, object]>([
  ['no text', { message: null, title: undefined }, { message: '', title: '' }],
  ['a number for its text', { message: 5 }, { message: '5' }],
  ['no properties', { props: null }, { props: {} }],
  ['holes in its lists', { metadata: { embeds: [null], files: null } }, { metadata: { embeds: [] } }],
  ['no files and metadata', { file_ids: null, metadata: null }, {}],
])('a post with %s harms nothing', (_name, faults, expected) => {
  const faulty = JSON.parse(JSON.stringify({ ...makePost('p1'), ...faults }));
  const page = { order: ['p1', 'p2', 'p3'], posts: { p1: faulty, p2: makePost('p2'), p3: null } };
  const { posts } = run({ type: 'RECEIVED_POSTS', data: page });
  expect(Object.keys(posts)).toEqual(['p1', 'p2']);
  expect(posts.p1).toEqual({ ...makePost('p1'), ...expected });
});

test('a whole post stays the same object', () => {
  const post = { ...EMPTY_POST, id: 'p', channel_id: 'chat', file_ids: [], metadata: { embeds: [] } };
  expect(completePost(post)).toBe(post);
});

import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import type { PostRecord, UserRecord } from '@/client/records';
import { renewSession } from '@/common/per-session';
import type { AppStore } from '@/common/store-holder';
import { EMPTY_POST } from '@/entities/posts/received';
import { setReadingBack } from '@/shell/chat/channel';
import { NEW_BULLETIN } from '@/shell/chat/drafts';
import { handleEvent } from '@/shell/live/events';
import { toServerEvent } from '@/shell/live/frame';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';

const state = {
  entities: {
    users: { currentUserId: 'me', profiles: { me: { id: 'me' }, ben: { id: 'ben' } }, statuses: { ben: 'online' } },
    channels: {
      currentChannelId: 'open',
      channels: Object.fromEntries(['open', 'other'].map((id) => [id, { id, type: 'O', total_msg_count: 5 }])),
      myMembers: Object.fromEntries(
        ['open', 'other'].map((id) => [id, { channel_id: id, user_id: 'me', msg_count: 5, mention_count: 0 }]),
      ),
    },
    posts: { postsInChannel: { open: [{ order: [], recent: true }], other: [{ order: [], recent: true }] } },
  },
};

const post = (id: string, channel_id: string, user_id = 'ben'): PostRecord => ({
  ...{ ...EMPTY_POST, id, channel_id, user_id, message: id },
  ...{ create_at: 1000 + Number(id), update_at: 1000 + Number(id) },
});

let store: AppStore;
let updates: number;
let views: jest.SpyInstance;

beforeEach(() => {
  jest.useFakeTimers();
  views = jest.spyOn(Client4, 'viewMyChannel').mockResolvedValue({ status: 'OK' });
  store = legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState(JSON.parse(JSON.stringify(state))),
    applyMiddleware(thunk),
  );
  updates = 0;
  store.subscribe(() => updates++);
});

afterEach(() => {
  renewSession();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

async function receive(event: string, record: PostRecord) {
  const data = { post: JSON.stringify(record), channel_type: 'O' };
  const handled = store.dispatch(handleEvent(toServerEvent({ event, data })));
  await jest.advanceTimersByTimeAsync(0);
  await handled;
}

const shown = (channelId: string) => {
  const { posts, postsInChannel } = store.getState().entities.posts;
  return postsInChannel[channelId]?.[0]?.order.map((id) => posts[id]?.state ?? posts[id]?.message);
};
const unread = () => {
  const { channels, myMembers } = store.getState().entities.channels;
  return ['open', 'other'].map((id) => (channels[id]?.total_msg_count ?? 0) - (myMembers[id]?.msg_count ?? 0));
};

test('the first post shows at once, and those that follow quickly come together', async () => {
  await receive('posted', post('1', 'open'));
  expect(shown('open')).toEqual(['1']);
  const before = updates;
  for (const id of ['2', '3', '4']) await receive('posted', post(id, 'open'));
  for (const id of ['5', '6']) await receive('posted', post(id, 'other'));
  expect([updates, shown('open')]).toEqual([before, ['1']]);

  await jest.advanceTimersByTimeAsync(250);
  expect([updates, shown('open'), shown('other')]).toEqual([before + 1, ['4', '3', '2', '1'], ['6', '5']]);
  expect([unread(), store.getState().entities.channels.channels.open?.total_msg_count]).toEqual([[0, 2], 9]);
  expect(views.mock.calls).toEqual([['open'], ['open']]);
});

test('what changes a post, and a post of the user, come after the posts before them', async () => {
  await receive('posted', post('1', 'open'));
  await receive('posted', post('2', 'open'));
  await receive('post_edited', { ...post('2', 'open'), message: 'two', edit_at: 2000, update_at: 2000 });
  expect(shown('open')).toEqual(['two', '1']);
  await receive('posted', post('3', 'open'));
  await receive('post_deleted', post('3', 'open'));
  expect(shown('open')).toEqual(['DELETED', 'two', '1']);
  await receive('posted', post('4', 'other'));
  await receive('posted', post('5', 'other', 'me'));
  expect([shown('other'), unread()]).toEqual([
    ['5', '4'],
    [0, 0],
  ]);
});

test.each([
  ['ends the same draft here', ' Hello', ''],
  ['leaves another one alone', 'Hello again', 'Hello again'],
])('a message sent from another window %s', async (_name, draft, left) => {
  store.dispatch({ type: 'POST_DRAFT_CHANGED', channelId: 'open', draft });
  await receive('posted', { ...post('1', 'open', 'me'), message: 'Hello' });
  expect(store.getState().views.channel.drafts.open?.draft).toBe(left);
});

test('a bulletin that another window has published is not written here any more', async () => {
  const words = { rootId: NEW_BULLETIN, draft: 'And why?' };
  store.dispatch({ type: 'COMMENT_DRAFT_CHANGED', ...words, bulletin: { title: 'Who?' } });
  const left = () => store.getState().views.thread.drafts[NEW_BULLETIN]?.bulletin?.title;
  await receive('posted', { ...post('1', 'open', 'me'), title: 'Who else?', message: 'And why?' });
  expect(left()).toBe('Who?');
  await receive('posted', { ...post('2', 'open', 'me'), title: 'Who?', message: 'And why?' });
  expect(left()).toBe('');
  // One without a title yet is none that could be published.
  store.dispatch({ type: 'COMMENT_DRAFT_CHANGED', ...words });
  await receive('posted', { ...post('3', 'open', 'me'), message: 'And why?' });
  expect(store.getState().views.thread.drafts[NEW_BULLETIN]?.draft).toBe('And why?');
});

test('the next person to sign in gets nothing of what was waiting', async () => {
  await receive('posted', post('1', 'open'));
  await receive('posted', post('2', 'open'));
  renewSession();
  await jest.advanceTimersByTimeAsync(1000);
  expect(shown('open')).toEqual(['1']);
});

test('a reply that is edited before its author is known counts once', async () => {
  await receive('posted', post('1', 'open'));
  const reply = { ...post('2', 'open', 'new'), root_id: '1' };
  let answer = (_users: UserRecord[]) => {};
  jest.spyOn(Client4, 'getStatusesByIds').mockResolvedValue([]);
  jest
    .spyOn(Client4, 'getProfilesByIds')
    .mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)))
    .mockResolvedValue([]);
  const data = { post: JSON.stringify(reply), channel_type: 'O' };
  const arriving = store.dispatch(handleEvent(toServerEvent({ event: 'posted', data })));
  await receive('post_edited', { ...reply, message: 'two', edit_at: 2000, update_at: 2000 });
  answer([]);
  await arriving;
  await jest.advanceTimersByTimeAsync(250);
  expect([shown('open'), store.getState().entities.posts.posts['1']?.reply_count]).toEqual([['two', '1'], 1]);
});

test('a mention counts also when its channel changes while the message is on its way', async () => {
  await receive('posted', post('1', 'open'));
  const data = { post: JSON.stringify(post('2', 'other')), channel_type: 'O', mentions: '["me"]' };
  await store.dispatch(handleEvent(toServerEvent({ event: 'posted', data })));
  const channel = JSON.stringify({ id: 'other', type: 'O', header: 'new', total_msg_count: 6, last_post_at: 1002 });
  await store.dispatch(handleEvent(toServerEvent({ event: 'channel_updated', data: { channel } })));
  await jest.advanceTimersByTimeAsync(250);
  const { channels, myMembers } = store.getState().entities.channels;
  expect([channels.other?.header, myMembers.other?.mention_count, unread()]).toEqual(['new', 1, [0, 1]]);
});

test('what the user reads and marks as unread on another device is so here, in the open channel too', async () => {
  const hear = (event: string, data: object, channel_id: string) =>
    store.dispatch(handleEvent(toServerEvent({ event, data, broadcast: { user_id: 'me', channel_id } })));
  for (const id of ['open', 'other']) {
    for (const msg_count of [4, 2]) await hear('post_unread', { msg_count, mention_count: 0, last_viewed_at: 900 }, id);
  }
  await receive('posted', post('1', 'other'));
  expect(unread()).toEqual([3, 4]);

  for (const channel_id of ['open', 'other']) await hear('channel_viewed', { channel_id }, '');
  expect(unread()).toEqual([0, 0]);
  // From here on the next messages are new.
  expect(store.getState().entities.channels.myMembers.other?.last_viewed_at).toBeGreaterThanOrEqual(1001);
});

test('a late report of this page reads nothing that has come since, below what the user looks at', async () => {
  store.dispatch(setReadingBack('open', true));
  await receive('posted', post('1', 'open'));
  const viewed = { event: 'channel_viewed', data: { channel_id: 'open' }, broadcast: { user_id: 'me' } };
  await store.dispatch(handleEvent(toServerEvent(viewed)));
  expect(unread()).toEqual([1, 0]);
});

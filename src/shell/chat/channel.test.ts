/** @jest-environment ./server/app-environment.js */

import { batchActions } from '@/client/actions/batch';
import { Client4 } from '@/client/client4';
import type { PostRecord } from '@/client/records';
import { EventEmitter } from '@/common/events';
import type { AppStore } from '@/common/store-holder';
import { newMessageActions } from '@/entities/channels/counts';
import * as postActions from '@/entities/posts/actions';
import { getPosts } from '@/entities/posts/loading';
import * as navigation from '@/platform/navigation';
import * as channelViews from '@/shell/chat/channel';
import {
  increasePostVisibility,
  increasePostVisibilityPerPage,
  loadPostsIfNecessaryWithRetry,
  loadThreadIfNecessary,
  refreshChannelWithRetry,
} from '@/shell/chat/channel-posts';
import { makeChannel } from '@/testing/fixtures';
import { signedInStore } from '../../../server/app-store';
import { sid } from '../../../server/ids';
import { type StartedServer, startServer } from '../../../server/test-client';

jest.setTimeout(30_000);

const FEED = 'thisisazarndefaultbulletin';
const commons = sid('team', 'commons');
const channelId = (name: string) => sid('chan', `commons ${name}`);
const general = channelId('general');
const random = channelId('random');
const samples = channelId('samples');
const board = channelId('bulletin');

let server: StartedServer;
let store: AppStore;

beforeAll(async () => {
  server = await startServer();
});
afterAll(() => server.stop());

beforeEach(async () => {
  await server.reset();
  store = await signedInStore(server.url);
});

const postsState = () => store.getState().entities.posts;
const currentChannel = () => store.getState().entities.channels.currentChannelId;
const order = (id: string) => (postsState().postsInChannel[id] ?? []).flatMap((block) => block.order);
const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
/** Gives up after some seconds, and what is expected then fails. */
const until = async (isTrue: () => boolean | Promise<boolean>) => {
  for (let turn = 0; turn < 500 && !(await isTrue()); turn++) await wait(5);
};
const loadTeam = async () => {
  const result = await store.dispatch(channelViews.loadChannelsForTeam(commons));
  await until(() => Object.keys(postsState().posts).length > 0);
  return result;
};
const unread = (id: string) => {
  const { channels, myMembers } = store.getState().entities.channels;
  return (channels[id]?.total_msg_count ?? 0) - (myMembers[id]?.msg_count ?? 0);
};

test('a team opens with its board; a channel is read here and on the server once it is shown', async () => {
  expect((await loadTeam()).data).toMatchObject({ sync: true, teamId: commons });
  expect(unread(general)).toBe(5);
  // The unread channels were loaded ahead.
  await until(() => order(general).length > 0);

  store.dispatch(channelViews.selectInitialChannel(commons));
  expect(currentChannel()).toBe(board);
  await store.dispatch(channelViews.handleSelectChannel(general));
  expect([currentChannel(), unread(general)]).toEqual([general, 5]);
  store.dispatch(channelViews.viewChannel(general));
  expect([currentChannel(), unread(general)]).toEqual([general, 0]);
  const readOnServer = async () => (await Client4.getMyChannelMember(general)).msg_count;
  await until(async () => (await readOnServer()) > 135);
  expect(await readOnServer()).toBe(140);

  // Marked as unread by hand, it stays so when the user goes on.
  const [newest = ''] = order(general);
  await store.dispatch(postActions.setUnreadPost(store.getState().entities.users.currentUserId, newest));
  store.dispatch(channelViews.viewChannel(general));
  store.dispatch(channelViews.viewChannel(random));
  await until(() => postsState().postsInChannel[random] !== undefined);
  expect([currentChannel(), unread(general)]).toEqual([random, 1]);
  expect(await readOnServer()).toBe(139);
});

test('the first channels wait for no quiet moment, and what is read while they are counted again stays read', async () => {
  await server.delay({ method: 'GET', path: '/users/me/teams/*/channels/members', ms: 200, times: 2 });
  const loading = store.dispatch(channelViews.loadChannelsForTeam(commons));
  await wait(50);
  await server.as('ben', 'POST', '/posts', { channel_id: random, message: 'New' });
  store.dispatch(batchActions(newMessageActions(store.getState(), commons, random)));
  await loading;
  expect([unread(general), unread(random)]).toEqual([5, 0]);
  store.dispatch(channelViews.markChannelViewedAndRead(general));
  await until(() => unread(random) > 0);
  expect([unread(general), unread(random)]).toEqual([0, 1]);
});

test('what was seen is held against the times of messages, whatever the clock of this device says', async () => {
  await loadTeam();
  await store.dispatch(loadPostsIfNecessaryWithRetry(random));
  const newest = Math.max(...order(random).map((id) => postsState().posts[id]?.create_at ?? 0));
  const now = Date.now();
  for (const difference of [-7_200_000, 7_200_000]) {
    const clock = jest.spyOn(Date, 'now').mockReturnValue(newest + difference);
    store.dispatch(channelViews.markChannelViewedAndRead(random, false));
    clock.mockRestore();
    const seenAt = store.getState().entities.channels.myMembers[random]?.last_viewed_at ?? 0;
    expect([difference, seenAt >= newest, seenAt <= now]).toEqual([difference, true, true]);
  }
});

test('paging goes on to the first post, and a failed page is asked for again', async () => {
  await loadTeam();
  await store.dispatch(channelViews.handleSelectChannel(general));
  await store.dispatch(loadPostsIfNecessaryWithRetry(general));
  const oldest = () => order(general).at(-1) ?? '';
  const next = () => store.dispatch(increasePostVisibility(general, oldest()));

  await server.fail({ method: 'GET', path: '/channels/*/posts', times: 4 });
  expect(await next()).toBe(false);
  expect(store.getState().views.channel.lists[general]).toMatchObject({ failed: true, hasMore: true });
  expect(order(general)).toHaveLength(60);

  // Two scrolls at once ask once.
  expect(await Promise.all([next(), next()])).toEqual([true, true]);
  expect(order(general)).toHaveLength(120);
  expect(await next()).toBe(false);
  expect(store.getState().views.channel.lists[general]).toMatchObject({ failed: false, hasMore: false });
  const times = order(general).map((id) => postsState().posts[id]?.create_at ?? 0);
  expect([new Set(order(general)).size, times]).toEqual([140, [...times].sort((a, b) => b - a)]);
});

test('the home feed pages without a gap, and keeps its order when answers overtake each other', async () => {
  await store.dispatch(loadPostsIfNecessaryWithRetry(FEED));
  const next = () => store.dispatch(increasePostVisibilityPerPage(FEED));
  expect([await next(), await next(), order(FEED).length]).toEqual([true, false, 130]);

  await server.delay({ method: 'GET', path: '/channels/*/posts', ms: 300 });
  const late = store.dispatch(refreshChannelWithRetry(FEED));
  await wait(50);
  const written = await server.as<PostRecord>('ben', 'POST', '/posts', {
    channel_id: channelId('careers'),
    title: 'New',
    message: 'Fresh',
  });
  await store.dispatch(refreshChannelWithRetry(FEED));
  expect(order(FEED)[0]).toBe(written.id);
  await late;
  expect(order(FEED)[0]).toBe(written.id);
});

const thread = sid('post', 'thread');

test('after a break the open channel and its threads catch up, deletions included', async () => {
  await store.dispatch(loadPostsIfNecessaryWithRetry(general));
  await store.dispatch(loadThreadIfNecessary(thread));
  const requests = jest.spyOn(Client4, 'getPostThread');
  await store.dispatch(loadThreadIfNecessary(thread));
  expect(requests).not.toHaveBeenCalled();

  const [first = '', second = ''] = order(general);
  await server.as('hugo', 'DELETE', `/posts/${first}`);
  await server.as('hugo', 'PUT', `/posts/${second}/patch`, { id: second, message: 'Changed' });
  const written = await server.as<PostRecord>('ben', 'POST', '/posts', { channel_id: general, message: 'While away' });
  await wait(5);
  store.dispatch({ type: 'WEBSOCKET_SUCCESS', timestamp: Date.now() });

  await store.dispatch(loadPostsIfNecessaryWithRetry(general));
  expect(order(general)[0]).toBe(written.id);
  expect([postsState().posts[first]?.state, postsState().posts[second]?.message]).toEqual(['DELETED', 'Changed']);
  await store.dispatch(loadThreadIfNecessary(thread));
  expect(requests).toHaveBeenCalledTimes(1);
});

test('what is written while a channel opens for the first time is there when it has opened', async () => {
  await server.delay({ method: 'GET', path: '/channels/*/posts', ms: 200 });
  const opening = store.dispatch(loadPostsIfNecessaryWithRetry(samples));
  await wait(100);
  const post = await server.as<PostRecord>('ben', 'POST', '/posts', { channel_id: samples, message: 'From ben' });
  store.dispatch(postActions.receivedNewPost(post));
  await store.dispatch(postActions.createPost({ channel_id: samples, message: 'Sent' }));
  await server.fail({ method: 'POST', path: '/posts' });
  await store.dispatch(postActions.createPost({ channel_id: samples, message: 'Not sent' }));
  await opening;
  const newest = order(samples).map((id) => postsState().posts[id]?.message);
  expect(newest.slice(0, 3)).toEqual(['Not sent', 'Sent', 'From ben']);
  expect(newest.length).toBeGreaterThan(20);
});

test('a message whose answer was lost is sent again and stands there once', async () => {
  await store.dispatch(getPosts(general));
  await server.fail({ method: 'POST', path: '/posts', late: true });
  await store.dispatch(postActions.createPost({ channel_id: general, message: 'Once' }));
  const failed = postsState().posts[order(general)[0] ?? ''];
  expect(failed).toMatchObject({ message: 'Once', failed: true });

  await store.dispatch(postActions.createPost({ ...failed, channel_id: general }));
  await store.dispatch(getPosts(general));
  expect(order(general).filter((id) => postsState().posts[id]?.message === 'Once')).toHaveLength(1);
  expect(Object.values(postsState().posts).filter(({ message }) => message === 'Once')).toHaveLength(1);
});

test('without the server the user goes on with the channels of an earlier load', async () => {
  const fault = { method: 'GET', path: '/users/me/teams/*/channels', times: 4 } as const;
  await server.fail(fault);
  expect((await store.dispatch(channelViews.loadChannelsForTeam(commons))).error?.message).toBeTruthy();
  await server.fail({ ...fault, times: 3 });
  expect((await loadTeam()).error).toBeUndefined();
  await server.fail(fault);
  expect(await store.dispatch(channelViews.loadChannelsForTeam(commons))).toEqual({ error: null });
});

test('a conversation whose channel is gone goes on to another one; without a conversation the board is current', async () => {
  await loadTeam();
  for (const name of ['Board', 'Channel']) navigation.registerComponent(name, () => null);
  const open = (...names: string[]) => navigation.setRoot({ stack: names.map((name) => ({ name, id: name })) });
  await open('Board', 'Channel');
  for (const id of [random, board, samples]) await store.dispatch(channelViews.handleSelectChannel(id));
  await store.dispatch(channelViews.selectPenultimateChannel(commons));
  expect(currentChannel()).toBe(random);
  const archived = makeChannel(samples, { ...store.getState().entities.channels.channels[samples], delete_at: 5 });
  store.dispatch({ type: 'RECEIVED_CHANNEL', data: archived });
  await store.dispatch(channelViews.selectPenultimateChannel(commons));
  expect(currentChannel()).toBe(general);

  await open('Board');
  await store.dispatch(channelViews.selectDefaultChannel(commons));
  expect(currentChannel()).toBe(board);
});

test('a text goes to the text box on screen', async () => {
  const heard: string[] = [];
  const off = (['insert_to_draft', 'insert_to_comment'] as const).map((name) =>
    EventEmitter.on(name, (text) => heard.push(name, text)),
  );
  store.dispatch(channelViews.insertToDraft('@ben '));
  await store.dispatch(postActions.selectPost('root'));
  store.dispatch(channelViews.insertToDraft('@sue '));
  for (const stop of off) stop();
  expect(heard).toEqual(['insert_to_draft', '@ben ', 'insert_to_comment', '@sue ']);
});

test('a post brings its author, and a failing profile request keeps no post away', async () => {
  await server.fail({ method: 'POST', path: '/users/ids' });
  const { data } = await store.dispatch(getPosts(general, 0, 30));
  expect(data?.order).toHaveLength(30);
  expect(order(general)).toHaveLength(30);
  expect(Object.keys(store.getState().entities.users.statuses).length).toBeGreaterThan(1);
  await store.dispatch(getPosts(general, 1, 30));
  expect(Object.keys(store.getState().entities.users.profiles).length).toBeGreaterThan(1);
  expect(order(general)).toHaveLength(60);
});

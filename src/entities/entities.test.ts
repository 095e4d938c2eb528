/** @jest-environment ./server/app-environment.js */

import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import type { PreferenceRecord } from '@/client/records';
import type { AppStore } from '@/common/store-holder';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import * as channelActions from '@/entities/channels/actions';
import { markChannelAsRead } from '@/entities/channels/contract-actions';
import { getOrderedChannelIds } from '@/entities/channels/contract-sidebar';
import { getUnreadMessageCount } from '@/entities/channels/helpers';
import * as emojiActions from '@/entities/emoji/actions';
import { getPing } from '@/entities/general/actions';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences } from '@/entities/preferences/selectors';
import * as searchActions from '@/entities/search/actions';
import * as contract from '@/entities/search/contract-actions';
import { selectTeam } from '@/entities/teams/actions';
import { getTeamByName } from '@/entities/teams/selectors';
import * as userActions from '@/entities/users/actions';
import { startNetwork } from '@/shell/live/network';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import { sid } from '../../server/ids';
import { PASSWORD } from '../../server/seed/texts';
import { type StartedServer, startServer } from '../../server/test-client';

jest.setTimeout(30_000);

let server: StartedServer;
let store: AppStore;

beforeAll(async () => {
  server = await startServer();
  startNetwork();
});
afterAll(() => server.stop());
beforeEach(async () => {
  await server.reset();
  Client4.setToken('');
  Client4.setUrl(server.url);
  store = legacy_createStore(createReducer(serviceReducers, appReducers), completeState({}), applyMiddleware(thunk));
});
afterEach(() => jest.restoreAllMocks());

const commons = sid('team', 'commons');
const channelId = (name: string) => sid('chan', `commons ${name}`);
const channels = () => store.getState().entities.channels;

async function signIn(username = 'anna') {
  expect(await store.dispatch(userActions.login(username, PASSWORD))).toEqual({ data: true });
  await store.dispatch(selectTeam({ id: commons }));
  await store.dispatch(channelActions.fetchMyChannelsAndMembers(commons));
}

test('a sign-in loads the user, the teams and the settings, and then the sorted channels with what is new', async () => {
  await signIn();
  const state = store.getState();
  expect(getCurrentUser(state)?.username).toBe('anna');
  expect(getTeamByName(state, 'commons')?.id).toBe(commons);
  expect(state.entities.general.config.SiteName).toBe('Brevlo');
  expect(state.requests.users.login.status).toBe('success');

  const names: Record<string, string> = { [sid('chan', 'dm anna ben')]: 'ben' };
  const sections = getOrderedChannelIds(state, null, 'by_type', 'alpha', true, true).map(({ type, items }) => {
    const rows = items.map((id) => {
      const channel = channels().channels[id];
      const unread = channel && getUnreadMessageCount(channel, channels().myMembers[id]);
      return `${names[id] ?? channel?.name} ${unread}`;
    });
    return [type, rows];
  });
  expect(Object.fromEntries(sections)).toMatchObject({
    unreads: ['general 5', 'ben 1'],
    zarn: ['bulletin 0', 'careers 0', 'reviews 0', 'pay 0', 'remote 0'],
    // The muted channel comes last.
    public: ['old-lobby 0', 'random 0', 'samples 0', 'cafeteria 0'],
    private: ['hiring-desk 0'],
  });
});

test.each([
  ['a wrong password', () => userActions.login('anna', 'wrong'), 'api.user.check_user_password.invalid.app_error'],
  ['a missing code', () => userActions.login('iris', PASSWORD), 'mfa.validate_token.authenticate.app_error'],
])('%s signs nobody in', async (_, signInWrongly, id) => {
  const { error } = await store.dispatch(signInWrongly());
  expect(error?.server_error_id).toBe(id);
  expect(getCurrentUserId(store.getState())).toBe('');
  expect(store.getState().requests.users.login).toMatchObject({ status: 'failure', error: { server_error_id: id } });
});

test('a sign-in whose lists cannot be loaded has failed', async () => {
  await server.fail({ method: 'GET', path: '/users/me/teams/unread' });
  const { error } = await store.dispatch(userActions.login('anna', PASSWORD));
  expect(error?.status_code).toBe(500);
  expect(store.getState().requests.users.login.status).toBe('failure');
});

test('a mailed code opens an account and signs it in', async () => {
  const email = 'newcomer@post.example';
  await store.dispatch(userActions.sendVerificationEmail(email));
  const [mail] = await server.mail(email);
  expect(await store.dispatch(userActions.verifyUserEmail(mail?.code ?? '', email))).toEqual({ data: true });
  expect(getCurrentUser(store.getState())?.email).toBe(email);
});

test('a user is blocked at once, and a refused change is undone', async () => {
  await signIn();
  const ben = sid('user', 'ben');
  const mila = sid('user', 'mila');
  const isBlocked = (id: string) => isUserBlocked(id, getMyPreferences(store.getState()));

  const blocking = store.dispatch(userActions.blockUser(ben));
  expect(isBlocked(ben)).toBe(true);
  expect(await blocking).toEqual({ data: true });
  const saved = await server.as<PreferenceRecord[]>('anna', 'GET', '/users/me/preferences');
  expect(saved).toContainEqual({ user_id: sid('user', 'anna'), category: 'block', name: ben, value: 'true' });

  await server.fail({ method: 'POST', path: '/users/*/preferences/delete' });
  const unblocking = store.dispatch(userActions.unBlockUser(mila));
  expect(isBlocked(mila)).toBe(false);
  expect((await unblocking).error?.status_code).toBe(500);
  expect(isBlocked(mila)).toBe(true);

  // Without a connection, changing one's mind leaves what the server has.
  const carl = sid('user', 'carl');
  await server.fail({ method: 'PUT', path: '/users/*/preferences' });
  await server.fail({ method: 'POST', path: '/users/*/preferences/delete' });
  const [first] = await Promise.all([
    store.dispatch(userActions.blockUser(carl)),
    store.dispatch(userActions.unBlockUser(carl)),
  ]);
  expect(first.error).toBeDefined();
  expect(isBlocked(carl)).toBe(false);
});

test('a channel with a password is joined and left', async () => {
  await signIn();
  const mentors = channelId('mentors');
  const join = (password: string) =>
    store.dispatch(channelActions.joinChannel(getCurrentUserId(store.getState()), commons, mentors, null, password));

  expect((await join('candle')).error?.server_error_id).toBe('local.channel_password');
  expect(channels().myMembers[mentors]).toBeUndefined();
  expect((await join('lantern')).data).toMatchObject({ channel: { name: 'mentors' }, password: 'lantern' });
  expect(channels().myMembers[mentors]).toBeDefined();
  expect(JSON.stringify(store.getState())).not.toContain('lantern');

  await server.fail({ method: 'DELETE', path: '/channels/*/members/*' });
  expect((await store.dispatch(channelActions.leaveChannel(mentors))).error?.status_code).toBe(500);
  expect(channels().myMembers[mentors]).toBeDefined();
  expect(await store.dispatch(channelActions.leaveChannel(mentors))).toEqual({ data: true });
  expect(channels().myMembers[mentors]).toBeUndefined();
});

test('a channel that is joined while the channels are loaded stays in the list', async () => {
  await signIn();
  const club = channelId('photo-club');
  await store.dispatch(channelActions.getChannel(club));
  await server.delay({ method: 'GET', path: '/users/me/teams/*/channels/joinable', ms: 300 });
  const asked = jest.spyOn(Client4, 'getMyChannelMembers');
  const loading = store.dispatch(channelActions.fetchMyChannelsAndMembers(commons));
  await asked.mock.results[0]?.value;
  await store.dispatch(channelActions.joinChannel(sid('user', 'anna'), commons, club, null));
  await loading;
  expect(channels().myMembers[club]).toBeDefined();
  expect(channels().channelsInTeam[commons]).toContain(club);
});

test('opening a conversation that there is keeps what was read of it', async () => {
  await signIn();
  const conversation = sid('chan', 'dm anna ben');
  const known = channels().myMembers[conversation];
  for (const state of ['loaded', 'not loaded']) {
    if (state === 'not loaded') {
      store.dispatch({ type: 'RECEIVED_MY_CHANNEL_MEMBERS', data: [], remove: [conversation] });
    }
    await store.dispatch(channelActions.createDirectChannel(sid('user', 'anna'), sid('user', 'ben')));
    expect(channels().myMembers[conversation]).toMatchObject({ msg_count: known?.msg_count });
  }
});

test('reading a channel settles its counts, and one marked as unread stays so when the user moves on', async () => {
  await signIn();
  const [general, random] = [channelId('general'), channelId('random')];
  const unread = (id: string) => {
    const channel = channels().channels[id];
    return channel && getUnreadMessageCount(channel, channels().myMembers[id]);
  };
  const counts = { msgCount: 135, mentionCount: 1, deltaMsgs: 0, lastViewedAt: 0 };
  store.dispatch({ type: 'POST_UNREAD_SUCCESS', data: { teamId: commons, channelId: general, ...counts } });
  await store.dispatch(markChannelAsRead(random, general));
  expect([unread(general), channels().myMembers[general]?.mention_count]).toEqual([5, 1]);

  await store.dispatch(markChannelAsRead(general, random));
  expect([unread(general), channels().myMembers[general]?.mention_count]).toEqual([0, 0]);
  expect(channels().manuallyUnread).toEqual({});
});

test('a search is read page by page, and a late answer does not replace that of a newer one', async () => {
  await signIn();
  const search = () => store.getState().entities.search;
  const find = (terms: string) => store.dispatch(contract.searchPosts(commons, terms, false, false));

  await find('interview');
  expect(search().results).toHaveLength(20);
  await store.dispatch(searchActions.getMorePostsForSearch());
  expect(new Set(search().results).size).toBeGreaterThanOrEqual(25);
  expect(search().current[commons]).toMatchObject({ isEnd: true, params: { page: 1 } });
  expect(await store.dispatch(searchActions.getMorePostsForSearch())).toEqual({ data: true });

  await server.delay({ method: 'POST', path: '/teams/*/posts/search', ms: 300 });
  const late = find('interview');
  await find('nowhere-to-be-found');
  await late;
  expect(search()).toMatchObject({ results: [], isSearchingTerm: false });
});

test('the statuses of many users are asked for once', async () => {
  await signIn();
  const asked = jest.spyOn(Client4, 'getStatusesByIds');
  const [ben, nils] = [sid('user', 'ben'), sid('user', 'nils')];
  for (const id of [ben, nils, ben]) store.dispatch(userActions.getStatusesByIdsBatchedDebounced(id));
  while (!asked.mock.calls.length) await new Promise((resolve) => setTimeout(resolve, 5));
  await asked.mock.results[0]?.value;
  expect(asked.mock.calls).toEqual([[[ben, nils]]]);
  expect(store.getState().entities.users.statuses).toMatchObject({ [ben]: 'online', [nils]: 'ooo' });
});

test('a patch sends what has changed, so that a change made elsewhere stays', async () => {
  await signIn();
  const me = getCurrentUser(store.getState());
  await server.as('anna', 'PUT', '/users/me/patch', { position: 'Harbour master' });
  const { data } = await store.dispatch(
    userActions.updateMe({ ...me, nickname: 'Annie', notify_props: { push: 'none' } }),
  );
  expect(data).toMatchObject({
    nickname: 'Annie',
    position: 'Harbour master',
    notify_props: { ...me?.notify_props, push: 'none' },
  });
});

test('of two quick changes to the notification settings neither undoes the other', async () => {
  await signIn();
  const before = getCurrentUser(store.getState())?.notify_props;
  const [, { data }] = await Promise.all([
    store.dispatch(userActions.updateMe({ notify_props: { push: 'none' } })),
    store.dispatch(userActions.updateMe({ notify_props: { comments: 'root' } })),
  ]);
  expect(data?.notify_props).toEqual({ ...before, push: 'none', comments: 'root' });
});

test('an emoji that the server does not know is remembered, and a page that fails takes none away', async () => {
  await signIn();
  const emojis = () => store.getState().entities.emojis;
  await store.dispatch(emojiActions.getCustomEmojisInText(':ship_it: and :smile:'));
  expect(Object.values(emojis().customEmoji).map(({ name }) => name)).toEqual(['ship_it']);
  expect(emojis().nonExistentEmoji).toEqual(new Set(['smile']));
  expect(store.getState().errors).toEqual([]);

  await server.fail({ method: 'GET', path: '/emoji' });
  expect((await store.dispatch(emojiActions.getAllCustomEmojis(2))).error).toBeDefined();
  expect(Object.values(emojis().customEmoji)).toHaveLength(1);
  await store.dispatch(emojiActions.getAllCustomEmojis(2));
  expect(Object.values(emojis().customEmoji)).toHaveLength(3);
});

test.each([
  ['a server that answers', {}, undefined],
  ['one that wants a sign-in first', { status: 401, message: 'Sign in.' }, 'Sign in.'],
  ['one that is out of order', { status: 503, message: 'Later.' }, expect.stringContaining('Cannot connect')],
])('asked whether it is there, %s is told from others', async (_, fault, message) => {
  if ('status' in fault) await server.fail({ method: 'GET', path: '/system/ping', ...fault });
  const { error } = await store.dispatch(getPing());
  expect(error?.message).toEqual(message);
});

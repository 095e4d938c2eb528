import { Client4 } from '@/client/client4';
import type { ChannelMembership, ChannelRecord, PostRecord, PreferenceRecord, UserRecord } from '@/client/records';
import { buildPreference } from '@/entities/preferences/helpers';
import { isDirectChannelAutoClosed } from '@/shell/chat/contract-selectors';
import {
  getAddedDmUsersIfNecessary,
  getChannelSinceValue,
  loadSidebarDirectMessagesProfiles,
  makeGroupMessageVisibleIfNecessary,
  markChannelAsUnread,
} from '@/shell/chat/sidebar';
import { completeState } from '@/store/root-reducer';

const NOW = 1_800_000_000_000;
const DAY = 24 * 60 * 60 * 1000;
const user = (id: string): UserRecord => JSON.parse(`{"id":"${id}"}`);
const channel = (id: string, type: string, name: string): ChannelRecord =>
  JSON.parse(JSON.stringify({ id, type, name, total_msg_count: 5, last_post_at: NOW, delete_at: 0 }));
const member = (channel_id: string, msg_count: number, mention_count = 0): ChannelMembership =>
  JSON.parse(JSON.stringify({ channel_id, msg_count, mention_count }));
const preferences = (...list: [category: string, name: string, value?: string][]) =>
  Object.fromEntries(
    list.map(([category, name, value]): [string, PreferenceRecord] => [
      `${category}--${name}`,
      buildPreference(category, 'me', name, value),
    ]),
  );

beforeEach(() => jest.spyOn(Date, 'now').mockReturnValue(NOW));
afterEach(() => jest.restoreAllMocks());

test.each<[string, ChannelRecord, ChannelMembership, string[], string[]]>([
  ['a hidden direct channel with a mention', channel('d', 'D', 'ben__me'), member('d', 4, 1), ['ben', 'd'], ['ben']],
  ['a hidden direct channel with messages only', channel('d', 'D', 'ben__me'), member('d', 4), [], []],
  ['a hidden group channel with messages', channel('g', 'G', 'xyz'), member('g', 4), ['g', 'g'], ['g']],
  ['a hidden group channel that was read', channel('g', 'G', 'xyz'), member('g', 5), [], ['g']],
  ['a shown direct channel', channel('s', 'D', 'me__sue'), member('s', 5), [], ['sue']],
  ['a shown channel whose members are known', channel('k', 'D', 'kim__me'), member('k', 5), [], []],
  ['a shown channel with somebody who is gone', channel('l', 'D', 'lou__me'), member('l', 5), [], []],
  ['no conversation', channel('o', 'O', 'open'), member('o', 0, 3), [], []],
])('%s', async (_name, one, membership, shownAgain, loaded) => {
  const save = jest.spyOn(Client4, 'savePreferences').mockRejectedValue(new Error('No.'));
  const load = jest.spyOn(Client4, 'getProfilesInChannel').mockResolvedValue([user('me'), user('ben')]);
  const loadByIds = jest.spyOn(Client4, 'getProfilesByIds').mockImplementation(async (ids) => ids.map(user));
  const ask = jest.spyOn(Client4, 'getStatusesByIds').mockResolvedValue([{ user_id: 'ben', status: 'away' }]);
  const state = completeState({
    entities: {
      users: {
        currentUserId: 'me',
        profiles: { lou: user('lou') },
        profilesInChannel: { k: new Set(['me', 'kim']), l: new Set(['me']) },
      },
      preferences: {
        myPreferences: preferences(...['sue', 'kim', 'lou'].map((id): [string, string] => ['direct_channel_show', id])),
      },
    },
  });

  const actions = await loadSidebarDirectMessagesProfiles(state, [one], [membership]);
  const saved = save.mock.calls.flatMap(([, list]) => list);
  expect(saved.map(({ name }) => name)).toEqual(shownAgain);
  expect([...load.mock.calls.map(([id]) => id), ...loadByIds.mock.calls.flatMap(([ids]) => ids)]).toEqual(loaded);
  const known = one.id === 'k' ? ['kim'] : [];
  const found = one.type === 'D' ? loaded : ['ben'];
  const asked = loaded.length ? found : known;
  expect(ask.mock.calls).toEqual(asked.length ? [[asked]] : []);
  expect(actions.map((action) => [action.type, 'data' in action && action.data])).toEqual([
    ...(saved.length ? [['RECEIVED_PREFERENCES', saved]] : []),
    ...(loaded.length
      ? [['RECEIVED_BATCHED_PROFILES_IN_CHANNEL', [{ data: { channelId: one.id, users: found.map(user) } }]]]
      : []),
    ...(asked.length ? [['RECEIVED_STATUSES', [{ user_id: 'ben', status: 'away' }]]] : []),
  ]);
});

test('the people of all direct channels are asked for at once, and one by one where that fails', async () => {
  const load = jest.spyOn(Client4, 'getProfilesByIds').mockResolvedValue([user('ben')]);
  jest.spyOn(Client4, 'getStatusesByIds').mockResolvedValue([]);
  const state = completeState({ entities: { users: { currentUserId: 'me' } } });
  const channels = ['ben', 'gil'].map((id) => channel(id, 'D', `${id}__me`));
  const members = channels.map(({ id }) => member(id, 4, 1));
  jest.spyOn(Client4, 'savePreferences').mockRejectedValue(new Error('No.'));
  const [, profiles] = await loadSidebarDirectMessagesProfiles(state, channels, members);
  expect(load.mock.calls).toEqual([[['ben', 'gil']]]);
  expect(profiles).toMatchObject({
    data: [{ data: { channelId: 'ben', users: [user('ben')] } }, { data: { channelId: 'gil', users: [] } }],
  });

  load.mockRejectedValueOnce(new Error('No.'));
  jest
    .spyOn(Client4, 'getProfilesInChannel')
    .mockRejectedValueOnce(new Error('No.'))
    .mockResolvedValue([user('gil')]);
  const [, others] = await loadSidebarDirectMessagesProfiles(state, channels, members);
  expect(others).toMatchObject({ data: [{ data: { channelId: 'gil', users: [user('gil')] } }] });
});

test('what fails on the way leaves out only itself', async () => {
  jest.spyOn(Client4, 'getProfilesInChannel').mockRejectedValue(new Error('No.'));
  jest.spyOn(Client4, 'getProfilesByIds').mockRejectedValue(new Error('No.'));
  const state = completeState({ entities: { users: { currentUserId: 'me' } } });
  const shown = { type: 'RECEIVED_PREFERENCES', data: [buildPreference('group_channel_show', 'me', 'g')] };
  expect(await makeGroupMessageVisibleIfNecessary(state, 'g')).toEqual([shown]);
  expect(await getAddedDmUsersIfNecessary(state, [buildPreference('direct_channel_show', 'me', 'ben')])).toEqual([]);
});

test.each<[string, number, number, number]>([
  // This clock shows NOW, the server's newest post is from 40: the two say nothing of each other.
  ['a break since the last load', NOW - 15, NOW - 10, 25],
  ['no break since the last load', NOW - 5, NOW - 10, 40],
  ['no load yet', 0, NOW - 10, 40],
])('after %s, posts are asked for from the right time', (_name, last, lastConnectAt, expected) => {
  const post = (id: string, create_at: number, pending_post_id = ''): PostRecord =>
    JSON.parse(JSON.stringify({ id, create_at, pending_post_id }));
  const posts = { a: post('a', 30), b: post('b', 40), 'me:90': post('me:90', 90, 'me:90') };
  const state = completeState({
    entities: { posts: { posts } },
    views: { channel: { lastGetPosts: last ? { chat: last } : {} } },
    websocket: { connected: true, lastConnectAt, lastDisconnectAt: 0 },
  });
  // A message that was not sent yet has the time of this device.
  expect(getChannelSinceValue(state, 'chat', ['me:90', 'b', 'a'])).toBe(expected);
});

test.each<[string, Parameters<typeof preferences>, number, number, boolean]>([
  ['unused for a week', [], NOW - 8 * DAY, 0, true],
  ['used lately', [], NOW - DAY, 0, false],
  ['a favourite', [['favorite_channel', 'd']], 0, 0, false],
  ['viewed lately', [['channel_approximate_view_time', 'd', `${NOW - DAY}`]], 0, 0, false],
  ['archived since it was opened', [['channel_open_time', 'd', '5']], NOW, 6, true],
  ['kept open by a setting', [['sidebar_settings', 'close_unused_direct_messages', 'never']], 0, 0, false],
])('a conversation that is %s', (_name, list, activity, archivedAt, expected) => {
  const config = { CloseUnusedDirectMessages: 'true' };
  expect(isDirectChannelAutoClosed(config, preferences(...list), 'd', activity, archivedAt)).toBe(expected);
});

test('a mention in a new message counts, wherever the server lists it', () => {
  const state = completeState({ entities: { users: { currentUserId: 'me' } } });
  const types = (mentions?: string | string[]) =>
    markChannelAsUnread(state, 't', 'c', mentions).map(({ type }) => type);
  const counted = ['INCREMENT_TOTAL_MSG_COUNT', 'INCREMENT_UNREAD_MSG_COUNT'];
  expect(types()).toEqual(counted);
  expect(types(['ben', 'me'])).toEqual([...counted, 'INCREMENT_UNREAD_MENTION_COUNT']);
  expect(types('["ben","me"]')).toEqual([...counted, 'INCREMENT_UNREAD_MENTION_COUNT']);
});

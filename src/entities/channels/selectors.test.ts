import type { ChannelRecord } from '@/client/records';
import { getUnreadsInCurrentTeam } from '@/entities/channels/contract-selectors';
import * as sidebar from '@/entities/channels/contract-sidebar';
import * as selectors from '@/entities/channels/selectors';
import { getUnreads } from '@/entities/channels/unreads';
import { completeState } from '@/store/root-reducer';
import type { PartialState, StoreState } from '@/store/state';
import {
  makeChannel,
  makeMember,
  makePost,
  makePreferences,
  makeTeam,
  makeTeamMember,
  makeUser,
} from '@/testing/fixtures';

type Entities = NonNullable<PartialState['entities']>;

const muted = { notify_props: { mark_unread: 'mention' } };
const list: ChannelRecord[] = [
  makeChannel('general', { display_name: 'Zebra' }),
  makeChannel('news', { total_msg_count: 5, last_post_at: 50 }),
  makeChannel('quiet', { total_msg_count: 5, last_post_at: 90 }),
  makeChannel('lunch', { total_msg_count: 5, last_post_at: 10 }),
  makeChannel('plans', { type: 'P' }),
  makeChannel('bulletin', { type: 'B' }),
  makeChannel('open'),
  makeChannel('archive', { delete_at: 5 }),
  makeChannel('company', { team_id: 'company', type: 'B', name: 'bulletin' }),
  makeChannel('d-ben', { team_id: '', type: 'D', name: 'ben__me', total_msg_count: 2 }),
  makeChannel('d-gone', { team_id: '', type: 'D', name: 'gone__me', total_msg_count: 2 }),
];
const mine = ['general', 'news', 'plans', 'bulletin', 'd-ben', 'd-gone'].map((id) => makeMember(id));
const members = [
  ...mine,
  makeMember('quiet', { ...muted, mention_count: 1 }),
  makeMember('lunch', { mention_count: 2 }),
];
const byId = <T>(records: T[], idOf: (record: T) => string) =>
  Object.fromEntries(records.map((each) => [idOf(each), each]));

const inTeam = (team: string) => new Set(list.filter(({ team_id }) => team_id === team).map(({ id }) => id));
const base: Entities = {
  users: {
    currentUserId: 'me',
    profiles: { me: makeUser('me'), ben: makeUser('ben'), gone: makeUser('gone', { delete_at: 9 }) },
  },
  teams: {
    currentTeamId: 'team',
    currentCompanyTeamId: 'company',
    teams: { team: makeTeam('team'), company: makeTeam('company') },
    myMembers: {
      team: makeTeamMember('team', { mention_count: 8 }),
      company: makeTeamMember('company', { msg_count: 4, mention_count: 3 }),
    },
  },
  channels: {
    currentChannelId: 'news',
    channels: byId(list, ({ id }) => id),
    channelsInTeam: { team: inTeam('team'), company: inTeam('company'), '': inTeam('') },
    myMembers: byId(members, ({ channel_id }) => channel_id),
  },
  preferences: {
    myPreferences: makePreferences(
      ['favorite_channel', 'plans', 'true'],
      ['favorite_channel', 'quiet', 'true'],
      ['favorite_channel', 'archive', 'true'],
      ['direct_channel_show', 'ben', 'true'],
    ),
  },
};
const stateWith = (changes: Entities = {}): StoreState => completeState({ entities: { ...base, ...changes } });
const state = stateWith();
const idsOf = (channels: ChannelRecord[]) => channels.map(({ id }) => id);

test('my channels are those of the team by name, then my conversations', () => {
  expect(idsOf(selectors.getMyChannels(state))).toEqual([
    ...['bulletin', 'lunch', 'news', 'plans', 'quiet', 'general'],
    ...['d-ben', 'd-gone'],
  ]);
  expect(idsOf(selectors.getOtherChannels(state))).toEqual(['archive', 'open']);
  expect(idsOf(selectors.getOtherChannels(state, false))).toEqual(['open']);
});

test('the board of the company is found once it is loaded', () => {
  expect(selectors.getCompanyBulletinChannelId(state)).toBe('company');
  expect(selectors.getCompanyBulletinChannelId(stateWith({ channels: {} }))).toBeUndefined();
  expect(selectors.getCurrentBBChannelInTeam(state, 'nowhere')).toBe('');
});

test('"general" can be read-only for all but administrators', () => {
  const general = { config: { ExperimentalDefaultChannelIsReadOnly: 'true' } };
  const admin = { currentUserId: 'me', profiles: { me: makeUser('me', { roles: 'system_admin' }) } };
  const isReadOnly = (id: string, changes: Entities) => selectors.isChannelReadOnlyById(stateWith(changes), id);
  expect(isReadOnly('general', { general })).toBe(true);
  expect(isReadOnly('news', { general })).toBe(false);
  expect(isReadOnly('general', { general, users: admin })).toBe(false);
});

test.each<[string, string, string[], string]>([
  ['"general" on an older server', '4.0.0', [], 'general'],
  ['"general" for who may join it', '5.0.0', ['join_public_channels'], 'general'],
  ['the first own channel in which people write otherwise', '5.0.0', [], 'lunch'],
])('a team opens with %s', (_, serverVersion, permissions, expected) => {
  const own = ['archive', 'bulletin', 'lunch', 'news'].map((id) => makeMember(id));
  const channels = { ...base.channels, myMembers: byId(own, ({ channel_id }) => channel_id) };
  const roles = { roles: { system_user: { id: 'r', name: 'system_user', permissions } } };
  const changed = stateWith({ channels, roles, general: { serverVersion } });
  expect(selectors.getRedirectChannelNameForTeam(changed, 'team')).toBe(expected);
});

test('who may manage the members depends on the kind of channel', () => {
  const may = (currentChannelId: string) =>
    selectors.canManageChannelMembers(
      stateWith({ channels: { ...base.channels, currentChannelId }, general: { serverVersion: '5.0.0' } }),
    );
  expect(['bulletin', 'news', 'general', 'archive', 'd-ben', 'unknown'].map(may)).toEqual([
    true,
    ...Array(5).fill(false),
  ]);
});

test('a condition on posts must be a function', () => {
  const load: (condition: never) => unknown = selectors.filterPostIds;
  expect(() => Reflect.apply(load, null, ['text'])).toThrow(new TypeError('text is not a function'));
  const posts = { posts: { a: makePost('a', { channel_id: 'news' }), b: makePost('b', { channel_id: 'unknown' }) } };
  expect(selectors.filterPostIds(() => true)(stateWith({ posts }), ['a', 'b', 'c'])).toEqual(['a']);
});

test('unread channels come with mentions first, then the muted, then the rest', () => {
  expect(sidebar.getSortedUnreadChannelIds(state)).toEqual(['lunch', 'quiet', 'd-ben', 'd-gone', 'news']);
  expect(sidebar.getSortedUnreadChannelIds(state, { id: 'plans' })).toContain('plans');
});

test('the channel list leaves out what has a section of its own and can sort by activity', () => {
  const { getSortedAllGroupChannelIds } = sidebar;
  const { getSortedFavoriteChannelIds } = sidebar;
  expect(getSortedAllGroupChannelIds(state)).toEqual(['general']);
  const recent = ['news', 'lunch', 'general', 'plans', 'quiet'];
  expect(getSortedAllGroupChannelIds(state, null, false, false, 'recent')).toEqual(recent);
  expect(getSortedFavoriteChannelIds(state, null, false)).toEqual(['plans', 'quiet']);
  expect(sidebar.getDirectChannelIds(state)).toEqual(['d-ben']);
  expect(sidebar.getAllChannelIds(stateWith({ users: { profiles: {} } }))).toEqual([]);
});

test('the sidebar and its lists stay the same objects while posts, statuses and typing come in', () => {
  const shown = (from: StoreState) => [
    sidebar.getOrderedChannelIds(from, null, 'by_type', 'alpha', true, true),
    selectors.getMyChannels(from),
    selectors.getChannel(from, 'd-ben'),
    selectors.getChannelsWithUnreadSection(from),
    getUnreads(from),
  ];
  const before = shown(stateWith());
  expect(before[0]).toMatchObject(
    ['unreads', 'favorite', 'zarn', 'public', 'private', 'direct'].map((type) => ({ type })),
  );
  const after = shown(
    stateWith({
      posts: { posts: { a: makePost('a', { channel_id: 'news', root_id: 'b' }) } },
      users: { ...base.users, statuses: { stranger: 'online' } },
      typing: { news: { ben: 1 } },
    }),
  );
  for (const [index, object] of after.entries()) expect(object).toBe(before[index]);

  const online = stateWith({ users: { ...base.users, statuses: { ben: 'online' } } });
  expect(selectors.getChannel(online, 'd-ben')?.status).toBe('online');
});

test('unread totals count every message of a present teammate and the mentions of other teams', () => {
  // lunch 2, quiet 1, Ben 2, the company's 3; messages in news, lunch, from Ben and the company's 4
  expect(getUnreads(state)).toEqual({ mentionCount: 8, messageCount: 7 });
  // The open channel and the other teams are left out.
  expect(getUnreadsInCurrentTeam(state)).toEqual({ mentionCount: 5, messageCount: 2 });
});

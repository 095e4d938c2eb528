import type { ChannelRecord, ClientConfig } from '@/client/records';
import * as helpers from '@/entities/channels/helpers';
import { canManageMembersOldPermissions, showCreateOption, showDeleteOption } from '@/entities/channels/permissions';
import {
  buildDisplayableChannelList,
  buildDisplayableChannelListWithUnreadSection,
} from '@/entities/channels/sections';
import { isAutoClosed } from '@/entities/channels/visibility';
import { completeState } from '@/store/root-reducer';
import { makeChannel, makeMember, makePreferences, makeTeamMember, makeUser } from '@/testing/fixtures';

const DAY = 24 * 60 * 60 * 1000;
const daysAgo = (days: number) => Date.now() - days * DAY;
const profiles = { me: makeUser('me'), ben: makeUser('ben', { nickname: 'Benny' }), zoe: makeUser('zoe') };
const users = { currentUserId: 'me', profiles, statuses: { ben: 'away' }, profilesInChannel: {} };
const withBen = makeChannel('d1', { type: 'D', name: 'ben__me', team_id: '', display_name: '' });
const idsOf = (channels: ChannelRecord[] = []) => channels.map(({ id }) => id);

test('a direct channel is named by its two users in one order', () => {
  expect([helpers.getDirectChannelName('b', 'a'), helpers.getDirectChannelName('a', 'b')]).toEqual(['a__b', 'a__b']);
  expect(['a', 'b', 'c'].map((id) => helpers.getUserIdFromChannelName(id, 'a__b'))).toEqual(['b', 'a', 'a']);
});

test.each([
  ['  My  Channel!! ', 'my-channel'],
  ['a  b  c', 'a-b--c'],
  ['Монгол', ''],
])('the channel "%s" gets the address "%s"', (text, expected) => {
  expect(helpers.cleanUpUrlable(text)).toBe(expected);
});

test('a new group takes its address from its name, but none that others in the same script would get too', () => {
  expect(helpers.generateChannelNameFromDisplayName('Café Crew')).toBe('caf-crew');
  const names = ['Баг 1', 'Ажил 1', 'C#', 'C++'].map(helpers.generateChannelNameFromDisplayName);
  expect(new Set(names).size).toBe(4);
});

test('conversations are named after their people as far as they are loaded', () => {
  const complete = (channel: ChannelRecord, sets = {}) =>
    helpers.completeDirectChannelInfo({ ...users, profilesInChannel: sets }, 'nickname_full_name', channel);
  expect(complete(withBen)).toMatchObject({ display_name: 'Benny', teammate_id: 'ben', status: 'away' });
  const stranger = { ...withBen, name: 'me__stranger' };
  expect(complete(stranger)).toMatchObject({ display_name: '', status: 'offline' });
  expect(helpers.completeDirectChannelDisplayName('me', profiles, undefined, '', stranger).display_name).toBe(
    'Someone',
  );

  const group = (display_name: string) => makeChannel('g', { type: 'G', display_name });
  expect(complete(group('zoe, ben')).display_name).toBe('Benny, zoe');
  expect(complete(group('zoe, stranger')).display_name).toBe('zoe, stranger');
  expect(complete(group('old'), { g: new Set(['me', 'zoe', 'stranger']) }).display_name).toBe('Someone, zoe');
});

const closing = { CloseUnusedDirectMessages: 'true' };
const opened = (days: number) => ['channel_open_time', 'd1', String(daysAgo(days))] as [string, string, string];
const viewed = (days: number) =>
  ['channel_approximate_view_time', 'd1', String(daysAgo(days))] as [string, string, string];

test.each<[string, ClientConfig, [string, string, string][], number, boolean]>([
  ['unused for 8 days', closing, [opened(8)], 0, true],
  ['viewed 6 days ago', closing, [opened(8), viewed(6)], 0, false],
  ['unused where nothing is closed', {}, [opened(8)], 0, false],
  ['a favourite', closing, [opened(8), ['favorite_channel', 'd1', 'true']], 0, false],
  ['kept by the user', closing, [opened(8), ['sidebar_settings', 'close_unused_direct_messages', 'never']], 0, false],
  ['with a teammate who left since', {}, [opened(8)], daysAgo(1), true],
  ['with a teammate who left before', {}, [opened(8)], daysAgo(9), false],
])('a direct channel %s is closed or not', (_, config, preferences, archivedAt, expected) => {
  const channel = { ...withBen, last_post_at: daysAgo(8) };
  expect(isAutoClosed(config, makePreferences(...preferences), channel, daysAgo(8), archivedAt)).toBe(expected);
});

test.each([
  ['default', 'false', true],
  ['default', 'true', false],
  ['off', 'false', false],
  ['on', 'true', true],
])('with mentions of all %s in the channel and %s for the user', (ignore_channel_mentions, channel, expected) => {
  expect(helpers.areChannelMentionsIgnored({ ignore_channel_mentions }, { channel })).toBe(expected);
});

const muted = { notify_props: { mark_unread: 'mention' } };
const channels = [
  makeChannel('plain', { total_msg_count: 3 }),
  makeChannel('quiet', { total_msg_count: 3 }),
  makeChannel('called', { total_msg_count: 3, type: 'P' }),
  makeChannel('read 10'),
  makeChannel('read 2'),
  makeChannel('gone', { delete_at: 5 }),
  withBen,
];
const members = {
  plain: makeMember('plain'),
  quiet: makeMember('quiet', muted),
  called: makeMember('called', { ...muted, mention_count: 1 }),
};
const show = (...ids: string[]) => ids.map((id) => ['direct_channel_show', id, 'true'] as [string, string, string]);

test('the sections of the channel list hold each channel once', () => {
  const preferences = makePreferences(['favorite_channel', 'read 2', 'true'], ...show('ben', 'zoe'));
  const inputs = [users, channels, members, {}, preferences, 'username', {}] as const;
  const withUnreads = buildDisplayableChannelListWithUnreadSection(...inputs);
  expect(idsOf(withUnreads.unreadChannels)).toEqual(['called', 'plain']);
  expect(idsOf(withUnreads.favoriteChannels)).toEqual(['read 2']);
  expect(idsOf(withUnreads.publicChannels)).toEqual(['quiet', 'read 10']);
  expect(withUnreads.privateChannels).toEqual([]);
  // Zoe's channel is not loaded, and a placeholder stands for it.
  expect(withUnreads.directAndGroupChannels).toMatchObject([{ id: 'd1' }, { fake: true, name: 'me__zoe', id: '' }]);

  const closed = buildDisplayableChannelList(users, channels, members, closing, preferences, 'username', {});
  expect(closed.directAndGroupChannels).toEqual([]);
  expect(idsOf(closed.publicChannels)).toEqual(['plain', 'quiet', 'read 10']);
});

test('older servers name in their settings who may create, archive and invite', () => {
  const state = completeState({ entities: { general: { serverVersion: '4.0.0' } } });
  const config = {
    RestrictPublicChannelCreation: 'team_admin',
    RestrictPrivateChannelDeletion: 'channel_admin',
    RestrictPrivateChannelManageMembers: 'team_admin',
  };
  expect(['O', 'P'].map((type) => showCreateOption(state, config, 'team', type, false, false))).toEqual([false, true]);
  const secret = makeChannel('secret', { type: 'P' });
  const mayDelete = (isChannelAdmin: boolean) => showDeleteOption(state, config, secret, false, false, isChannelAdmin);
  expect([mayDelete(false), mayDelete(true)]).toEqual([false, true]);
  const mayInvite = (roles: string) =>
    canManageMembersOldPermissions(
      secret,
      profiles.me,
      makeTeamMember('team', { roles }),
      makeMember('secret'),
      config,
    );
  expect([mayInvite('team_user'), mayInvite('team_user team_admin')]).toEqual([false, true]);
});

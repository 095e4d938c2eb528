import type { AnyAction } from '@/client/actions/types';
import { channels } from '@/store/reducers/entities/channels';
import type { ChannelsState } from '@/store/state';
import { replay } from '@/testing/replay';

const town = { id: 'town', team_id: 'team', type: 'O', display_name: 'Town', total_msg_count: 10 };
const secret = { id: 'secret', team_id: 'team', type: 'P', display_name: 'Secret', total_msg_count: 3 };
const direct = { id: 'direct', team_id: '', type: 'D', display_name: 'Ben', total_msg_count: 1 };
const mine = (channel_id: string, members = {}) => ({
  channel_id,
  user_id: 'me',
  msg_count: 4,
  mention_count: 2,
  ...members,
});

const loaded = replay(channels, [
  {
    type: 'RECEIVED_MY_CHANNELS_WITH_MEMBERS',
    data: {
      teamId: 'team',
      sync: true,
      channels: [town, secret, direct],
      channelMembers: [mine('town'), mine('secret'), mine('direct')],
    },
  },
  { type: 'RECEIVED_CHANNEL_MEMBERS', data: [mine('town'), mine('secret'), { channel_id: 'town', user_id: 'ben' }] },
  { type: 'RECEIVED_CHANNEL_STATS', data: { channel_id: 'town', member_count: 2 } },
]);

/** What the user belongs to, and who else does. */
const membership = ({ channels: known, channelsInTeam, myMembers, membersInChannel }: ChannelsState) => ({
  known: Object.keys(known),
  inTeam: [...(channelsInTeam.team ?? [])],
  mine: Object.keys(myMembers),
  members: Object.entries(membersInChannel).map(([id, members]) => `${id}: ${Object.keys(members)}`),
});
const counts = ({ myMembers }: ChannelsState) =>
  Object.values(myMembers).map((member) => [member.channel_id, member.msg_count, member.mention_count]);

test.each<[string, AnyAction[], (state: ChannelsState) => unknown, unknown]>([
  [
    'a direct channel without a name keeps the one it has, any other takes the empty name',
    [{ type: 'RECEIVED_ALL_CHANNELS', data: [direct, town].map((channel) => ({ ...channel, display_name: '' })) }],
    (state) => Object.values(state.channels).map((channel) => channel.display_name),
    ['', 'Secret', 'Ben'],
  ],
  [
    'a list of the own channels drops a private one that it lacks, and keeps those that can be joined',
    [
      { type: 'RECEIVED_CHANNELS', teamId: 'team', data: [{ ...town, id: 'park' }] },
      { type: 'RECEIVED_CHANNELS', teamId: 'team', sync: true, data: [town] },
    ],
    (state) => state.channelsInTeam,
    { team: new Set(['town', 'park']), '': new Set(['direct']) },
  ],
  [
    'leaving a public channel ends the membership only',
    [{ type: 'LEAVE_CHANNEL', data: { ...town, user_id: 'me' } }],
    membership,
    {
      known: ['town', 'secret', 'direct'],
      inTeam: ['town', 'secret'],
      mine: ['secret', 'direct'],
      members: ['town: ben', 'secret: me'],
    },
  ],
  [
    'leaving a private channel forgets it',
    [{ type: 'LEAVE_CHANNEL', data: { ...secret, user_id: 'me' } }],
    membership,
    { known: ['town', 'direct'], inTeam: ['town'], mine: ['town', 'direct'], members: ['town: me,ben', 'secret: '] },
  ],
  [
    'memberships of the named channels stand only if the list repeats them',
    [{ type: 'RECEIVED_MY_CHANNEL_MEMBERS', data: [mine('town')], remove: ['town', 'secret'], currentUserId: 'me' }],
    (state) => [membership(state).mine, membership(state).members],
    [
      ['direct', 'town'],
      ['town: ben,me', 'secret: '],
    ],
  ],
  [
    'reading adds to the seen messages, a new one only where mentions alone count',
    [
      { type: 'DECREMENT_UNREAD_MSG_COUNT', data: { channelId: 'town', amount: 6 } },
      { type: 'INCREMENT_UNREAD_MSG_COUNT', data: { channelId: 'town', amount: 1 } },
      { type: 'INCREMENT_UNREAD_MSG_COUNT', data: { channelId: 'secret', amount: 1, onlyMentions: true } },
      { type: 'DECREMENT_UNREAD_MENTION_COUNT', data: { channelId: 'town', amount: 5 } },
    ],
    counts,
    [
      ['town', 10, 0],
      ['secret', 5, 2],
      ['direct', 4, 2],
    ],
  ],
  [
    'a channel marked unread takes the server’s counts and stays marked until it is read',
    [
      { type: 'POST_UNREAD_SUCCESS', data: { channelId: 'town', msgCount: 1, mentionCount: 3, lastViewedAt: 7 } },
      { type: 'POST_UNREAD_SUCCESS', data: { channelId: 'secret', msgCount: 0, mentionCount: 0, lastViewedAt: 7 } },
      { type: 'REMOVE_MANUALLY_UNREAD', data: { channelId: 'secret' } },
    ],
    (state) => [state.manuallyUnread, counts(state).slice(0, 2)],
    [
      { town: true },
      [
        ['town', 1, 3],
        ['secret', 0, 0],
      ],
    ],
  ],
  [
    'a channel never counts fewer than one member',
    [1, 2, 3].map(() => ({ type: 'REMOVE_CHANNEL_MEMBER_SUCCESS', id: 'town' })),
    (state) => state.stats.town?.member_count,
    1,
  ],
  [
    'linked groups are held once each',
    [
      {
        type: 'RECEIVED_GROUPS_ASSOCIATED_TO_CHANNEL',
        data: { channelID: 'town', groups: [{ id: 'a' }, { id: 'b' }, { id: 'a' }], totalGroupCount: 9 },
      },
      { type: 'RECEIVED_GROUPS_NOT_ASSOCIATED_TO_CHANNEL', data: { channelID: 'town', groups: [{ id: 'a' }] } },
      { type: 'RECEIVED_GROUPS_NOT_ASSOCIATED_TO_CHANNEL', data: { channelID: 'secret', groups: [{ id: 'a' }] } },
    ],
    (state) => state.groupsAssociatedToChannel,
    { town: { ids: ['b'], totalCount: 1 }, secret: { ids: [], totalCount: 0 } },
  ],
])('%s', (_, actions, view, expected) => {
  expect(view(replay(channels, actions, loaded))).toEqual(expected);
});

test('signing out keeps only what belongs to the server', () => {
  const joinable = { type: 'RECEIVED_JOINABLE_CHANNELS_LIST', data: { trending: [town], most_active: [] } };
  const before = replay(channels, [joinable, { type: 'RECEIVED_TOTAL_CHANNEL_COUNT', data: 5 }], loaded);
  expect(replay(channels, [{ type: 'LOGOUT_SUCCESS' }], before)).toEqual({
    ...replay(channels, []),
    joinableChannels: { trending: [town], mostActive: [] },
    totalCount: 5,
  });
});

test('an action about something unknown leaves the very same state', () => {
  const actions = [
    { type: 'INCREMENT_TOTAL_MSG_COUNT', data: { channelId: 'gone', amount: 1 } },
    { type: 'REMOVE_MEMBER_FROM_CHANNEL', data: { id: 'gone', user_id: 'me' } },
    { type: 'UPDATED_CHANNEL_MEMBER_SCHEME_ROLES', data: { channelId: 'town', userId: 'gone', isSchemeAdmin: true } },
    { type: 'ADD_CHANNEL_MEMBER_SUCCESS', id: 'gone' },
  ];
  expect(replay(channels, actions, loaded)).toBe(loaded);
});

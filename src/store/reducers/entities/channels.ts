import { ChannelTypes } from '@/client/action-types/channels';
import { GroupTypes, SchemeTypes } from '@/client/action-types/teams';
import { UserTypes } from '@/client/action-types/users';
import type { AnyAction } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { ChannelRecord, ChannelStats, Dict } from '@/client/records';
import { channelListToMap } from '@/common/list-maps';
import { combine, each, keepSame, keyReducer, type With } from '@/store/reducers/create';
import { manuallyUnread, membersInChannel, myMembers } from '@/store/reducers/entities/channel-members';
import { linkedGroups } from '@/store/reducers/entities/linked-groups';
import { addIds, removeIds } from '@/store/reducers/id-sets';
import { omit, put, putAll } from '@/store/reducers/maps';
import { addTo, patch } from '@/store/reducers/records';
import type { ChannelsState, IdSets } from '@/store/state';

type Channels = Dict<ChannelRecord>;
type ChannelList = With<{ data: ChannelRecord[] }>;

/** The server does not name direct channels; the name that the app gave one stays. */
function receiveChannels(channels: Channels, list: ChannelRecord[]): Channels {
  const named = list.map((channel) => {
    const held = channels[channel.id];
    return channel.type === General.DM_CHANNEL && held && !channel.display_name
      ? { ...channel, display_name: held.display_name }
      : channel;
  });
  return putAll(channels, named, (channel) => channel.id);
}

type TeamChannels = { teamId: string; sync?: boolean; list: ChannelRecord[] };

/**
 * With `sync`, the list holds all channels of the team that the user is in. A private one that is missing is out of
 * their sight; an open one can still be joined.
 */
function receiveTeamChannels(sets: IdSets, { teamId, sync, list }: TeamChannels, known: Channels): IdSets {
  let next = sets;
  if (sync) {
    const listed = new Set(list.map((channel) => channel.id));
    const gone = [...(sets[teamId] ?? [])].filter(
      (id) => !listed.has(id) && known[id]?.type === General.PRIVATE_CHANNEL,
    );
    next = gone.length ? removeIds(sets, teamId, gone) : sets;
  }
  // Conversations between people belong to none, and may come without this member.
  for (const team of new Set(list.map((channel) => channel.team_id || ''))) {
    const channels = list.filter((channel) => (channel.team_id || '') === team);
    next = addIds(
      next,
      team,
      channels.map((channel) => channel.id),
    );
  }
  return next;
}

const channelsInTeam = keyReducer<IdSets, [known: Channels]>(
  {},
  {
    [ChannelTypes.RECEIVED_CHANNEL]: (state, { data }) => addIds(state, data.team_id || '', [data.id]),
    [ChannelTypes.RECEIVED_CHANNELS]: (state, { teamId, sync, data }, known) =>
      receiveTeamChannels(state, { teamId, sync, list: data }, known),
    [ChannelTypes.RECEIVED_MY_CHANNELS_WITH_MEMBERS]: (state, { data }, known) =>
      receiveTeamChannels(state, { ...data, list: data.channels }, known),
    [ChannelTypes.LEAVE_CHANNEL]: (state, { data }) =>
      data.type === General.PRIVATE_CHANNEL ? removeIds(state, data.team_id, [data.id]) : state,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

const others = combine<Omit<ChannelsState, 'channelsInTeam'>>({
  currentChannelId: keyReducer<string>('', {
    [ChannelTypes.SELECT_CHANNEL]: (_, { data }) => data,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
  channels: keyReducer<Channels>(
    {},
    {
      [ChannelTypes.RECEIVED_CHANNEL]: (state, { data }) => receiveChannels(state, [data]),
      ...each<Channels>(
        [ChannelTypes.RECEIVED_CHANNELS, ChannelTypes.RECEIVED_ALL_CHANNELS, SchemeTypes.RECEIVED_SCHEME_CHANNELS],
        (state, { data }: ChannelList) => receiveChannels(state, data),
      ),
      [ChannelTypes.RECEIVED_MY_CHANNELS_WITH_MEMBERS]: (state, { data }) =>
        putAll(state, data.channels, (channel) => channel.id),
      [ChannelTypes.RECEIVED_CHANNEL_DELETED]: (state, { data }) =>
        patch(state, data.id, () => ({ delete_at: data.deleteAt })),
      [ChannelTypes.RECEIVED_CHANNEL_UNARCHIVED]: (state, { data }) => patch(state, data.id, () => ({ delete_at: 0 })),
      [ChannelTypes.UPDATE_CHANNEL_HEADER]: (state, { data }) =>
        patch(state, data.channelId, () => ({ header: data.header })),
      [ChannelTypes.UPDATE_CHANNEL_PURPOSE]: (state, { data }) =>
        patch(state, data.channelId, () => ({ purpose: data.purpose })),
      [ChannelTypes.UPDATED_CHANNEL_SCHEME]: (state, { data }) =>
        patch(state, data.channelId, () => ({ scheme_id: data.schemeId })),
      [ChannelTypes.INCREMENT_TOTAL_MSG_COUNT]: (state, { data }) =>
        patch(state, data.channelId, (channel) => ({
          total_msg_count: addTo(channel.total_msg_count, data.amount),
        })),
      [ChannelTypes.LEAVE_CHANNEL]: (state, { data }) =>
        data.type === General.PRIVATE_CHANNEL ? omit(state, data.id) : state,
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  myMembers,
  membersInChannel,
  stats: keyReducer<Dict<ChannelStats>>(
    {},
    {
      [ChannelTypes.RECEIVED_CHANNEL_STATS]: (state, { data }) => put(state, data.channel_id, data),
      [ChannelTypes.ADD_CHANNEL_MEMBER_SUCCESS]: (state, { id }) =>
        patch(state, id, (stats) => ({ member_count: stats.member_count + 1 })),
      // Whoever removes a member is still one.
      [ChannelTypes.REMOVE_CHANNEL_MEMBER_SUCCESS]: (state, { id }) =>
        patch(state, id, (stats) => ({ member_count: Math.max(1, stats.member_count - 1) })),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  groupsAssociatedToChannel: linkedGroups({
    some: GroupTypes.RECEIVED_GROUPS_ASSOCIATED_TO_CHANNEL,
    all: GroupTypes.RECEIVED_ALL_GROUPS_ASSOCIATED_TO_CHANNEL,
    none: GroupTypes.RECEIVED_GROUPS_NOT_ASSOCIATED_TO_CHANNEL,
  }),
  totalCount: keyReducer<number>(0, {
    [ChannelTypes.RECEIVED_TOTAL_CHANNEL_COUNT]: (_, { data }) => data,
  }),
  manuallyUnread,
  joinableChannels: keyReducer<ChannelsState['joinableChannels']>(
    { trending: [], mostActive: [] },
    {
      [ChannelTypes.RECEIVED_JOINABLE_CHANNELS_LIST]: (_, { data }) => ({
        trending: data.trending,
        mostActive: data.most_active,
      }),
    },
  ),
  subscribedChannels: keyReducer<Channels>(
    {},
    {
      [ChannelTypes.RECEIVED_SUBSCRIBED_CHANNELS]: (_, { data }) => channelListToMap(data),
      [UserTypes.LOGIN]: (_, { data }) => channelListToMap(data.subscribedChannels),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
});

/** The team's sets follow the channels, so they see them as they were. */
export function channels(state: Partial<ChannelsState> = {}, action: AnyAction): ChannelsState {
  return keepSame<ChannelsState>(state, {
    ...others(state, action),
    channelsInTeam: channelsInTeam(state.channelsInTeam, action, state.channels ?? {}),
  });
}

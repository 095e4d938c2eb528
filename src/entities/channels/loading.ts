import { ChannelTypes } from '@/client/action-types/channels';
import { bindClientFunc, forceLogoutIfNecessary } from '@/client/actions/helpers';
import type { StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { ChannelMembership, ChannelRecord } from '@/client/records';
import { getCurrentUserId, getMyChannelMemberships } from '@/entities/base';
import { receivedChannel, receivedMyChannelMember } from '@/entities/channels/received';
import { request, silently } from '@/entities/request';
import { loadRolesOf } from '@/entities/roles/actions';
import { getMissingProfilesByIds } from '@/entities/users/profiles';
import type { StoreState } from '@/store/state';

export const PAGE = General.CHANNELS_CHUNK_SIZE;

// --- The user's own channels ---

const isJoined = (state: StoreState, channel: ChannelRecord): boolean =>
  Boolean(getMyChannelMemberships(state)[channel.id]);
const channelsOf = (state: StoreState, teamId: string): ChannelRecord[] =>
  Object.values(state.entities.channels.channels).filter((channel) => channel.team_id === teamId);

/** Whether the user left the channel while the answer was on its way. */
const isLeft = (before: StoreState, now: StoreState, id: string): boolean =>
  Boolean(getMyChannelMemberships(before)[id]) && !getMyChannelMemberships(now)[id];

/** Replaces the memberships that the user had in a team before the request; what they joined or left since holds. */
export const receivedMyMembers = (
  members: ChannelMembership[],
  before: StoreState,
  now: StoreState,
  teamId: string,
): StoreAction => ({
  type: ChannelTypes.RECEIVED_MY_CHANNEL_MEMBERS,
  data: members.filter((member) => !isLeft(before, now, member.channel_id)),
  remove: channelsOf(before, teamId).flatMap((channel) => (isJoined(before, channel) ? [channel.id] : [])),
  currentUserId: getCurrentUserId(before),
});

/** The user's channels of a team with what was read of each, and the channels on offer there. */
export const fetchMyChannelsAndMembers =
  (teamId: string): Thunk<{ channels: ChannelRecord[]; members: ChannelMembership[] }> =>
  async (dispatch, getState) => {
    const before = getState();
    const { data, error } = await dispatch(
      request({
        call: () =>
          Promise.all([
            Client4.getMyChannels(teamId),
            Client4.getMyChannelMembers(teamId),
            Client4.getJoinableChannels(teamId),
          ]),
        onRequest: ChannelTypes.CHANNELS_REQUEST,
        store: ([channels, members, joinable]) => {
          const now = getState();
          const listed = new Set(channels.map(({ id }) => id));
          const kept = channels.filter(({ id, type }) => type !== General.PRIVATE_CHANNEL || !isLeft(before, now, id));
          const joined = channelsOf(now, teamId).filter(
            (channel) => !listed.has(channel.id) && isJoined(now, channel) && !isJoined(before, channel),
          );
          return [
            { type: ChannelTypes.RECEIVED_CHANNELS, teamId, data: [...kept, ...joined], sync: true },
            { type: ChannelTypes.CHANNELS_SUCCESS },
            receivedMyMembers(members, before, now, teamId),
            { type: ChannelTypes.RECEIVED_JOINABLE_CHANNELS_LIST, data: joinable },
          ];
        },
        afterwards: ([, members]) => dispatch(loadRolesOf(...members)),
        onFailure: ChannelTypes.CHANNELS_FAILURE,
      }),
    );
    return error ? { error } : { data: { channels: data[0], members: data[1] } };
  };

export const getMyChannelMember = (channelId: string) =>
  bindClientFunc({
    clientFunc: Client4.getMyChannelMember,
    onSuccess: ChannelTypes.RECEIVED_MY_CHANNEL_MEMBER,
    params: [channelId],
  });

/** The board channels that the user follows as topics. */
export const getSubscribedChannels = (userId: string) =>
  bindClientFunc({
    clientFunc: Client4.getSubscribedChannels,
    onSuccess: ChannelTypes.RECEIVED_SUBSCRIBED_CHANNELS,
    params: [userId],
  });

// --- One channel ---

export const getChannel = (channelId: string) =>
  request({
    call: () => Client4.getChannel(channelId),
    store: receivedChannel,
    onFailure: ChannelTypes.CHANNELS_FAILURE,
  });

export const getChannelByNameAndTeamName = (teamName: string, channelName: string, includeDeleted = false) =>
  request({
    call: () => Client4.getChannelByNameAndTeamName(teamName, channelName, includeDeleted),
    store: receivedChannel,
    onFailure: ChannelTypes.CHANNELS_FAILURE,
  });

export const getChannelAndMyMember = (
  channelId: string,
): Thunk<{ channel: ChannelRecord; member: ChannelMembership }> =>
  request({
    call: async () => {
      const [channel, member] = await Promise.all([
        Client4.getChannel(channelId),
        Client4.getMyChannelMember(channelId),
      ]);
      return { channel, member };
    },
    store: ({ channel, member }) => [receivedChannel(channel), receivedMyChannelMember(member)],
    afterwards: ({ member }, dispatch) => dispatch(loadRolesOf(member)),
    onFailure: ChannelTypes.CHANNELS_FAILURE,
  });

export const getChannelMembers = (channelId: string, page = 0, perPage: number = PAGE) =>
  request({
    call: () => Client4.getChannelMembers(channelId, page, perPage),
    store: (members) => ({ type: ChannelTypes.RECEIVED_CHANNEL_MEMBERS, data: members }),
    afterwards: (members, dispatch) => dispatch(getMissingProfilesByIds(members.map((member) => member.user_id))),
  });

export const getChannelStats = (channelId: string) =>
  request({
    call: () => Client4.getChannelStats(channelId),
    store: (stats) => ({ type: ChannelTypes.RECEIVED_CHANNEL_STATS, data: stats }),
  });

export const getChannelTimezones = (channelId: string) =>
  request({ call: () => Client4.getChannelTimezones(channelId) });

// --- The channels of a team ---

export const loadList = (teamId: string, call: () => Promise<ChannelRecord[]>) =>
  request({
    call,
    onRequest: ChannelTypes.GET_CHANNELS_REQUEST,
    store: (channels) => [
      { type: ChannelTypes.RECEIVED_CHANNELS, teamId, data: channels },
      { type: ChannelTypes.GET_CHANNELS_SUCCESS },
    ],
    onFailure: ChannelTypes.GET_CHANNELS_FAILURE,
  });

export const getChannels = (teamId: string, page = 0, perPage: number = PAGE) =>
  loadList(teamId, () => Client4.getChannels(teamId, page, perPage));

export const autocompleteChannelsForSearch = (teamId: string, term: string) =>
  loadList(teamId, () => Client4.autocompleteChannelsForSearch(teamId, term));
export const searchChannels = (teamId: string, term: string, archived = false) =>
  loadList(teamId, () =>
    archived ? Client4.searchArchivedChannels(teamId, term) : Client4.searchChannels(teamId, term),
  );

export const getArchivedChannels = (teamId: string, page = 0, perPage: number = PAGE) =>
  request({
    call: () => Client4.getArchivedChannels(teamId, page, perPage),
    store: (channels) => ({ type: ChannelTypes.RECEIVED_CHANNELS, teamId, data: channels }),
    fail: (thrown, dispatch, getState) => {
      forceLogoutIfNecessary(thrown, dispatch, getState);
      return silently(thrown, dispatch, getState);
    },
  });

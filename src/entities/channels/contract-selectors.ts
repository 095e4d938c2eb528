import { createSelector } from 'reselect';
import type { ChannelMembership, ChannelRecord, Dict } from '@/client/records';
import {
  getCurrentChannelId,
  getCurrentTeamId,
  getCurrentUserId,
  getMyChannelMemberships,
  getMyCurrentChannelMembership,
  getUsers,
} from '@/entities/base';
import {
  isArchivedChannel,
  isDefault,
  isFavoriteChannel,
  isGroupChannel,
  isChannelMuted as isMuted,
} from '@/entities/channels/helpers';
import { buildDisplayableChannelList } from '@/entities/channels/sections';
import {
  completedOf,
  getAllChannels,
  getChannel,
  getChannelMembersInChannels,
  getMembersPermission,
  getMyChannels,
  isBoard,
  isChannelReadOnly,
  makeFilterInTeam,
  sectionsOf,
} from '@/entities/channels/selectors';
import { countUnreads, type UnreadTotals } from '@/entities/channels/unreads';
import { isGroupOrDirectChannelVisible } from '@/entities/channels/visibility';
import { createRecordSelector } from '@/entities/general/create-record-selector';
import { getConfig } from '@/entities/general/selectors';
import { getLastPostPerChannel } from '@/entities/posts/selectors';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { haveIChannelPermission } from '@/entities/roles/selectors';
import { getUserIdsInChannels } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

export const getNonBulletinChannelsByTeam = makeFilterInTeam((channel) => !isBoard(channel));
export const getGroupChannels = completedOf(isGroupChannel);

const getCurrentRecord = (state: StoreState): ChannelRecord | undefined =>
  getAllChannels(state)[getCurrentChannelId(state)];

export const isCurrentChannelFavorite = (state: StoreState): boolean =>
  isFavoriteChannel(getMyPreferences(state), getCurrentChannelId(state));

export const isCurrentChannelMuted = (state: StoreState): boolean => isMuted(getMyCurrentChannelMembership(state));

export const isCurrentChannelArchived = (state: StoreState): boolean => {
  const channel = getCurrentRecord(state);
  return channel !== undefined && isArchivedChannel(channel);
};

export const isCurrentChannelDefault = (state: StoreState): boolean => {
  const channel = getCurrentRecord(state);
  return channel !== undefined && isDefault(channel);
};

export const isCurrentChannelReadOnly = (state: StoreState): boolean =>
  isChannelReadOnly(state, getCurrentRecord(state));

export const getChannelsByCategory = sectionsOf(buildDisplayableChannelList);

export const getMembersInCurrentChannel = (state: StoreState): Dict<ChannelMembership> | undefined =>
  getChannelMembersInChannels(state)[getCurrentChannelId(state)];

export const getGroupOrDirectChannelVisibility = (state: StoreState, channelId: string): boolean => {
  const channel = getChannel(state, channelId);
  if (!channel) return false;
  return isGroupOrDirectChannelVisible(
    channel,
    getMyChannelMemberships(state),
    getConfig(state),
    getMyPreferences(state),
    getCurrentUserId(state),
    getUsers(state),
    getLastPostPerChannel(state),
  );
};

export const getChannelsWithUserProfiles = createSelector(
  [getGroupChannels, getUserIdsInChannels, getUsers, getCurrentUserId],
  (channels, idsInChannels, users, currentUserId) =>
    channels.map((channel) => ({
      ...channel,
      profiles: [...(idsInChannels[channel.id] ?? [])].flatMap((id) => (id === currentUserId ? [] : (users[id] ?? []))),
    })),
);

export const canManageAnyChannelMembersInCurrentTeam = (state: StoreState): boolean => {
  const team = getCurrentTeamId(state);
  return Object.keys(getMyChannelMemberships(state)).some((id) => {
    const channel = getAllChannels(state)[id];
    const permission = channel?.team_id === team ? getMembersPermission(channel) : null;
    return permission !== null && haveIChannelPermission(state, { team, channel: id, permission });
  });
};

/** What is new in the current team and in the conversations, apart from the open channel. */
export const getUnreadsInCurrentTeam = createRecordSelector(
  [getMyChannels, getMyChannelMemberships, getUsers, getCurrentUserId, getCurrentChannelId],
  (channels, myMembers, users, currentUserId, currentChannelId): UnreadTotals => {
    const others = channels.filter(({ id }) => id !== currentChannelId);
    return countUnreads(others, myMembers, users, currentUserId);
  },
);

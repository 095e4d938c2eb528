import { createSelector } from 'reselect';
import type { ChannelMembership, ChannelRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentChannelId, getCurrentUser, getMyChannelMemberships, getUsers } from '@/entities/base';
import {
  completeDirectChannelDisplayName,
  getDirectChannelName,
  getUnreadMessageCount,
  isArchivedChannel,
  isChannelMuted,
  isDirectChannel,
  isGroupChannel,
} from '@/entities/channels/helpers';
import { getAllChannels, getChannelSetInCurrentTeam, getDirectChannelsSet } from '@/entities/channels/selectors';
import { isAutoClosed } from '@/entities/channels/visibility';
import { keyBy } from '@/entities/general/key-by';
import { getConfig } from '@/entities/general/selectors';
import { getLastPostPerChannel } from '@/entities/posts/selectors';
import {
  getMyPreferences,
  getTeammateNameDisplaySetting,
  getVisibleGroupIds,
  getVisibleTeammate,
} from '@/entities/preferences/selectors';
import { getUserIdsInChannels } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

// Which channels the sections of the sidebar hold, in no order.

/** A channel that stays in the unread list although it has been read. */
export type LastUnreadChannel = { id: string } | null;

export const getAllDirectChannelIds = createIdsSelector([getDirectChannelsSet], (ids) => [...ids]);
export const getChannelIdsInCurrentTeam = createIdsSelector([getChannelSetInCurrentTeam], (ids) => [...(ids ?? [])]);
export const getChannelIdsForCurrentTeam = createIdsSelector(
  [getChannelIdsInCurrentTeam, getAllDirectChannelIds],
  (teamIds, directIds) => [...teamIds, ...directIds],
);

function hasNews(channel: ChannelRecord, membership: ChannelMembership): boolean {
  if ((membership.mention_count ?? 0) > 0) return true;
  const countsMessages = Boolean(membership.notify_props) && !isChannelMuted(membership);
  return countsMessages && getUnreadMessageCount(channel, membership) > 0;
}

export const getUnreadChannelIds = createIdsSelector(
  [
    getChannelIdsForCurrentTeam,
    getAllChannels,
    getMyChannelMemberships,
    (_: StoreState, lastUnreadChannel?: LastUnreadChannel) => lastUnreadChannel?.id,
  ],
  (ids, channels, myMembers, lastUnreadId) => {
    const unread = ids.filter((id) => {
      const channel = channels[id];
      const membership = myMembers[id];
      return channel && membership && hasNews(channel, membership);
    });
    return lastUnreadId && !unread.includes(lastUnreadId) ? [...unread, lastUnreadId] : unread;
  },
);

const namedCopies = new WeakMap<ChannelRecord, ChannelRecord>();

/** Gives conversations their name. The earlier copy serves on while the name stays, so that lists stay the same. */
export const getNaming = createSelector(
  [getCurrentUser, getUsers, getUserIdsInChannels, getTeammateNameDisplaySetting],
  (currentUser, users, idsInChannels, teammateNameDisplay) =>
    (channel: ChannelRecord): ChannelRecord => {
      if (!currentUser || (!isDirectChannel(channel) && !isGroupChannel(channel))) return channel;
      const members = idsInChannels[channel.id];
      const copy = completeDirectChannelDisplayName(currentUser.id, users, members, teammateNameDisplay, channel);
      const known = namedCopies.get(channel);
      if (known?.display_name === copy.display_name) return known;
      namedCopies.set(channel, copy);
      return copy;
    },
);

export const getUnreadChannels = createIdsSelector(
  [getUnreadChannelIds, getAllChannels, getCurrentUser, getNaming],
  (ids, channels, currentUser, name): ChannelRecord[] =>
    currentUser
      ? ids.flatMap((id) => {
          const channel = channels[id];
          return channel && !isArchivedChannel(channel) ? [name(channel)] : [];
        })
      : [],
);

/** What decides whether a conversation is still in the list. */
export const getVisibility = createSelector(
  [getConfig, getMyPreferences, getCurrentChannelId],
  (config, preferences, currentChannelId) => ({ config, preferences, currentChannelId }),
);

/** The conversations that the user has chosen to see and still uses. */
export const getDirectChannels = createIdsSelector(
  [
    getCurrentUser,
    getVisibleTeammate,
    getVisibleGroupIds,
    getAllChannels,
    getUsers,
    getLastPostPerChannel,
    getVisibility,
    getNaming,
  ],
  (currentUser, teammateIds, groupIds, channels, users, lastPosts, visibility, name): ChannelRecord[] => {
    if (!currentUser) return [];
    const { config, preferences, currentChannelId } = visibility;
    const isOpen = (channel: ChannelRecord, archivedAt = 0) => {
      const lastPostAt = lastPosts[channel.id]?.create_at ?? 0;
      return !isAutoClosed(config, preferences, channel, lastPostAt, archivedAt, currentChannelId);
    };
    const byName = keyBy(Object.values(channels).filter(isDirectChannel), (channel) => channel.name);
    const groups = groupIds.flatMap((id) => {
      const channel = channels[id];
      return channel && isOpen(channel) ? [name(channel)] : [];
    });
    const direct = teammateIds.flatMap((id) => {
      const channel = byName[getDirectChannelName(currentUser.id, id)];
      return channel && isOpen(channel, users[id]?.delete_at) ? [name(channel)] : [];
    });
    return [...groups, ...direct];
  },
);

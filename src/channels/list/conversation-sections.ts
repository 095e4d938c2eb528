import { createSelector } from 'reselect';
import { getChannelUnreads } from '@/channels/list/unread-count';
import { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import type { ChannelRecord, Dict, PreferenceRecord, UserRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import {
  getCurrentChannelId,
  getCurrentCompanyTeamId,
  getCurrentTeamId,
  getCurrentUserId,
  getMyChannelMemberships,
  getUsers,
} from '@/entities/base';
import {
  getUserIdFromChannelName,
  isArchivedChannel,
  isDirectChannel,
  isFavoriteChannel,
} from '@/entities/channels/helpers';
import {
  getAllChannels,
  getChannelsInTeam,
  getMyChannelMember,
  shouldHideDefaultChannel,
} from '@/entities/channels/selectors';
import { countUnreads } from '@/entities/channels/unreads';
import { getPreferenceValue } from '@/entities/preferences/helpers';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { toBadgeCount } from '@/shell/chat/selectors';
import type { IdSets, StoreState } from '@/store/state';

const { GENERAL } = General.STATIC_CHANNEL_NAMES;

/** The records of channels know only of what was written before they were loaded. */
const getLastPostTimes = (state: StoreState) => state.entities.posts.lastPostTimes;

const channelsOf = (channels: Dict<ChannelRecord>, byTeam: IdSets, teamIds: string[]): ChannelRecord[] =>
  [...new Set(teamIds)].flatMap((teamId) => [...(byTeam[teamId] ?? [])].flatMap((id) => channels[id] ?? []));

/** A conversation that the user has closed is out of the list until somebody writes there again. */
function isClosed(preferences: Dict<PreferenceRecord>, currentUserId: string, channel: ChannelRecord): boolean {
  const { CATEGORY_DIRECT_CHANNEL_SHOW, CATEGORY_GROUP_CHANNEL_SHOW } = Preferences;
  const [category, name] = isDirectChannel(channel)
    ? [CATEGORY_DIRECT_CHANNEL_SHOW, getUserIdFromChannelName(currentUserId, channel.name)]
    : [CATEGORY_GROUP_CHANNEL_SHOW, channel.id];
  return getPreferenceValue(preferences, category, name) === 'false';
}

/** Nobody can write any more in an archived channel, or to whose account is gone. */
function isArchived(users: Dict<UserRecord>, currentUserId: string, channel: ChannelRecord): boolean {
  if (!isDirectChannel(channel)) return isArchivedChannel(channel);
  const teammate = users[getUserIdFromChannelName(currentUserId, channel.name)];
  // Without a name there is nothing to show yet.
  return !teammate?.username || Boolean(teammate.delete_at);
}

/** The user's conversations, which belong to no team, and their channels of the current team. */
const getListedChannels = createSelector(
  [
    getAllChannels,
    getChannelsInTeam,
    getCurrentTeamId,
    getMyChannelMemberships,
    getMyPreferences,
    getUsers,
    getCurrentUserId,
    getCurrentChannelId,
  ],
  // The store also holds channels that they have only looked at.
  (channels, byTeam, teamId, myMembers, preferences, users, currentUserId, currentChannelId) =>
    channelsOf(channels, byTeam, ['', teamId])
      .filter(({ id, name, type }) => myMembers[id] && name !== GENERAL && type !== General.BB_CHANNEL)
      .filter((channel) => !isClosed(preferences, currentUserId, channel))
      .filter((channel) => channel.id === currentChannelId || !isArchived(users, currentUserId, channel)),
);

/** The server can keep "general" out of the lists of those who have nothing new there. */
function isHidden(state: StoreState, channel: ChannelRecord): boolean {
  const { id } = channel;
  if (id === getCurrentChannelId(state)) return false;
  if (isArchivedChannel(channel)) return true;
  return (
    shouldHideDefaultChannel(state, channel) &&
    !isFavoriteChannel(getMyPreferences(state), id) &&
    !getChannelUnreads(channel, getMyChannelMember(state, id)).showChannelAsUnread
  );
}

const getChannelsOfEverybody = createSelector(
  [getAllChannels, getChannelsInTeam, getCurrentTeamId, getCurrentCompanyTeamId],
  (channels, byTeam, teamId, companyTeamId) =>
    channelsOf(channels, byTeam, [teamId, companyTeamId]).filter(({ name, team_id }) => name === GENERAL && team_id),
);

/** In one text, which is the same for the same channels. */
const getHiddenIds = (state: StoreState): string =>
  getChannelsOfEverybody(state)
    .flatMap((channel) => (isHidden(state, channel) ? channel.id : []))
    .join();

/** The channels that everyone of a team or company is in. */
const getGeneralChannels = createSelector([getChannelsOfEverybody, getHiddenIds], (channels, hiddenIds) =>
  channels.filter(({ id }) => !hiddenIds.includes(id)),
);

/** The newest activity comes first. The making of a channel is one, too. */
export const getDirectChannelIds = createIdsSelector([getListedChannels, getLastPostTimes], (channels, lastPostTimes) =>
  channels
    .map(({ id, create_at, last_post_at }) => ({
      id,
      activity: Math.max(create_at, last_post_at || 0, lastPostTimes[id] ?? 0),
    }))
    .sort((a, b) => b.activity - a.activity)
    .map(({ id }) => id),
);

export const getGeneralChannelIds = createIdsSelector([getGeneralChannels], (channels) => channels.map(({ id }) => id));

/** What the button tells that leads to the list: mentions, -1 for a dot, 0 for nothing. */
export const getChatBadgeCount = createSelector(
  [getListedChannels, getGeneralChannels, getMyChannelMemberships, getUsers, getCurrentUserId],
  (direct, general, myMembers, users, currentUserId) =>
    toBadgeCount(countUnreads([...direct, ...general], myMembers, users, currentUserId)),
);

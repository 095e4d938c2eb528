import { createSelector } from 'reselect';
import { General } from '@/client/constants/general';
import type { ChannelRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import {
  getCurrentChannelId,
  getCurrentTeamId,
  getCurrentUser,
  getMyChannelMemberships,
  getUsers,
} from '@/entities/base';
import {
  getUserIdFromChannelName,
  isArchivedChannel,
  isDirectChannel,
  isOpenChannel,
  isPrivateChannel,
  sortChannelsByDisplayName,
} from '@/entities/channels/helpers';
import { getAllChannels, getChannelsInTeam, getDefaultChannel } from '@/entities/channels/selectors';
import { getDirectChannels } from '@/entities/channels/sidebar';
import type { StoreState } from '@/store/state';

// The channels that something can be shared into: those of the chosen team, and all conversations.

export const getChannelIdsForExtensionTeam = createIdsSelector(
  [(state: StoreState) => getChannelsInTeam(state)[state.views.extension.selectedTeamId]],
  (ids) => [...(ids ?? [])],
);

const sorted = (channels: readonly ChannelRecord[], locale: string | undefined) =>
  [...channels].sort((a, b) => sortChannelsByDisplayName(locale || 'en', a, b));

const sortedThat = (accepts: (channel: ChannelRecord) => boolean) =>
  createSelector(
    [getChannelIdsForExtensionTeam, getAllChannels, getMyChannelMemberships, getCurrentUser],
    (ids, channels, myMembers, user): ChannelRecord[] => {
      const mine = ids.flatMap((id) => (myMembers[id] && channels[id]) || []);
      return user ? sorted(mine.filter(accepts), user.locale) : [];
    },
  );

export const getExtensionSortedPublicChannels = sortedThat(isOpenChannel);
export const getExtensionSortedPrivateChannels = sortedThat(isPrivateChannel);
/** Nobody can write to people who are gone. Those that the store does not know yet may well be there. */
export const getExtensionSortedDirectChannels = createSelector(
  [getDirectChannels, getUsers, getCurrentUser],
  (channels, users, user) => {
    if (!user) return [];
    const teammateOf = ({ name }: ChannelRecord) => users[getUserIdFromChannelName(user.id, name)];
    const isThere = (channel: ChannelRecord) => !isDirectChannel(channel) || !teammateOf(channel)?.delete_at;
    return sorted(channels.filter(isThere), user.locale);
  },
);

/**
 * Where the user was last, as long as messages can be written there; boards take bulletins. The channel of a company can
 * be open while another team is the current one.
 */
export function getFirstTarget(state: StoreState): { teamId: string; channelId: string } {
  const teamId = getCurrentTeamId(state);
  const channels = getAllChannels(state);
  const last = [getCurrentChannelId(state), ...(state.views.team.lastChannelForTeam[teamId] ?? [])];
  const usable = last
    .flatMap((id) => channels[id] ?? [])
    .find((channel) => !isArchivedChannel(channel) && channel.type !== General.BB_CHANNEL);
  const channel = usable ?? getDefaultChannel(state);
  return { teamId: channel?.team_id || teamId, channelId: channel?.id ?? '' };
}

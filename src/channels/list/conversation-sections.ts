import { General } from '@/client/constants/general';
import { createIdsSelector } from '@/common/selectors';
import { getLastActivityAt } from '@/entities/channels/helpers';
import { getAllChannels } from '@/entities/channels/selectors';
import { getUnreadChannels } from '@/entities/channels/sidebar';
import { getLastPostPerChannel } from '@/entities/posts/selectors';
import { getCurrentCompanyTeamId, getCurrentTeamId } from '@/entities/teams/selectors';
import { isTablet } from '@/platform/device';
import type { StoreState } from '@/store/state';

const { GENERAL } = General.STATIC_CHANNEL_NAMES;

/** The conversations, and the channels of the current team, with the newest activity first. */
export const getDirectChannelIds = createIdsSelector(
  [getAllChannels, getCurrentTeamId, getLastPostPerChannel],
  (channels, teamId, lastPosts) =>
    Object.values(channels)
      .filter(({ team_id, name, type }) => {
        const isListed = team_id === teamId || !team_id;
        return isListed && name !== GENERAL && type !== General.BB_CHANNEL;
      })
      .map((channel) => ({ id: channel.id, activity: getLastActivityAt(lastPosts, channel) }))
      .sort((a, b) => b.activity - a.activity)
      .map(({ id }) => id),
);

/** The channels that everyone of a team or company is in. */
export const getGeneralChannelIds = createIdsSelector(
  [getAllChannels, getCurrentTeamId, getCurrentCompanyTeamId],
  (channels, teamId, companyTeamId) =>
    Object.values(channels)
      .filter(({ name, team_id }) => name === GENERAL && (team_id === teamId || team_id === companyTeamId))
      .map(({ id }) => id),
);

const getKeptUnread = (state: StoreState) => (isTablet ? state.views.channel.keepChannelIdAsUnread : null);

export const getUnreadIds = createIdsSelector(
  [(state: StoreState) => getUnreadChannels(state, getKeptUnread(state))],
  (channels) => channels.filter(({ type }) => type !== General.BB_CHANNEL).map(({ id }) => id),
);

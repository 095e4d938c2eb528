import { createSelector } from 'reselect';
import { General } from '@/client/constants/general';
import { createIdsSelector } from '@/common/selectors';
import { getAllChannels } from '@/entities/channels/selectors';
import { getUnreadChannels } from '@/entities/channels/sidebar';
import { getAllPosts } from '@/entities/posts/selectors';
import { getCurrentCompanyTeamId, getCurrentTeamId } from '@/entities/teams/selectors';
import { isTablet } from '@/platform/device';
import type { StoreState } from '@/store/state';

const { GENERAL } = General.STATIC_CHANNEL_NAMES;

/** When somebody last wrote, by channel. The records of channels know only of what came before they were loaded. */
const getLastPostTimes = createSelector([getAllPosts], (posts) => {
  const times = new Map<string, number>();
  for (const post of Object.values(posts)) {
    if (post && post.create_at > (times.get(post.channel_id) ?? 0)) times.set(post.channel_id, post.create_at);
  }
  return times;
});

/** The conversations, and the channels of the current team, with the newest activity first. */
export const getDirectChannelIds = createIdsSelector(
  [getAllChannels, getCurrentTeamId, getLastPostTimes],
  (channels, teamId, lastPostTimes) =>
    Object.values(channels)
      .filter(({ team_id, name, type }) => {
        const isListed = team_id === teamId || !team_id;
        return isListed && name !== GENERAL && type !== General.BB_CHANNEL;
      })
      .map(({ id, last_post_at }) => ({ id, activity: Math.max(last_post_at, lastPostTimes.get(id) ?? 0) }))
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

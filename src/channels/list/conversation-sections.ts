import { General } from '@/client/constants/general';
import type { ChannelRecord, Dict } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getAllChannels, getChannelsInTeam } from '@/entities/channels/selectors';
import { getUnreadChannels } from '@/entities/channels/sidebar';
import { getCurrentCompanyTeamId, getCurrentTeamId } from '@/entities/teams/selectors';
import { isTablet } from '@/platform/device';
import type { IdSets, StoreState } from '@/store/state';

const { GENERAL } = General.STATIC_CHANNEL_NAMES;

/** The records of channels know only of what was written before they were loaded. */
const getLastPostTimes = (state: StoreState) => state.entities.posts.lastPostTimes;

const channelsOf = (channels: Dict<ChannelRecord>, byTeam: IdSets, teamIds: string[]): ChannelRecord[] =>
  [...new Set(teamIds)].flatMap((teamId) => [...(byTeam[teamId] ?? [])].flatMap((id) => channels[id] ?? []));

/** The conversations, which belong to no team, and the channels of the current team, with the newest activity first. */
export const getDirectChannelIds = createIdsSelector(
  [getAllChannels, getChannelsInTeam, getCurrentTeamId, getLastPostTimes],
  (channels, byTeam, teamId, lastPostTimes) =>
    channelsOf(channels, byTeam, ['', teamId])
      .filter(({ name, type }) => name !== GENERAL && type !== General.BB_CHANNEL)
      .map(({ id, last_post_at }) => ({ id, activity: Math.max(last_post_at, lastPostTimes[id] ?? 0) }))
      .sort((a, b) => b.activity - a.activity)
      .map(({ id }) => id),
);

/** The channels that everyone of a team or company is in. */
export const getGeneralChannelIds = createIdsSelector(
  [getAllChannels, getChannelsInTeam, getCurrentTeamId, getCurrentCompanyTeamId],
  (channels, byTeam, teamId, companyTeamId) =>
    channelsOf(channels, byTeam, [teamId, companyTeamId])
      .filter(({ name, team_id }) => name === GENERAL && team_id)
      .map(({ id }) => id),
);

const getKeptUnread = (state: StoreState) => (isTablet ? state.views.channel.keepChannelIdAsUnread : null);

export const getUnreadIds = createIdsSelector(
  [(state: StoreState) => getUnreadChannels(state, getKeptUnread(state))],
  (channels) => channels.filter(({ type }) => type !== General.BB_CHANNEL).map(({ id }) => id),
);

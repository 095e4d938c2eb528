import { createSelector } from 'reselect';
import { General } from '@/client/constants/general';
import { getSubscribedChannels } from '@/entities/channels/selectors';
import { getCurrentCompanyTeamId } from '@/entities/teams/selectors';

/** The boards that the user can write on: that of the own company, and the topics that are open to everybody. */
export const getFollowedTopics = createSelector(
  [getSubscribedChannels, getCurrentCompanyTeamId],
  (subscribed, companyTeamId) => {
    const channels = Object.values(subscribed);
    const companyChannel = channels.find(
      ({ team_id, name }) =>
        companyTeamId !== '' && team_id === companyTeamId && name === General.STATIC_CHANNEL_NAMES.BULLETIN,
    );
    return { companyChannel, topics: channels.filter((channel) => channel !== companyChannel) };
  },
);

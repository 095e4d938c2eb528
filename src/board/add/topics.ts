import { createSelector } from 'reselect';
import { getCurrentCompanyTeamId } from '@/entities/base';
import { isTeamBoard } from '@/entities/channels/helpers';
import { getSubscribedChannels } from '@/entities/channels/selectors';

/** The boards that the user can write on: that of the own company, and the topics that are open to everybody. */
export const getFollowedTopics = createSelector(
  [getSubscribedChannels, getCurrentCompanyTeamId],
  (subscribed, companyTeamId) => {
    const channels = Object.values(subscribed);
    const companyChannel = channels.find((channel) => isTeamBoard(channel, companyTeamId));
    return { companyChannel, topics: channels.filter((channel) => channel !== companyChannel) };
  },
);

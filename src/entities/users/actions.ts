import type { Thunk } from '@/client/actions/types';
import {
  getUserIdFromChannelName,
  isDirectChannel,
  isGroupChannel,
  isUnreadChannel,
} from '@/entities/channels/helpers';
import { isDirectChannelVisible, isGroupChannelVisible } from '@/entities/channels/visibility';
import { getConfig } from '@/entities/general/selectors';
import {
  makeDirectChannelVisibleIfNecessary,
  makeGroupMessageVisibleIfNecessary,
} from '@/entities/preferences/actions';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { getCurrentUserId, getMyChannelMemberships, getUsers } from '@/entities/users/base';

export * from '@/entities/users/changes';
export * from '@/entities/users/profiles';
export * from '@/entities/users/sessions';
export * from '@/entities/users/sign-in';
export * from '@/entities/users/statuses';

/** Shows the hidden conversations again in which something new waits for the user. */
export const loadProfilesForDirect = (): Thunk<true> => async (dispatch, getState) => {
  const state = getState();
  const config = getConfig(state);
  const preferences = getMyPreferences(state);
  const memberships = getMyChannelMemberships(state);

  for (const channel of Object.values(state.entities.channels.channels)) {
    const membership = memberships[channel.id];
    if (!membership) continue;
    const isUnread = isUnreadChannel(memberships, channel);

    if (isDirectChannel(channel) && membership.mention_count > 0) {
      const otherId = getUserIdFromChannelName(getCurrentUserId(state), channel.name);
      const other = getUsers(state)[otherId] ?? otherId;
      if (!isDirectChannelVisible(other, config, preferences, channel, null, isUnread)) {
        void dispatch(makeDirectChannelVisibleIfNecessary(otherId));
      }
    } else if (
      isGroupChannel(channel) &&
      (membership.mention_count > 0 || membership.msg_count < channel.total_msg_count) &&
      !isGroupChannelVisible(config, preferences, channel, null, isUnread)
    ) {
      void dispatch(makeGroupMessageVisibleIfNecessary(channel.id));
    }
  }
  return { data: true };
};

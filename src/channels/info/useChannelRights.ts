import { shallowEqual, useSelector } from 'react-redux';
import { getCurrentUser } from '@/entities/base';
import { type CompletedChannel, isDefault, isDirectChannel, isGroupChannel } from '@/entities/channels/helpers';
import { showDeleteOption, showManagementOptions } from '@/entities/channels/permissions';
import { canManageMembersOf, getChannel, getMyChannelMember, isChannelReadOnly } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { isAdmin, isChannelAdmin, isSystemAdmin } from '@/entities/roles/helpers';
import { getCurrentTeamMembership } from '@/entities/teams/selectors';
import { isGuest } from '@/entities/users/helpers';
import type { StoreState } from '@/store/state';

/** What the user may do with a channel. */
function getRights(state: StoreState, channel: CompletedChannel) {
  const user = getCurrentUser(state);
  const roles = [
    getCurrentTeamMembership(state)?.roles,
    getMyChannelMember(state, channel.id)?.roles,
    user?.roles,
  ].join(' ');
  const rank = [isAdmin(roles), isSystemAdmin(roles), isChannelAdmin(roles)] as const;
  const config = getConfig(state);
  const isPersonal = isDirectChannel(channel) || isGroupChannel(channel);
  const isMember = !isGuest(user);
  const canLeave = isMember && !isPersonal && !isDefault(channel);
  return {
    isGuest: !isMember,
    canLeave,
    canManageUsers: !channel.group_constrained && canManageMembersOf(state, channel.id),
    canEdit:
      isMember &&
      !channel.delete_at &&
      !isChannelReadOnly(state, channel) &&
      showManagementOptions(state, config, channel, ...rank),
    canArchive: canLeave && !channel.delete_at && showDeleteOption(state, config, channel, ...rank),
  };
}

const NO_RIGHTS = { isGuest: true, canLeave: false, canManageUsers: false, canEdit: false, canArchive: false };

export function useChannelRights(channelId: string): typeof NO_RIGHTS {
  return useSelector((state: StoreState) => {
    const channel = getChannel(state, channelId);
    return channel ? getRights(state, channel) : NO_RIGHTS;
  }, shallowEqual);
}

import { General } from '@/client/constants/general';
import { Permissions } from '@/client/constants/permissions';
import type { ChannelMembership, ChannelRecord, ClientConfig, TeamMembership, UserRecord } from '@/client/records';
import { isDefault, isDirectChannel, isGroupChannel, isPrivateChannel } from '@/entities/channels/helpers';
import { hasNewPermissions } from '@/entities/general/selectors';
import { isAdmin, isChannelAdmin, isSystemAdmin, rolesIncludePermission } from '@/entities/roles/helpers';
import { haveIChannelPermission, haveITeamPermission } from '@/entities/roles/selectors';
import type { StoreState } from '@/store/state';

// Servers with roles grant permissions by name; older ones name in their configuration who may do something.

type Rank = { isSystemAdmin: boolean; isAdmin: boolean; isChannelAdmin: boolean };
/** What open and private channels ask for. Channels of other types ask for nothing. */
type Rule = Record<string, { permission: string; setting: string }>;

const { OPEN_CHANNEL, PRIVATE_CHANNEL } = General;

const creation: Rule = {
  [OPEN_CHANNEL]: { permission: Permissions.CREATE_PUBLIC_CHANNEL, setting: 'RestrictPublicChannelCreation' },
  [PRIVATE_CHANNEL]: { permission: Permissions.CREATE_PRIVATE_CHANNEL, setting: 'RestrictPrivateChannelCreation' },
};
const management: Rule = {
  [OPEN_CHANNEL]: {
    permission: Permissions.MANAGE_PUBLIC_CHANNEL_PROPERTIES,
    setting: 'RestrictPublicChannelManagement',
  },
  [PRIVATE_CHANNEL]: {
    permission: Permissions.MANAGE_PRIVATE_CHANNEL_PROPERTIES,
    setting: 'RestrictPrivateChannelManagement',
  },
};
const deletion: Rule = {
  [OPEN_CHANNEL]: { permission: Permissions.DELETE_PUBLIC_CHANNEL, setting: 'RestrictPublicChannelDeletion' },
  [PRIVATE_CHANNEL]: { permission: Permissions.DELETE_PRIVATE_CHANNEL, setting: 'RestrictPrivateChannelDeletion' },
};

function isRankHighEnough(required: string | undefined, rank: Rank): boolean {
  switch (required) {
    case General.PERMISSIONS_SYSTEM_ADMIN:
      return rank.isSystemAdmin;
    case General.PERMISSIONS_TEAM_ADMIN:
      return rank.isAdmin;
    case General.PERMISSIONS_CHANNEL_ADMIN:
      return rank.isChannelAdmin || rank.isAdmin;
    default:
      return true;
  }
}

export function showCreateOption(
  state: StoreState,
  config: ClientConfig,
  teamId: string,
  channelType: string,
  isAdminOfTeam: boolean,
  isAdminOfSystem: boolean,
): boolean {
  const asked = creation[channelType];
  if (!asked) return true;
  if (hasNewPermissions(state)) return haveITeamPermission(state, { team: teamId, permission: asked.permission });
  // A new channel has no administrator yet, so that value of the setting restricts nobody.
  return isRankHighEnough(config[asked.setting], {
    isSystemAdmin: isAdminOfSystem,
    isAdmin: isAdminOfTeam,
    isChannelAdmin: true,
  });
}

const mayChange =
  (rule: Rule) =>
  (
    state: StoreState,
    config: ClientConfig,
    channel: ChannelRecord,
    isAdminOfTeam: boolean,
    isAdminOfSystem: boolean,
    isAdminOfChannel: boolean,
  ): boolean => {
    const asked = rule[channel.type];
    if (!asked) return true;
    if (hasNewPermissions(state)) {
      const place = { team: channel.team_id, channel: channel.id };
      return haveIChannelPermission(state, { ...place, permission: asked.permission });
    }
    const rank = { isSystemAdmin: isAdminOfSystem, isAdmin: isAdminOfTeam, isChannelAdmin: isAdminOfChannel };
    return isRankHighEnough(config[asked.setting], rank);
  };

/** Whether the user may edit the channel. */
export const showManagementOptions = mayChange(management);
/** Whether the user may archive the channel. */
export const showDeleteOption = mayChange(deletion);

export function canManageMembersOldPermissions(
  channel: ChannelRecord,
  user: Pick<UserRecord, 'roles'>,
  teamMembership: Partial<TeamMembership> | undefined,
  channelMembership: Partial<ChannelMembership> | undefined,
  config: ClientConfig,
): boolean {
  if (isDirectChannel(channel) || isGroupChannel(channel) || isDefault(channel)) return false;
  if (!isPrivateChannel(channel)) return true;
  const roles = user.roles ?? '';
  return isRankHighEnough(config.RestrictPrivateChannelManageMembers, {
    isSystemAdmin: isSystemAdmin(roles),
    isAdmin: isSystemAdmin(roles) || rolesIncludePermission(teamMembership?.roles ?? '', General.TEAM_ADMIN_ROLE),
    isChannelAdmin: isAdmin(roles) || isChannelAdmin(channelMembership?.roles ?? ''),
  });
}

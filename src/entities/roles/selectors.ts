import { createSelector } from 'reselect';
import type { Dict, RoleRecord } from '@/client/records';
import { listToMap } from '@/common/list-maps';
import { getCurrentTeamId, getTeamMemberships } from '@/entities/teams/base';
import { getCurrentChannelId, getCurrentUser, getMyChannelMemberships } from '@/entities/users/base';
import type { StoreState } from '@/store/state';

type RoleNames = ReadonlySet<string>;
type PermissionSet = ReadonlySet<string>;

const NO_ROLES: RoleNames = new Set();

export const getRoles = (state: StoreState): Dict<RoleRecord> => state.entities.roles.roles;
export const getRolesById = createSelector([getRoles], (roles) => listToMap(Object.values(roles)));

/**
 * The permissions of the roles that a record names and those that already hold further up. A role that is not loaded
 * adds none. Memberships change with every message and their roles hardly ever, so the text itself is what counts.
 */
function unite(roles: Dict<RoleRecord>, names: string | undefined, inherited?: PermissionSet): PermissionSet {
  const permissions = new Set(inherited);
  for (const name of names?.split(' ') ?? []) {
    for (const permission of roles[name]?.permissions ?? []) permissions.add(permission);
  }
  return permissions;
}

const namesByPlace = (memberships: Dict<{ roles: string }>): Dict<RoleNames> =>
  Object.fromEntries(
    Object.entries(memberships).flatMap(([id, { roles }]) => (roles ? [[id, new Set(roles.split(' '))]] : [])),
  );

const getSystemRoles = (state: StoreState): string | undefined => getCurrentUser(state)?.roles;

export const getMySystemRoles = createSelector(
  [getSystemRoles],
  (roles): RoleNames => (roles === undefined ? NO_ROLES : new Set(roles.split(' '))),
);
export const getMyTeamRoles = createSelector([getTeamMemberships], namesByPlace);
export const getMyChannelRoles = createSelector([getMyChannelMemberships], namesByPlace);
export const getMyRoles = createSelector(
  [getMySystemRoles, getMyTeamRoles, getMyChannelRoles],
  (system, team, channel) => ({ system, team, channel }),
);

export const getMySystemPermissions = createSelector([getRoles, getSystemRoles], (roles, names) => unite(roles, names));

type InTeam = { team: string };
type InChannel = { team: string; channel: string };
type Asked = { permission: string };

export const getMyTeamPermissions = createSelector(
  [
    getRoles,
    (state: StoreState, { team }: InTeam) => getTeamMemberships(state)[team]?.roles,
    (state: StoreState) => getMySystemPermissions(state),
  ],
  unite,
);

export const getMyChannelPermissions = createSelector(
  [
    getRoles,
    (state: StoreState, { channel }: InChannel) => getMyChannelMemberships(state)[channel]?.roles,
    (state: StoreState, { team }: InChannel) => getMyTeamPermissions(state, { team }),
  ],
  unite,
);

export const getMyCurrentTeamPermissions = (state: StoreState): PermissionSet =>
  getMyTeamPermissions(state, { team: getCurrentTeamId(state) });
export const getMyCurrentChannelPermissions = (state: StoreState): PermissionSet =>
  getMyChannelPermissions(state, { team: getCurrentTeamId(state), channel: getCurrentChannelId(state) });

export const haveISystemPermission = (state: StoreState, { permission }: Asked): boolean =>
  getMySystemPermissions(state).has(permission);
export const haveITeamPermission = (state: StoreState, { team, permission }: InTeam & Asked): boolean =>
  getMyTeamPermissions(state, { team }).has(permission);
export const haveIChannelPermission = (state: StoreState, { team, channel, permission }: InChannel & Asked): boolean =>
  getMyChannelPermissions(state, { team, channel }).has(permission);
export const haveICurrentTeamPermission = (state: StoreState, { permission }: Asked): boolean =>
  getMyCurrentTeamPermissions(state).has(permission);
export const haveICurrentChannelPermission = (state: StoreState, { permission }: Asked): boolean =>
  getMyCurrentChannelPermissions(state).has(permission);

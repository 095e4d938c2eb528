import { createSelector } from 'reselect';
import type { Dict, RoleRecord } from '@/client/records';
import { getCurrentUser, getMyChannelMemberships, getTeamMemberships } from '@/entities/base';
import type { StoreState } from '@/store/state';

export type PermissionSet = ReadonlySet<string>;

export const getRoles = (state: StoreState): Dict<RoleRecord> => state.entities.roles.roles;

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

export const getSystemRoles = (state: StoreState): string | undefined => getCurrentUser(state)?.roles;

export const getMySystemPermissions = createSelector([getRoles, getSystemRoles], (roles, names) => unite(roles, names));

type InTeam = { team: string };
type InChannel = { team: string; channel: string };
export type Asked = { permission: string };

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

export const haveISystemPermission = (state: StoreState, { permission }: Asked): boolean =>
  getMySystemPermissions(state).has(permission);
export const haveITeamPermission = (state: StoreState, { team, permission }: InTeam & Asked): boolean =>
  getMyTeamPermissions(state, { team }).has(permission);
export const haveIChannelPermission = (state: StoreState, { team, channel, permission }: InChannel & Asked): boolean =>
  getMyChannelPermissions(state, { team, channel }).has(permission);

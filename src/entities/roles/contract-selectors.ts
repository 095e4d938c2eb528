import { createSelector } from 'reselect';
import type { Dict } from '@/client/records';
import { listToMap } from '@/common/list-maps';
import { getCurrentChannelId, getCurrentTeamId, getMyChannelMemberships, getTeamMemberships } from '@/entities/base';
import {
  type Asked,
  getMyChannelPermissions,
  getMyTeamPermissions,
  getRoles,
  getSystemRoles,
  type PermissionSet,
} from '@/entities/roles/selectors';
import type { StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

type RoleNames = ReadonlySet<string>;

const NO_ROLES: RoleNames = new Set();
export const getRolesById = createSelector([getRoles], (roles) => listToMap(Object.values(roles)));

const namesByPlace = (memberships: Dict<{ roles: string }>): Dict<RoleNames> =>
  Object.fromEntries(
    Object.entries(memberships).flatMap(([id, { roles }]) => (roles ? [[id, new Set(roles.split(' '))]] : [])),
  );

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

export const getMyCurrentTeamPermissions = (state: StoreState): PermissionSet =>
  getMyTeamPermissions(state, { team: getCurrentTeamId(state) });

export const getMyCurrentChannelPermissions = (state: StoreState): PermissionSet =>
  getMyChannelPermissions(state, { team: getCurrentTeamId(state), channel: getCurrentChannelId(state) });

export const haveICurrentTeamPermission = (state: StoreState, { permission }: Asked): boolean =>
  getMyCurrentTeamPermissions(state).has(permission);

export const haveICurrentChannelPermission = (state: StoreState, { permission }: Asked): boolean =>
  getMyCurrentChannelPermissions(state).has(permission);

import { RoleTypes } from '@/client/action-types/users';
import { bindClientFunc } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { Dict, RoleRecord } from '@/client/records';
import { getRoles } from '@/entities/roles/selectors';

export const getRolesByNames = (names: string[]) =>
  bindClientFunc({
    clientFunc: Client4.getRolesByNames,
    onRequest: RoleTypes.ROLES_BY_NAMES_REQUEST,
    onSuccess: [RoleTypes.RECEIVED_ROLES, RoleTypes.ROLES_BY_NAMES_SUCCESS],
    onFailure: RoleTypes.ROLES_BY_NAMES_FAILURE,
    params: [names],
  });

/** Asks for the roles that the store lacks. Whoever stores a membership or the current user calls it. */
export const loadRolesIfNeeded =
  (roleNames: Iterable<string>): Thunk<Dict<RoleRecord> | RoleRecord[]> =>
  async (dispatch, getState) => {
    const stored = getRoles(getState());
    const missing = [...roleNames].filter((name) => name.trim() && !stored[name]);
    return missing.length ? dispatch(getRolesByNames(missing)) : { data: stored };
  };

/** Loads the roles that users or memberships name. */
export const loadRolesOf = (...holders: { roles?: string }[]) =>
  loadRolesIfNeeded(new Set(holders.flatMap(({ roles }) => roles?.split(' ') ?? [])));

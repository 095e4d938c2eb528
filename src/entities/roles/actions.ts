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

export const getRoleByName = (name: string) =>
  bindClientFunc({
    clientFunc: Client4.getRoleByName,
    onRequest: RoleTypes.ROLE_BY_NAME_REQUEST,
    onSuccess: [RoleTypes.RECEIVED_ROLE, RoleTypes.ROLE_BY_NAME_SUCCESS],
    onFailure: RoleTypes.ROLE_BY_NAME_FAILURE,
    params: [name],
  });

export const getRole = (roleId: string) =>
  bindClientFunc({
    clientFunc: Client4.getRole,
    onRequest: RoleTypes.ROLE_BY_ID_REQUEST,
    onSuccess: [RoleTypes.RECEIVED_ROLE, RoleTypes.ROLE_BY_ID_SUCCESS],
    onFailure: RoleTypes.ROLE_BY_ID_FAILURE,
    params: [roleId],
  });

export const editRole = (role: Partial<RoleRecord> & { id: string }) =>
  bindClientFunc({
    clientFunc: Client4.patchRole,
    onRequest: RoleTypes.EDIT_ROLE_REQUEST,
    onSuccess: [RoleTypes.RECEIVED_ROLE, RoleTypes.EDIT_ROLE_SUCCESS],
    onFailure: RoleTypes.EDIT_ROLE_FAILURE,
    params: [role.id, role],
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

import { RoleTypes } from '@/client/action-types/users';
import { bindClientFunc } from '@/client/actions/helpers';
import { Client4 } from '@/client/client4';
import type { RoleRecord } from '@/client/records';

// Operations that the app offers to callers outside its own screens.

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

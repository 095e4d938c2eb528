import { RoleTypes, UserTypes } from '@/client/action-types/users';
import type { Dict, RoleRecord } from '@/client/records';
import { combine, keyReducer } from '@/store/reducers/create';
import { omit, put, putAll } from '@/store/reducers/maps';
import type { RolesState } from '@/store/state';

export const roles = combine<RolesState>({
  roles: keyReducer<Dict<RoleRecord>>(
    {},
    {
      [RoleTypes.RECEIVED_ROLES]: (state, { data = [] }) => putAll(state, data, (role) => role.name),
      [RoleTypes.RECEIVED_ROLE]: (state, { data }) => (data ? put(state, data.name, data) : state),
      [RoleTypes.ROLE_DELETED]: (state, { data }) => (data ? omit(state, data.name) : state),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  pending: keyReducer<Set<string>>(new Set(), {
    [RoleTypes.SET_PENDING_ROLES]: (_, { data }) => data,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
});

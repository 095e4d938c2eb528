import { AdminTypes } from '@/client/action-types/admin';
import { UserTypes } from '@/client/action-types/users';
import type { Dict } from '@/client/records';
import { each, keyReducer, type With } from '@/store/reducers/create';
import { putAll } from '@/store/reducers/maps';
import { patch } from '@/store/reducers/records';
import type { LdapGroup } from '@/store/state';

type GroupKey = With<{ data: string }>;

export const ldapGroups = keyReducer<Dict<LdapGroup>>(
  {},
  {
    [AdminTypes.RECEIVED_LDAP_GROUPS]: (_, { data }) => putAll({}, data.groups, (group) => group.primary_key),
    [AdminTypes.LINKED_LDAP_GROUP]: (state, { data }) =>
      data.primary_key in state ? { ...state, [data.primary_key]: data } : state,
    [AdminTypes.UNLINKED_LDAP_GROUP]: (state, { data }) =>
      patch(state, data, () => ({ corvane_group_id: null, has_syncables: null, failed: false })),
    ...each<Dict<LdapGroup>>(
      [AdminTypes.LINK_LDAP_GROUP_FAILURE, AdminTypes.UNLINK_LDAP_GROUP_FAILURE],
      (state, { data }: GroupKey) => patch(state, data, () => ({ failed: true })),
    ),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

export const ldapGroupsCount = keyReducer<number | null>(null, {
  [AdminTypes.RECEIVED_LDAP_GROUPS]: (_, { data }) => data.count,
  [UserTypes.LOGOUT_SUCCESS]: () => 0,
});

import { SchemeTypes } from '@/client/action-types/teams';
import { UserTypes } from '@/client/action-types/users';
import type { Dict } from '@/client/records';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { omit, put, putAll } from '@/store/reducers/maps';
import type { SchemeRecord, SchemesState } from '@/store/state';

export const schemes = combine<SchemesState>({
  schemes: keyReducer<Dict<SchemeRecord>>(
    {},
    {
      ...each<Dict<SchemeRecord>>(
        [SchemeTypes.CREATED_SCHEME, SchemeTypes.PATCHED_SCHEME, SchemeTypes.RECEIVED_SCHEME],
        (state, { data }: With<{ data: SchemeRecord }>) => put(state, data.id, data),
      ),
      [SchemeTypes.RECEIVED_SCHEMES]: (state, { data }) => putAll(state, data, (scheme) => scheme.id),
      [SchemeTypes.DELETED_SCHEME]: (state, { data }) => omit(state, data.schemeId),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
});

import { AlertTypes } from '@/client/action-types/general';
import { UserTypes } from '@/client/action-types/users';
import { combine, keyReducer } from '@/store/reducers/create';
import type { AlertsState } from '@/store/state';

export const alerts = combine<AlertsState>({
  /** Newest first. */
  alertStack: keyReducer<unknown[]>([], {
    [AlertTypes.PUSH_ALERT]: (state, { data }) => [data, ...state],
    [AlertTypes.CLEAR_ALERT]: (state) => (state.length ? state.slice(1) : state),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
});

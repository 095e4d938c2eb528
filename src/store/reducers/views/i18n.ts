import { UserTypes } from '@/client/action-types/users';
import { locales } from '@/platform/device';
import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const i18n = combine<ViewsState['i18n']>({
  locale: keyReducer<string>(locales[0]?.languageCode ?? '', {
    [UserTypes.RECEIVED_ME]: (state, { data, payload }) => (data ?? payload)?.locale || state,
  }),
});

import { UserTypes } from '@/client/action-types/users';
import type { UserRecord } from '@/client/records';
import { locales } from '@/platform/device';
import { combine, keyReducer, type With } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const i18n = combine<ViewsState['i18n']>({
  locale: keyReducer<string>(locales[0]?.languageCode ?? '', {
    [UserTypes.RECEIVED_ME]: (state, { data, payload }: With<{ data?: UserRecord; payload?: UserRecord }>) =>
      (data ?? payload)?.locale || state,
  }),
});

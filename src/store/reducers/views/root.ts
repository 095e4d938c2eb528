import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import { combine, each, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const root = combine<ViewsState['root']>({
  deepLinkURL: keyReducer<string>('', {
    [ViewTypes.SET_DEEP_LINK_URL]: (_, { url }) => url,
  }),
  hydrationComplete: keyReducer<boolean>(
    false,
    each([General.REHYDRATED, General.STORE_REHYDRATION_COMPLETE], () => true),
  ),
});

import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const root = combine<ViewsState['root']>({
  deepLinkURL: keyReducer<string>('', {}),
  hydrationComplete: keyReducer<boolean>(false, {}),
});

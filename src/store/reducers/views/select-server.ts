import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const selectServer = combine<ViewsState['selectServer']>({
  serverUrl: keyReducer<string>('', {}),
});

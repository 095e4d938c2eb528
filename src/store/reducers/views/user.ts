import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const user = combine<ViewsState['user']>({
  profileImageUri: keyReducer<string>('', {}),
});

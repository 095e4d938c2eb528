import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const i18n = combine<ViewsState['i18n']>({
  locale: keyReducer<string>('', {}),
});

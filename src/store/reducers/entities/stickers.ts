import { combine, keyReducer } from '@/store/reducers/create';
import type { StickersState } from '@/store/state';

export const stickers = combine<StickersState>({
  stickers: keyReducer<StickersState['stickers']>({}, {}),
});

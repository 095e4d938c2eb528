import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const sticker = combine<ViewsState['sticker']>({
  stickerPickerCustomPage: keyReducer<number>(0, {}),
  purchasingStickerPackId: keyReducer<string>('', {}),
});

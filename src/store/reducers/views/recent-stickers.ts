import { ViewTypes } from '@/client/constants/views';
import { keyReducer, type With } from '@/store/reducers/create';
import { toFront } from '@/store/reducers/lists';

export const recentStickers = keyReducer<string[]>([], {
  [ViewTypes.ADD_RECENT_STICKER]: (state, { sticker }: With<{ sticker: string }>) => toFront(state, sticker),
});

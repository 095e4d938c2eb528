import { ViewTypes } from '@/client/constants/views';
import { keyReducer } from '@/store/reducers/create';
import { toFront } from '@/store/reducers/lists';

export const recentStickers = keyReducer<string[]>([], {
  [ViewTypes.ADD_RECENT_STICKER]: (state, { sticker }) => toFront(state, sticker),
});

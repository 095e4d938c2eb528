import { ViewTypes } from '@/client/constants/views';
import { keyReducer } from '@/store/reducers/create';
import { toFront } from '@/store/reducers/lists';

export const recentEmojis = keyReducer<string[]>([], {
  [ViewTypes.ADD_RECENT_EMOJI]: (state, { emoji }) => toFront(state, emoji),
});

import { ViewTypes } from '@/client/constants/views';
import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const emoji = combine<ViewsState['emoji']>({
  emojiPickerCustomPage: keyReducer<number>(0, {
    [ViewTypes.INCREMENT_EMOJI_PICKER_PAGE]: (state) => state + 1,
  }),
});

import { UserTypes } from '@/client/action-types/users';
import { ViewTypes } from '@/client/constants/views';
import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const sticker = combine<ViewsState['sticker']>({
  stickerPickerCustomPage: keyReducer<number>(0, {
    [ViewTypes.INCREMENT_STICKER_PICKER_PAGE]: (state) => state + 1,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
  purchasingStickerPackId: keyReducer<string>('', {
    [ViewTypes.PURCHASE_STICKER_PACK]: (_, { packId }) => packId,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
});

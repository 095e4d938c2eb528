import type { Thunk } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import * as stickerActions from '@/entities/stickers/actions';

export const addRecentSticker = (stickerId: string) => ({ type: ViewTypes.ADD_RECENT_STICKER, sticker: stickerId });

/** Remembers which pack is on its way, and how it went stands among the requests. */
export const purchaseStickerPack =
  (packId: string): Thunk<{ packId: string }> =>
  async (dispatch) => {
    dispatch({ type: ViewTypes.PURCHASE_STICKER_PACK, packId });
    void dispatch(stickerActions.purchaseStickerPack(packId));
    return { data: { packId } };
  };

export const incrementStickerPickerPage = (): Thunk<true> => async (dispatch) => {
  dispatch({ type: ViewTypes.INCREMENT_STICKER_PICKER_PAGE });
  return { data: true };
};

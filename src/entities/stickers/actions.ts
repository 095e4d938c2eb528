import { StickerTypes } from '@/client/action-types/emoji';
import { bindClientFunc } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';

export const getStickers = (page = 0, perPage: number = General.PAGE_SIZE_DEFAULT) =>
  bindClientFunc({
    clientFunc: Client4.getStickers,
    onSuccess: StickerTypes.RECEIVED_STICKERS,
    params: [page, perPage],
  });

/** All of them, page by page: a pack can begin on one and end on the next. */
export const getAllStickers = (): Thunk<true> => async (dispatch) => {
  let first: string | undefined;
  for (let page = 0; ; page++) {
    const { data, error } = await dispatch(getStickers(page));
    if (error) return { error };
    const id = data[0]?.id;
    // A server that does not cut its list gives the same one each time.
    if (data.length < General.PAGE_SIZE_DEFAULT || id === first) return { data: true };
    first = id;
  }
};

/** Gives the user a pack. Its stickers then come again, marked as the user's own. Screens use the one in shell/chat. */
export const purchaseStickerPack =
  (packId: string): Thunk =>
  async (dispatch) => {
    const purchase = await dispatch(
      bindClientFunc({
        clientFunc: Client4.purchaseStickerPack,
        onRequest: StickerTypes.PURCHASE_STICKER_REQUEST,
        onSuccess: StickerTypes.PURCHASE_STICKER_SUCCESS,
        onFailure: StickerTypes.PURCHASE_STICKER_FAILURE,
        params: [packId],
      }),
    );
    if (!purchase.error) await dispatch(getAllStickers());
    return purchase;
  };

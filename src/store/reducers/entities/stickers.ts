import { StickerTypes } from '@/client/action-types/emoji';
import { UserTypes } from '@/client/action-types/users';
import type { Dict, StickerRecord } from '@/client/records';
import { combine, each, keyReducer } from '@/store/reducers/create';
import { fromPosts } from '@/store/reducers/entities/post-metadata';
import { put, putAll } from '@/store/reducers/maps';
import type { StickersState } from '@/store/state';

export const stickers = combine<StickersState>({
  stickers: keyReducer<Dict<StickerRecord>>(
    {},
    {
      [StickerTypes.RECEIVED_STICKERS]: (state, { data }) => putAll(state, data, (sticker) => sticker.id),
      [StickerTypes.RECEIVED_STICKER]: (state, { data }) => put(state, data.id, data),
      ...fromPosts((metadata) => metadata.stickers),
      ...each<Dict<StickerRecord>>([StickerTypes.CLEAR_STICKERS, UserTypes.LOGOUT_SUCCESS], 'initial'),
    },
  ),
});

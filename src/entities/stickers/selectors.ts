import { createSelector } from 'reselect';
import type { Dict, StickerRecord } from '@/client/records';
import { getConfig } from '@/entities/general/selectors';
import type { StoreState } from '@/store/state';

export type StickerPack = {
  id: string;
  name: string;
  description: string;
  price: number;
  stickers: StickerRecord[];
  /** The user has it, and can send its stickers. */
  isOwned: boolean;
};

const NO_STICKERS: Dict<StickerRecord> = {};

/** All stickers that are known, where the server offers any. */
export const getStickers = (state: StoreState): Dict<StickerRecord> =>
  getConfig(state).EnableCustomEmoji === 'true' ? state.entities.stickers.stickers : NO_STICKERS;

/** The packs by their id. Each sticker tells of its pack, so the first one speaks for all. */
export const getStickersBySection = createSelector([getStickers], (stickers): ReadonlyMap<string, StickerPack> => {
  const packs = new Map<string, StickerPack>();
  for (const sticker of Object.values(stickers)) {
    const { pack_id: id, pack_name: name, pack_description: description, pack_price: price, user_id } = sticker;
    if (!id) continue;
    const pack = packs.get(id);
    if (pack) pack.stickers.push(sticker);
    else packs.set(id, { id, name, description, price, stickers: [sticker], isOwned: Boolean(user_id) });
  }
  return packs;
});

import type { CustomEmojiRecord, StatusOk, StickerRecord } from '@/client/records';
import type { RestCore } from '@/client/rest/rest-core';
import { segment } from '@/client/rest/routes';
import { buildQueryString } from '@/common/query';
import { type FilePart, Form } from '@/platform/http';

export const emojiOperations = (rest: RestCore) => ({
  createCustomEmoji: (emoji: { name: string; creator_id: string }, image: FilePart) => {
    const form = new Form();
    form.append('image', image);
    form.append('emoji', JSON.stringify(emoji));
    return rest.postForm<CustomEmojiRecord>(rest.getEmojisRoute(), form);
  },
  getCustomEmoji: (emojiId: string) => rest.get<CustomEmojiRecord>(rest.getEmojiRoute(emojiId)),
  getCustomEmojiByName: (name: string) => rest.get<CustomEmojiRecord>(`${rest.getEmojisRoute()}/name/${segment(name)}`),
  getCustomEmojis: (page = 0, perPage = 60, sort = '') =>
    rest.get<CustomEmojiRecord[]>(rest.getEmojisRoute() + buildQueryString({ page, per_page: perPage, sort })),
  deleteCustomEmoji: (emojiId: string) => rest.delete<StatusOk>(rest.getEmojiRoute(emojiId)),
  searchCustomEmoji: (term: string, options: { prefix_only?: boolean } = {}) =>
    rest.post<CustomEmojiRecord[]>(`${rest.getEmojisRoute()}/search`, { term, ...options }),
  autocompleteCustomEmoji: (name: string) =>
    rest.get<CustomEmojiRecord[]>(`${rest.getEmojisRoute()}/autocomplete${buildQueryString({ name })}`),
  /** `code` is the file name of the picture. */
  getSystemEmojiImageUrl: (code: string) => `${rest.url}/static/emoji/${segment(code)}.png`,
  getCustomEmojiImageUrl: (emojiId: string) => `${rest.getEmojiRoute(emojiId)}/image`,

  getStickers: (page = 0, perPage = 60) =>
    rest.get<StickerRecord[]>(rest.getStickersRoute() + buildQueryString({ page, per_page: perPage })),
  purchaseStickerPack: (packId: string) => rest.post<unknown>(rest.getStickerPackRoute(packId)),
  getStickerImageUrl: (stickerId: string) => `${rest.getStickerRoute(stickerId)}/image`,
});

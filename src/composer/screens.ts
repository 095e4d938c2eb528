/** The screens of this room by the names under which navigation opens them. */
export const composerScreens = {
  AddReaction: async () => (await import('@/composer/emoji/AddReaction')).AddReaction,
  EditPost: async () => (await import('@/composer/edit/EditPost')).EditPost,
  InteractiveDialog: async () => (await import('@/composer/dialogs/InteractiveDialog')).InteractiveDialog,
  GifSearch: async () => (await import('@/composer/gifs/GifSearch')).GifSearch,
  StickerMarket: async () => (await import('@/composer/stickers/StickerMarket')).StickerMarket,
};

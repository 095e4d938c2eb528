/** The screens of this room by the names under which navigation opens them. */
export const composerScreens = {
  AddReaction: undefined,
  EditPost: undefined,
  InteractiveDialog: undefined,
  GifSearch: undefined,
  StickerMarket: undefined,
};

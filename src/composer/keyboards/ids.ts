/** The app's own keyboards. Each tells of its picks under its id. */
export const KeyboardConstants = {
  gifPicker: 'GifPicker',
  stickerPicker: 'StickerPicker',
  photoPicker: 'PhotoPicker',
} as const;

export type KeyboardId = (typeof KeyboardConstants)[keyof typeof KeyboardConstants];

import type { FunctionComponent } from 'react';
import { GifPicker } from '@/composer/gifs/GifPicker';
import type { KeyboardId } from '@/composer/keyboards/ids';
import { PhotoPicker } from '@/composer/photos/PhotoPicker';
import { StickerPicker } from '@/composer/stickers/StickerPicker';
import type { Theme } from '@/entities/preferences/theme';
import { registerKeyboard } from '@/platform/customKeyboards';

/** What a keyboard is given. It tells of a pick through `reportPick`, with its id. */
export type KeyboardProps = {
  theme: Theme;
  title: string;
  isFullScreen?: boolean;
  fileCount?: number;
  maxFileSize?: number;
  maxFileCount?: number;
};

const keyboards: Record<KeyboardId, FunctionComponent<KeyboardProps>> = { GifPicker, StickerPicker, PhotoPicker };

export function registerCustomKeyboards(): void {
  for (const [id, keyboard] of Object.entries(keyboards)) registerKeyboard(id, () => keyboard);
}

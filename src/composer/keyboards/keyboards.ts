import type { FunctionComponent } from 'react';
import { lazily } from '@/common/lazily';
import type { KeyboardId } from '@/composer/keyboards/ids';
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

const keyboards: Record<KeyboardId, () => Promise<FunctionComponent<KeyboardProps>>> = {
  GifPicker: async () => (await import('@/composer/gifs/GifPicker')).GifPicker,
  StickerPicker: async () => (await import('@/composer/stickers/StickerPicker')).StickerPicker,
  PhotoPicker: async () => (await import('@/composer/photos/PhotoPicker')).PhotoPicker,
};

export function registerCustomKeyboards(): void {
  for (const [id, load] of Object.entries(keyboards)) registerKeyboard(id, () => lazily(load));
}

import type { ComponentType } from 'react';
import { lazily } from '@/common/lazily';
import type { Theme } from '@/entities/preferences/theme';
import { registerKeyboard } from '@/platform/customKeyboards';

export const KeyboardConstants = {
  gifPicker: 'GifPicker',
  stickerPicker: 'StickerPicker',
  photoPicker: 'PhotoPicker',
} as const;

export type KeyboardId = (typeof KeyboardConstants)[keyof typeof KeyboardConstants];

/** What a keyboard is given. It tells of a pick through `reportPick`, with its id. */
export type KeyboardProps = {
  theme: Theme;
  title: string;
  isFullScreen?: boolean;
  fileCount?: number;
  maxFileSize?: number;
  maxFileCount?: number;
};

/** A keyboard without a loader is not there yet, and nothing offers it. */
const keyboards: Record<KeyboardId, (() => Promise<ComponentType<KeyboardProps>>) | undefined> = {
  GifPicker: undefined,
  StickerPicker: undefined,
  PhotoPicker: undefined,
};

export const hasKeyboard = (id: KeyboardId): boolean => keyboards[id] !== undefined;

export function registerCustomKeyboards(): void {
  for (const [id, load] of Object.entries(keyboards)) {
    if (load) registerKeyboard(id, () => lazily(load));
  }
}

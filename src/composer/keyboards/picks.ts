import { isRecord } from '@/platform/common';
import type { PickedFile } from '@/platform/pickers/types';

/** What was picked on a keyboard, as the composer goes on with it. */
export type Pick =
  | { kind: 'post'; post: { message: string; type?: string; props?: Record<string, unknown> } }
  | { kind: 'files'; files: PickedFile[] }
  | { kind: 'tooLarge'; fileName: string };

const isPickedFile = (value: unknown): value is PickedFile => isRecord(value) && typeof value.uri === 'string';

/** Answers null for a pick that holds nothing. */
export function readPick(keyboardId: string, payload: unknown): Pick | null {
  switch (keyboardId) {
    case 'GifPicker': {
      const uri = isRecord(payload) ? payload.uri : undefined;
      return typeof uri === 'string' && uri ? { kind: 'post', post: { message: uri } } : null;
    }
    case 'StickerPicker':
      return typeof payload === 'string' && payload
        ? { kind: 'post', post: { message: '', type: 'custom_sticker', props: { stickerId: payload } } }
        : null;
    case 'PhotoPicker': {
      if (Array.isArray(payload)) return { kind: 'files', files: payload.filter(isPickedFile) };
      const isWarning = isRecord(payload) && payload.callBack === 'onShowFileSizeWarning';
      return isWarning && typeof payload.error === 'string' ? { kind: 'tooLarge', fileName: payload.error } : null;
    }
    default:
      return null;
  }
}

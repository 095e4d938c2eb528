import { useMemo, useState } from 'react';
import { useSelector } from 'react-redux';
import type { KeyboardId } from '@/composer/keyboards/ids';
import type { ComposerSettings } from '@/composer/useComposerSettings';
import { AppConfig } from '@/config';
import { getConfig } from '@/entities/general/selectors';

/** The keyboards that a composer offers, and the one that it shows in place of the system's. */
export function useKeyboards({ canUploadFiles, channelIsReadOnly }: ComposerSettings) {
  const { EnableCustomEmoji, EnableGifPicker } = useSelector(getConfig);
  const [shown, showKeyboardView] = useState<KeyboardId>();
  return useMemo(() => {
    const isOffered: Record<KeyboardId, boolean> = {
      PhotoPicker: canUploadFiles,
      GifPicker: EnableGifPicker === 'true' && AppConfig.GifServiceUrl !== '',
      StickerPicker: EnableCustomEmoji === 'true',
    };
    return {
      shown,
      showKeyboardView,
      resetKeyboardView: () => showKeyboardView(undefined),
      offers: (id: KeyboardId) => !channelIsReadOnly && isOffered[id],
    };
  }, [shown, canUploadFiles, channelIsReadOnly, EnableGifPicker, EnableCustomEmoji]);
}

export type Keyboards = ReturnType<typeof useKeyboards>;

import { memo, type RefObject } from 'react';
import { useSelector } from 'react-redux';
import { KeyboardToolbarButton } from '@/composer/controls/KeyboardToolbarButton';
import type { Keyboards } from '@/composer/keyboards/useKeyboards';
import { getTheme } from '@/entities/preferences/selectors';
import { fetchEarly } from '@/platform/image';
import type { ComposerInputHandle } from '@/platform/keyboard/types';

const KEYBOARD = fetchEarly(require('../../../assets/images/keyboard_icon.png'));
const STICKERS = fetchEarly(require('../../../assets/images/sticker_icon.png'));

type StickerButtonProps = { input: RefObject<ComposerInputHandle | null>; keyboards: Keyboards };

/** Stands in the input: to the stickers, and from any of the app's keyboards back to the system's. */
export const StickerButton = memo(function StickerButton({ input, keyboards }: StickerButtonProps) {
  const theme = useSelector(getTheme);
  const { shown, offers, showKeyboardView, resetKeyboardView } = keyboards;
  if (shown) {
    return (
      <KeyboardToolbarButton
        theme={theme}
        iconType="image"
        iconName={KEYBOARD}
        accessibilityLabel="Keyboard"
        onPress={() => {
          resetKeyboardView();
          input.current?.focus();
        }}
      />
    );
  }
  // The two keyboards lead to each other, so one button is enough.
  const first = offers('StickerPicker') ? 'StickerPicker' : 'GifPicker';
  if (!offers(first)) return null;
  return (
    <KeyboardToolbarButton
      theme={theme}
      iconType="image"
      iconName={STICKERS}
      accessibilityLabel="Stickers"
      onPress={() => showKeyboardView(first)}
    />
  );
});

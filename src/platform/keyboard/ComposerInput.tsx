import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { TextInput, useWindowDimensions } from 'react-native';
import { useKeyboardHeight } from './avoiding';
import type { ComposerInputProps } from './types';
import { findCursor, useCursor } from './useCursor';

const MAX_HEIGHT = 150;

/** Pasted files reach an app only through native code that no published module has. */
export function ComposerInput({ ref, ...props }: ComposerInputProps) {
  const { value, defaultValue, onChangeText, onPasteFiles: _, style, ...rest } = props;
  const input = useRef<TextInput>(null);
  const [own, setOwn] = useState(defaultValue ?? '');
  const text = value ?? own;
  // The keyboard begins anew when the kind of text changes, if only for a moment. It would close with an input that is
  // replaced, and of another `keyboardType` the toolkit takes back only a part: the one for e-mail addresses would stay.
  const [isForgetting, setForgetting] = useState(false);
  useEffect(() => {
    if (isForgetting) setForgetting(false);
  }, [isForgetting]);

  const cursor = useCursor(rest.onSelectionChange);
  const { height, fontScale } = useWindowDimensions();
  // Beside the keyboard of a phone held sideways there has to be room for the button that sends it, and for a whole line.
  const maxHeight = Math.min(MAX_HEIGHT, Math.max(24 + 28 * fontScale, (height - useKeyboardHeight()) / 3));

  function change(next: string, fromAutocomplete: boolean) {
    if (fromAutocomplete) cursor.moveTo(findCursor(text, next));
    setOwn(next);
    onChangeText?.(next, fromAutocomplete);
  }

  useImperativeHandle(ref, () => ({
    focus: () => input.current?.focus(),
    blur: () => input.current?.blur(),
    isFocused: () => input.current?.isFocused() ?? false,
    setText: change,
    resetKeyboard: () => setForgetting(true),
  }));

  return (
    <TextInput
      {...rest}
      {...cursor.field}
      ref={input}
      multiline
      autoCorrect={isForgetting ? !rest.autoCorrect : rest.autoCorrect}
      value={text}
      onChangeText={(next) => change(next, false)}
      style={[{ maxHeight }, style]}
    />
  );
}

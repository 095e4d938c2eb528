import { useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, TextInput } from 'react-native';
import type { ComposerInputProps } from './types';
import { findCursor, useCursor } from './useCursor';

const MAX_HEIGHT = 150;

/** Pasted files reach an app only through native code that no published module has. */
export function ComposerInput({ ref, ...props }: ComposerInputProps) {
  const { value, defaultValue, onChangeText, onPasteFiles: _, style, ...rest } = props;
  const input = useRef<TextInput>(null);
  const [own, setOwn] = useState(defaultValue ?? '');
  const text = value ?? own;
  // A new key gives a new input, whose keyboard knows nothing of the old word.
  const [generation, setGeneration] = useState(0);

  const cursor = useCursor(rest.onSelectionChange);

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
    resetKeyboard: () => {
      if (input.current?.isFocused()) setGeneration((count) => count + 1);
    },
  }));

  return (
    <TextInput
      {...rest}
      {...cursor.field}
      key={generation}
      ref={input}
      autoFocus={generation > 0 || rest.autoFocus}
      multiline
      value={text}
      onChangeText={(next) => change(next, false)}
      style={[styles.input, style]}
    />
  );
}

const styles = StyleSheet.create({ input: { maxHeight: MAX_HEIGHT } });

import { useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, TextInput } from 'react-native';
import { toPickedFile } from '../pickers/picked.web';
import type { ComposerInputProps } from './types';
import { findCursor, useCursor } from './useCursor';

const MAX_HEIGHT = 150;

/** The toolkit's input is a plain text area here. */
function toArea(input: unknown): HTMLTextAreaElement | null {
  return input instanceof HTMLTextAreaElement ? input : null;
}

export function ComposerInput({ ref, ...props }: ComposerInputProps) {
  const { value, defaultValue, onChangeText, onPasteFiles, onBlur, onEndEditing, style, ...rest } = props;
  const input = useRef<TextInput>(null);
  const [own, setOwn] = useState(defaultValue ?? '');
  const text = value ?? own;
  const paste = useRef(onPasteFiles);
  useEffect(() => {
    paste.current = onPasteFiles;
  });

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
    resetKeyboard: () => {},
  }));

  useEffect(() => {
    const area = toArea(input.current);
    const handlePaste = (event: ClipboardEvent) => {
      const files = [...(event.clipboardData?.files ?? [])];
      if (!files.length || !paste.current) return;
      event.preventDefault();
      Promise.all(files.map(toPickedFile)).then(
        (picked) => paste.current?.(null, picked),
        () => paste.current?.('The files could not be read.', []),
      );
    };
    area?.addEventListener('paste', handlePaste);
    return () => area?.removeEventListener('paste', handlePaste);
  }, []);

  // The area grows and shrinks with its text.
  useLayoutEffect(() => {
    const area = toArea(input.current);
    if (!area) return;
    area.style.height = 'auto';
    // Measuring makes the browser lay out the whole page, and an empty area has its height by itself.
    if (text) area.style.height = `${Math.min(area.scrollHeight, MAX_HEIGHT)}px`;
  }, [text]);

  return (
    <TextInput
      {...rest}
      {...cursor.field}
      ref={input}
      multiline
      numberOfLines={1}
      value={text}
      onChangeText={(next) => change(next, false)}
      onBlur={(event) => {
        onBlur?.(event);
        onEndEditing?.({ ...event, nativeEvent: { text } });
      }}
      style={[styles.input, style]}
    />
  );
}

const styles = StyleSheet.create({ input: { maxHeight: MAX_HEIGHT } });

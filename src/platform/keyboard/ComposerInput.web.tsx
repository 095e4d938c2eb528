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
    const take = (event: Event, files: File[]) => {
      if (!files.length || !paste.current) return;
      event.preventDefault();
      Promise.all(files.map(toPickedFile)).then(
        (picked) => paste.current?.(null, picked),
        () => paste.current?.('The files could not be read.', []),
      );
    };
    const handlePaste = (event: ClipboardEvent) => take(event, [...(event.clipboardData?.files ?? [])]);
    // A file may be dropped anywhere beside the text. The browser would open it in place of the app.
    const handleDrag = (event: DragEvent) => {
      const { types, files } = event.dataTransfer ?? {};
      if (!types?.includes('Files')) return;
      event.preventDefault();
      // Covered screens have text areas too, some of them in sight below a sheet or a picture.
      if (event.type === 'drop' && !area?.closest('[inert]')) take(event, [...(files ?? [])]);
    };
    area?.addEventListener('paste', handlePaste);
    window.addEventListener('dragover', handleDrag);
    window.addEventListener('drop', handleDrag);
    return () => {
      area?.removeEventListener('paste', handlePaste);
      window.removeEventListener('dragover', handleDrag);
      window.removeEventListener('drop', handleDrag);
    };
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

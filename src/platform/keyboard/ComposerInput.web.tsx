import { useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, TextInput, useWindowDimensions } from 'react-native';
import { toPickedFile } from '../pickers/picked.web';
import type { ComposerInputProps } from './types';
import { findCursor, useCursor } from './useCursor';

const MAX_HEIGHT = 150;

/** The toolkit's input is a plain text area here. */
function toArea(input: unknown): HTMLTextAreaElement | null {
  return input instanceof HTMLTextAreaElement ? input : null;
}

const hasWords = (html: string): boolean =>
  Boolean(new DOMParser().parseFromString(html, 'text/html').body.textContent?.trim());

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
      // Covered screens have text areas too, some of them in sight below a sheet or a picture.
      if (!files.length || !paste.current || area?.closest('[inert]')) return;
      event.preventDefault();
      Promise.all(files.map(toPickedFile)).then(
        (picked) => paste.current?.(null, picked),
        () => paste.current?.('The files could not be read.', []),
      );
    };
    const handlePaste = (event: ClipboardEvent) => {
      const { clipboardData } = event;
      if (!clipboardData?.files.length) return;
      // Office programs add a picture of the words or cells that were copied. A copied picture comes without words, or with
      // some in its HTML alone, of which the field would take nothing.
      const isText = clipboardData.getData('text/plain') && hasWords(clipboardData.getData('text/html'));
      if (!isText) take(event, [...clipboardData.files]);
    };
    // A file may be dropped anywhere beside the text. The browser would open it in place of the app.
    const handleDrag = (event: DragEvent) => {
      const { types, files } = event.dataTransfer ?? {};
      if (!types?.includes('Files')) return;
      event.preventDefault();
      if (event.type === 'drop') take(event, [...(files ?? [])]);
    };
    // A bulletin has its words in a text area of their own.
    window.addEventListener('paste', handlePaste, true);
    window.addEventListener('dragover', handleDrag);
    window.addEventListener('drop', handleDrag);
    return () => {
      window.removeEventListener('paste', handlePaste, true);
      window.removeEventListener('dragover', handleDrag);
      window.removeEventListener('drop', handleDrag);
    };
  }, []);

  // The area grows and shrinks with its text, which takes other lines when the device is turned.
  const { width, height } = useWindowDimensions();
  // Beside a phone's keyboard there has to be room for what is sent along, and for the button that sends it.
  const limit = Math.min(MAX_HEIGHT, Math.round(height / 3));
  // biome-ignore lint/correctness/useExhaustiveDependencies: The width changes what is measured.
  useLayoutEffect(() => {
    const area = toArea(input.current);
    if (!area) return;
    area.style.height = 'auto';
    // Measuring makes the browser lay out the whole page, and an empty area has its height by itself.
    if (text) area.style.height = `${Math.min(area.scrollHeight, limit)}px`;
    // The keyboard that comes up makes it lower, and would leave the end that somebody goes on from out of sight.
    if (area === document.activeElement && area.selectionEnd === text.length) area.scrollTop = area.scrollHeight;
  }, [text, width, limit]);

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

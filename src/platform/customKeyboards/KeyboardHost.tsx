import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { onInputFocus } from './focus';
import { addHost, dismissKeyboard, keyboardFor } from './registry';
import type { KeyboardHostProps } from './types';

export function KeyboardHost(props: KeyboardHostProps) {
  const { component, inputRef, initialProps } = props;
  const latest = useRef(props);
  useEffect(() => {
    latest.current = props;
  });

  useEffect(() => {
    const host = addHost({
      shows: () => latest.current.component || undefined,
      pick: (id, payload) => latest.current.onItemSelected?.(id, payload),
    });
    return () => host.remove();
  }, []);

  useEffect(() => {
    if (!component) return;
    // Only one of the two keyboards has room.
    inputRef?.current?.blur();
    const focus = onInputFocus(() => {
      if (inputRef?.current?.isFocused()) dismissKeyboard();
    });
    return () => focus.remove();
  }, [component, inputRef]);

  const Keyboard = component ? keyboardFor(component) : undefined;
  if (!Keyboard) return null;
  return (
    <View testID={`keyboard-${component}`} style={styles.keyboard}>
      <Keyboard {...initialProps} />
    </View>
  );
}

// About as high as the system's own.
const styles = StyleSheet.create({ keyboard: { height: 260 } });

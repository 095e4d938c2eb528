import { useEffect, useRef } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useKeyboardHeight } from '../keyboard/avoiding';
import { onInputFocus } from './focus';
import { addHost, dismissKeyboard, keyboardFor } from './registry';
import type { KeyboardHostProps } from './types';

/** As high as the system's keyboard was when it last showed, so that one takes the other's place. */
let height = 260;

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

  const covered = useKeyboardHeight();
  const room = useWindowDimensions().height;
  useEffect(() => {
    if (covered > 0) height = covered;
  }, [covered]);

  const Keyboard = component ? keyboardFor(component) : undefined;
  if (!Keyboard) return null;
  // A phone held sideways has no room for as much below the input. The browser leaves out what the system's keyboard covers.
  const shown = Math.min(height, (room + covered) / 2);
  return (
    // The room that is still kept free for the system's keyboard is this one's already.
    <View testID={`keyboard-${component}`} style={{ height: shown, marginBottom: -Math.min(covered, shown) }}>
      <Keyboard {...initialProps} />
    </View>
  );
}

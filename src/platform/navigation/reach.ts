import { type RefObject, useLayoutEffect, useRef } from 'react';
import { TextInput, type View } from 'react-native';

/**
 * On the phone touches and screen readers are kept away from a covered screen by its own properties. A field that has the
 * keyboard would keep it: over the new screen, and writing on below it.
 */
export function useReach(onTop: boolean, _isBar = false): RefObject<View | null> {
  const frame = useRef<View>(null);
  useLayoutEffect(() => {
    const field = onTop ? null : TextInput.State.currentlyFocusedInput();
    if (field && frame.current?.contains(field)) field.blur();
  }, [onTop]);
  return frame;
}

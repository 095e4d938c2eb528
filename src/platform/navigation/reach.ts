import { type RefObject, useLayoutEffect, useRef } from 'react';
import { Keyboard, type View } from 'react-native';

/**
 * On the phone touches and screen readers are kept away from a covered screen by its own properties. Its keyboard would
 * lie over the new one and write on below it.
 */
export function useReach(onTop: boolean, isBar = false): RefObject<View | null> {
  const isWritable = onTop && !isBar;
  useLayoutEffect(() => (isWritable ? () => Keyboard.dismiss() : undefined), [isWritable]);
  return useRef<View>(null);
}

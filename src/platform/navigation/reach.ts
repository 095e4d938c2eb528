import { type RefObject, useRef } from 'react';
import type { View } from 'react-native';

/** On the phone touches and screen readers are kept away from a covered screen by its own properties. */
export function useReach(_onTop: boolean, _isBar = false): RefObject<View | null> {
  return useRef<View>(null);
}

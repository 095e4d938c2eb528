import { type RefObject, useRef } from 'react';
import type { View } from 'react-native';

/** A phone has no such keys. */
export function useScrollKeys(): RefObject<View | null> {
  return useRef<View>(null);
}

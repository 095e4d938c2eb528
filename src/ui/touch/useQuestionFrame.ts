import { useRef } from 'react';
import type { View } from 'react-native';
import { focusInPlace } from '@/ui/touch/focus';

/**
 * For the view around questions that come one after the other: their button waits for the next answer or goes away, so
 * the keyboard goes on from the top.
 */
export function useQuestionFrame() {
  const ref = useRef<View>(null);
  return { frame: { ref, tabIndex: -1 } as const, focusTop: () => focusInPlace(ref.current) };
}

import { useRef, useState } from 'react';
import type { View } from 'react-native';
import { useSelector } from 'react-redux';
import { insets } from '@/platform/device';
import { useKeyboardHeight } from '@/platform/keyboard/avoiding';
import { getDimensions } from '@/shell/device/device';
import { inBrowser } from '@/ui/touch/environment';

/** The search field, and the phone's own bars above it and below the keyboard. */
const AROUND_RESULTS = insets.top + insets.bottom + 75;
/** What stays free above a list that grows upwards: the phone's bar and the app's, which would cover its first rows. */
const TOP_GAP = insets.top + 64;

/** How high the suggestions may be where they stand, with what the view around them needs to find it out. */
export function useListHeight(isSearch: boolean, maxHeight = 0): [height: number, place: object] {
  const { deviceHeight } = useSelector(getDimensions);
  const keyboardHeight = useKeyboardHeight();
  const [top, setTop] = useState(Number.POSITIVE_INFINITY);
  const ref = useRef<View>(null);

  // A browser leaves the keyboard out of the window's height by itself.
  const limit = maxHeight || deviceHeight - AROUND_RESULTS - (inBrowser ? 0 : keyboardHeight);
  if (isSearch) return [Math.max(0, limit), {}];
  const measure = () => ref.current?.measureInWindow((_x, y) => setTop(y));
  return [Math.max(0, Math.min(limit, top - TOP_GAP)), { ref, onLayout: measure }];
}

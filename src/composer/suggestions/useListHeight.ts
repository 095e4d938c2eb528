import { useEffect, useRef, useState } from 'react';
import type { View } from 'react-native';
import { useSelector } from 'react-redux';
import { onHide, onShow } from '@/platform/keyboard';
import { getDimensions } from '@/shell/device/device';

/** The search field and the phone's own bar. */
const ABOVE_RESULTS = 75;
/** What stays free above a list that grows upwards. */
const TOP_GAP = 20;

/** How high the suggestions may be where they stand, with what the view around them needs to find it out. */
export function useListHeight(isSearch: boolean, maxHeight = 0): [height: number, place: object] {
  const { deviceHeight } = useSelector(getDimensions);
  const [keyboardHeight, setKeyboardHeight] = useState(0);
  const [top, setTop] = useState(Number.POSITIVE_INFINITY);
  const ref = useRef<View>(null);

  useEffect(() => {
    const shown = onShow(({ height }) => setKeyboardHeight(height));
    const hidden = onHide(() => setKeyboardHeight(0));
    return () => {
      shown.remove();
      hidden.remove();
    };
  }, []);

  const limit = maxHeight || deviceHeight - ABOVE_RESULTS - keyboardHeight;
  if (isSearch) return [limit, {}];
  const measure = () => ref.current?.measureInWindow((_x, y) => setTop(y));
  return [Math.max(0, Math.min(limit, top - TOP_GAP)), { ref, onLayout: measure }];
}

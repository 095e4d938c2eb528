import { useEffect, useRef } from 'react';
import type { ViewProps } from 'react-native';
import { inBrowser } from '@/ui/touch/environment';

const INTERVAL = 400;

/**
 * For the view of a dialog that belongs to a screen. On the phone it takes the second of two quick taps, which was meant
 * for what has opened the dialog. Between screens, and in the browser, the navigation does so.
 */
export function useEarlyTaps(): ViewProps {
  const shownAt = useRef(Number.POSITIVE_INFINITY);
  useEffect(() => {
    // A slow phone may need longer than the interval to draw it.
    shownAt.current = performance.now();
  }, []);
  return inBrowser ? {} : { onStartShouldSetResponderCapture: () => performance.now() - shownAt.current < INTERVAL };
}

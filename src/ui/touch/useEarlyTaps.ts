import { useState } from 'react';
import type { ViewProps } from 'react-native';
import { inBrowser } from '@/ui/touch/environment';

const INTERVAL = 400;

/**
 * For the view of a dialog that belongs to a screen. On the phone it takes the second of two quick taps, which was meant
 * for what has opened the dialog. Between screens, and in the browser, the navigation does so.
 */
export function useEarlyTaps(): ViewProps {
  const [openedAt] = useState(() => performance.now());
  return inBrowser ? {} : { onStartShouldSetResponderCapture: () => performance.now() - openedAt < INTERVAL };
}

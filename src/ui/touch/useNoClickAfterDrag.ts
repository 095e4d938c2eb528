import { useCallback, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { inBrowser } from '@/ui/touch/environment';

const CLICK_TIME = 100;
/** A finger that stays longer is followed by no click. */
const HOLD_TIME = 1000;

/**
 * The browser ends a drag with a click on what lies under the finger, and a hold too, though something else may have
 * opened there meanwhile. Inside the view of `layer` such clicks are left out.
 */
export function useNoClickAfterDrag() {
  const layer = useRef<View>(null);
  const draggedAt = useRef(0);

  useEffect(() => {
    const element: unknown = layer.current;
    if (!inBrowser || !(element instanceof HTMLElement)) return;
    const openedAt = Date.now();
    let hasNewFinger = false;
    const note = () => {
      hasNewFinger = true;
    };
    const skip = (event: MouseEvent) => {
      // Keys and screen readers click without a finger.
      const isOfHold = !hasNewFinger && event.detail > 0 && Date.now() - openedAt < HOLD_TIME;
      if (isOfHold || Date.now() - draggedAt.current < CLICK_TIME) event.stopPropagation();
    };
    window.addEventListener('pointerdown', note, true);
    element.addEventListener('click', skip, true);
    return () => {
      window.removeEventListener('pointerdown', note, true);
      element.removeEventListener('click', skip, true);
    };
  }, []);

  const noteDrag = useCallback(() => {
    draggedAt.current = Date.now();
  }, []);
  return { layer, noteDrag };
}

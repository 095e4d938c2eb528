import { useCallback, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { inBrowser } from '@/ui/touch/environment';

const CLICK_TIME = 100;

/** The browser ends a drag with a click on what lies under the finger. Inside the view of `layer` it is left out. */
export function useNoClickAfterDrag() {
  const layer = useRef<View>(null);
  const draggedAt = useRef(0);

  useEffect(() => {
    const element: unknown = layer.current;
    if (!inBrowser || !(element instanceof HTMLElement)) return;
    const skip = (event: Event) => {
      if (Date.now() - draggedAt.current < CLICK_TIME) event.stopPropagation();
    };
    element.addEventListener('click', skip, true);
    return () => element.removeEventListener('click', skip, true);
  }, []);

  const noteDrag = useCallback(() => {
    draggedAt.current = Date.now();
  }, []);
  return { layer, noteDrag };
}

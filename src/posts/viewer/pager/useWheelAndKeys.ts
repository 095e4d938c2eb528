import { type RefObject, useEffect } from 'react';
import type { View } from 'react-native';
import { useSteady } from '@/common/useSteady';
import type { Wheel } from '@/posts/viewer/pager/gestures';
import { inBrowser } from '@/ui/touch/environment';

type Listeners = { onWheel: (wheel: Wheel) => void; onArrow: (pages: 1 | -1) => void; onKey: () => void };

/** In the browser a viewer also answers to the wheel, a touchpad and the arrow keys. */
export function useWheelAndKeys(view: RefObject<View | null>, { onWheel, onArrow, onKey }: Listeners): void {
  const noteKey = useSteady(onKey);
  useEffect(() => {
    const element: unknown = view.current;
    if (!inBrowser || !(element instanceof HTMLElement)) return;

    const turnWheel = (event: WheelEvent) => {
      // Otherwise the browser enlarges the whole page.
      event.preventDefault();
      const { left, top, width, height } = element.getBoundingClientRect();
      const at = { x: event.clientX - left - width / 2, y: event.clientY - top - height / 2 };
      onWheel({ x: event.deltaX, y: event.deltaY, at, isPinch: event.ctrlKey, time: event.timeStamp });
    };
    const pressKey = ({ key, defaultPrevented }: KeyboardEvent) => {
      // Another screen may lie over this one.
      if (element.closest('[inert]')) return;
      noteKey();
      if (defaultPrevented) return;
      if (key === 'ArrowRight') onArrow(1);
      if (key === 'ArrowLeft') onArrow(-1);
    };
    element.addEventListener('wheel', turnWheel, { passive: false });
    window.addEventListener('keydown', pressKey);
    return () => {
      element.removeEventListener('wheel', turnWheel);
      window.removeEventListener('keydown', pressKey);
    };
  }, [view, onWheel, onArrow, noteKey]);
}

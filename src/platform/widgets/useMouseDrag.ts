import { type RefObject, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { useSteady } from '@/common/useSteady';

const DISTANCE = 50;

/**
 * Pages do not follow a mouse as they follow a finger, and the browser ends its drag with a click on what lies there. That
 * click turns to the page before (-1) or behind (1) instead.
 */
export function useMouseDrag(onTurn: (step: number) => void): RefObject<View | null> {
  const view = useRef<View>(null);
  const turnPage = useSteady(onTurn);
  useEffect(() => {
    const element: unknown = view.current;
    if (typeof document === 'undefined' || !(element instanceof HTMLElement)) return;
    let start = 0;
    const note = ({ clientX }: MouseEvent) => {
      start = clientX;
    };
    const turn = (event: MouseEvent) => {
      const way = event.clientX - start;
      // Keys and screen readers click without a pointer.
      if (event.detail === 0 || Math.abs(way) < DISTANCE) return;
      event.stopPropagation();
      turnPage(way < 0 ? 1 : -1);
    };
    element.addEventListener('mousedown', note, true);
    element.addEventListener('click', turn, true);
    return () => {
      element.removeEventListener('mousedown', note, true);
      element.removeEventListener('click', turn, true);
    };
  }, [turnPage]);
  return view;
}

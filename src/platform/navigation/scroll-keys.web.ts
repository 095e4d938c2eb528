import { type RefObject, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { isTextField } from '../keyboard/text-field.web';

const LINE = 40;
/** So much of the page before stays in sight. */
const PAGE = 0.875;

/** How far each key goes down a view of which so much is seen. */
const WAYS: { [key: string]: ((height: number) => number) | undefined } = {
  ArrowUp: () => -LINE,
  ArrowDown: () => LINE,
  PageUp: (height) => -height * PAGE,
  PageDown: (height) => height * PAGE,
  ' ': (height) => height * PAGE,
  Home: () => Number.NEGATIVE_INFINITY,
  End: () => Number.POSITIVE_INFINITY,
};

function scrolls(element: Element): boolean {
  if (element.scrollHeight <= element.clientHeight + 1) return false;
  const { overflowY, visibility } = getComputedStyle(element);
  return visibility === 'visible' && /auto|scroll/.test(overflowY);
}

/** The outermost list or text that fills a good part of what it stands in. */
function findLargest(around: Element): Element | undefined {
  const { left, right, height } = around.getBoundingClientRect();
  let level = [...around.children];
  while (level.length) {
    const found = level.find((element) => {
      if (element.clientHeight < height / 3 || !scrolls(element)) return false;
      const box = element.getBoundingClientRect();
      return box.left < right && box.right > left;
    });
    if (found) return found;
    level = level.flatMap((element) => [...element.children]);
  }
  return undefined;
}

/** A list that begins at its end is turned upside down, and with it what the browser does at a key. */
const isUpsideDown = (element: Element): boolean => new DOMMatrix(getComputedStyle(element).transform).d < 0;

function findAround(focused: Element, screens: Element): Element | undefined {
  for (let element: Element | null = focused; element && element !== screens; element = element.parentElement) {
    if (scrolls(element)) return element;
  }
  return undefined;
}

function pressKey(screens: Element, event: KeyboardEvent): void {
  const way = WAYS[event.key];
  const { activeElement: focused } = document;
  if (!way || event.defaultPrevented || event.altKey || event.ctrlKey || event.metaKey) return;
  if (event.shiftKey && event.key !== ' ') return;
  if (!(focused instanceof HTMLElement) || isTextField(focused) || !screens.contains(focused)) return;
  if (event.key === ' ' && focused.matches('button, a, [role]:not([role=article])')) return;

  const around = findAround(focused, screens);
  if (around && !isUpsideDown(around)) return;
  const place = focused.closest('[role=dialog]') ?? [...screens.children].find((screen) => screen.contains(focused));
  const scroller = around ?? (place && findLargest(place));
  if (!scroller) return;
  event.preventDefault();
  const { top, bottom } = scroller.getBoundingClientRect();
  // A sheet that is half open goes on below the window.
  const height = Math.min(bottom, window.innerHeight) - Math.max(top, 0);
  // With Shift the space key goes back up.
  const distance = way(height) * (isUpsideDown(scroller) === event.shiftKey ? 1 : -1);
  scroller.scrollTop = Math.min(Math.max(scroller.scrollTop + distance, 0), scroller.scrollHeight);
}

/**
 * The arrow and page keys scroll what a screen or a dialog is about, wherever in it the focus is: the browser scrolls only
 * what stands around the focus. For the view that holds the screens.
 */
export function useScrollKeys(): RefObject<View | null> {
  const screens = useRef<View>(null);
  useEffect(() => {
    const press = (event: KeyboardEvent) => {
      const element: unknown = screens.current;
      if (element instanceof HTMLElement) pressKey(element, event);
    };
    // Whoever has a use for the key hears of it first.
    document.addEventListener('keydown', press);
    return () => document.removeEventListener('keydown', press);
  }, []);
  return screens;
}

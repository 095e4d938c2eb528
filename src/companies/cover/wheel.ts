import type { View } from 'react-native';
import { inBrowser } from '@/ui/touch/environment';

/** So many milliseconds after a turn of the wheel Firefox counts the next one to it, whatever is below the pointer then. */
const TURN_TIME = 1500;

const isScroller = (element: Element): element is HTMLElement =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);

let letGo = () => {};

function turn(event: WheelEvent): void {
  const { clientX, clientY, deltaX, deltaY, ctrlKey, cancelable } = event;
  // The browser enlarges the page then, goes back a page, or is turning a list already.
  if (ctrlKey || Math.abs(deltaX) > Math.abs(deltaY) || !cancelable) return;
  event.preventDefault();
  const list = document.elementsFromPoint(clientX, clientY).find(isScroller);
  if (!list) return;
  list.scrollBy(0, deltaY);
  // The cover shrinks, and soon the list itself is below the pointer.
  letGo();
  const rest = setTimeout(() => letGo(), TURN_TIME);
  letGo = () => {
    clearTimeout(rest);
    list.removeEventListener('wheel', turn);
  };
  list.addEventListener('wheel', turn, { passive: false });
}

function listen(cover: View | null) {
  const element: unknown = cover;
  if (!(element instanceof HTMLElement)) return;
  element.addEventListener('wheel', turn, { passive: false });
  return () => element.removeEventListener('wheel', turn);
}

/** The wheel turns the list that lies below a cover. By itself the browser turns only what the cover is a part of. */
export const wheelBelow: object = inBrowser ? { ref: listen } : {};

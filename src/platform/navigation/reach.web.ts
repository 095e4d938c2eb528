import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import type { View } from 'react-native';
import { isTextField } from '../keyboard/text-field.web';
import { afterPainting } from '../painting';
import { isAtDesk } from '../touch/at-desk';
import { findAgain, followRemovedFocus, hasFocus } from './removed-focus.web';

let usesKeys = false;
// The keyboard on a phone's screen is there for text fields alone, and has no Escape key.
window.addEventListener(
  'keydown',
  ({ key, target }) => {
    usesKeys ||= key === 'Escape' || !(target instanceof HTMLElement && isTextField(target));
  },
  true,
);

/** Whoever has written on a phone's screen has used a keyboard for the browser, which would show where the focus is. */
function hideRing(element: HTMLElement): void {
  element.style.outline = 'none';
  element.addEventListener('blur', () => element.style.removeProperty('outline'), { once: true });
}

function enter(frame: HTMLElement, left: HTMLElement | null): void {
  const before = left && findAgain(left);
  // The focus would bring the keyboard of a phone up.
  if (before && (isAtDesk() || !isTextField(before))) {
    before.focus({ preventScroll: true });
    if (!isAtDesk() && !usesKeys) hideRing(before);
    if (hasFocus()) return;
  }
  frame.tabIndex = -1;
  frame.style.outline = 'none';
  frame.focus({ preventScroll: true });
}

/**
 * Takes a covered screen out of the keyboard's way and from screen readers. The focus goes on to the screen that covers
 * it, and comes back to where it was. A bar beside the screens gets back only the focus that it had.
 */
export function useReach(onTop: boolean, isBar = false): RefObject<View | null> {
  const frame = useRef<View>(null);
  const left = useRef<HTMLElement>(null);

  useEffect(() => {
    const element: unknown = frame.current;
    return element instanceof HTMLElement ? followRemovedFocus(element) : undefined;
  }, []);

  // Screens are left before the next one is entered below.
  useLayoutEffect(() => {
    const element: unknown = frame.current;
    if (!(element instanceof HTMLElement)) return;
    if (onTop) {
      element.inert = false;
      return;
    }
    const { activeElement } = document;
    if (activeElement instanceof HTMLElement && element.contains(activeElement)) left.current = activeElement;
    let isCovered = true;
    afterPainting(() => {
      if (!isCovered) return;
      left.current?.blur();
      element.inert = true;
    });
    return () => {
      isCovered = false;
    };
  }, [onTop]);

  useEffect(() => {
    const element: unknown = frame.current;
    if (!onTop || !(element instanceof HTMLElement)) return;
    let isOnTop = true;
    afterPainting(() => {
      // Between two others that cover it the screen only shows for a moment.
      if (!isOnTop) return;
      // A screen may have chosen its field itself.
      if (!hasFocus() && (left.current || !isBar)) enter(element, left.current);
      left.current = null;
    });
    return () => {
      isOnTop = false;
    };
  }, [onTop, isBar]);

  return frame;
}

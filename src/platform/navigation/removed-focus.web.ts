import { isTextField } from '../keyboard/text-field.web';
import { afterPainting } from '../painting';

/** What the Tab key stops at. */
const STOPS = 'a[href], button, input, textarea, [tabindex="0"]';
/** The Tab key stops once for all messages, and the arrow keys go from one to the next. */
const MESSAGE = '[role=article][tabindex]';

const isBehind = (element: Element, other: Element): boolean =>
  (element.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0;

/** Whether anything has the focus. */
export const hasFocus = (): boolean => document.activeElement !== null && document.activeElement !== document.body;

/** The element, or the one with its id when it was drawn anew in the meantime. */
export const findAgain = (element: HTMLElement): HTMLElement | null =>
  element.isConnected ? element : document.getElementById(element.id);

/**
 * Some buttons take themselves away: a file is taken off, a pack is added. Whoever came to one by key goes on at what
 * stands behind it, or else before it, and not at the top of the page. What was in a message leads to the message.
 */
export function followRemovedFocus(frame: HTMLElement): () => void {
  let isByKey = false;
  const enter = ({ target }: FocusEvent) => {
    isByKey = target instanceof HTMLElement && !isTextField(target) && target.matches(':focus-visible');
  };
  // The browser tells of the loss while the element is still in its place.
  const leave = ({ target, relatedTarget }: FocusEvent) => {
    if (!isByKey || relatedTarget || !(target instanceof HTMLElement)) return;
    const stops = target.matches(MESSAGE)
      ? [...frame.querySelectorAll<HTMLElement>(MESSAGE)]
      : [...frame.querySelectorAll<HTMLElement>(STOPS)].filter((stop) => stop.tabIndex >= 0);
    const near = [
      target.parentElement?.closest<HTMLElement>(MESSAGE),
      ...stops.filter((stop) => isBehind(target, stop)),
      ...stops.filter((stop) => isBehind(stop, target)).reverse(),
    ];
    afterPainting(() => {
      if (target.isConnected || hasFocus()) return;
      // A screen that leaves loses its buttons first, and the focus belongs to the one below.
      if (frame.ariaHidden === 'true') return;
      // A row may also be gone because somebody has scrolled away from it.
      const next = findAgain(target) ?? near.find((stop) => stop?.isConnected);
      next?.focus({ preventScroll: true });
    });
  };
  frame.addEventListener('focusin', enter);
  frame.addEventListener('focusout', leave);
  return () => {
    frame.removeEventListener('focusin', enter);
    frame.removeEventListener('focusout', leave);
  };
}

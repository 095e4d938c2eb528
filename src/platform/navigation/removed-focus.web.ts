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

/** Where to go on when the element has gone: to the message around it, or what stands behind it, or else before it. */
function findNear(element: HTMLElement, frame: HTMLElement): (HTMLElement | null | undefined)[] {
  const stops = element.matches(MESSAGE)
    ? [...frame.querySelectorAll<HTMLElement>(MESSAGE)]
    : [...frame.querySelectorAll<HTMLElement>(STOPS)].filter((stop) => stop.tabIndex >= 0);
  return [
    element.parentElement?.closest<HTMLElement>(MESSAGE),
    ...stops.filter((stop) => isBehind(element, stop)),
    ...stops.filter((stop) => isBehind(stop, element)).reverse(),
  ];
}

/**
 * Some buttons take themselves away: a file is taken off, a pack is added. Whoever came to one by key goes on nearby, and
 * not at the top of the page. Most browsers tell nothing when what has the focus is removed, so its place is noted before.
 */
export function followRemovedFocus(frame: HTMLElement): () => void {
  let focused: { element: HTMLElement; near: ReturnType<typeof findNear> } | undefined;
  const forget = () => {
    focused = undefined;
    removals.disconnect();
  };
  const removals = new MutationObserver(() => {
    if (!focused || focused.element.isConnected) return;
    const { element, near } = focused;
    forget();
    afterPainting(() => {
      // A screen that leaves loses its buttons first, and the focus belongs to the one below.
      if (hasFocus() || frame.ariaHidden === 'true') return;
      // A row may also be gone because somebody has scrolled away from it.
      const next = findAgain(element) ?? near.find((stop) => stop?.isConnected);
      next?.focus({ preventScroll: true });
    });
  });

  const enter = ({ target }: FocusEvent) => {
    forget();
    if (!(target instanceof HTMLElement) || isTextField(target) || !target.matches(':focus-visible')) return;
    focused = { element: target, near: findNear(target, frame) };
    removals.observe(frame, { childList: true, subtree: true });
  };
  const leave = ({ target }: FocusEvent) => {
    // Where the browser does tell of a removal, the element is still in its place.
    afterPainting(() => {
      if (focused?.element === target && focused?.element.isConnected && document.activeElement !== target) forget();
    });
  };
  frame.addEventListener('focusin', enter);
  frame.addEventListener('focusout', leave);
  return () => {
    forget();
    frame.removeEventListener('focusin', enter);
    frame.removeEventListener('focusout', leave);
  };
}

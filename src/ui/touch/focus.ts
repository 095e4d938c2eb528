import { inBrowser } from '@/ui/touch/environment';

/** Moves the focus and scrolls nothing: what slides in comes into sight by itself. */
export function focusInPlace(view: { focus(): void } | null): void {
  if (inBrowser && view instanceof HTMLElement) view.focus({ preventScroll: true });
  else view?.focus();
}

/** In the browser a press would take the focus from the field that is being filled in. For the view around the button. */
export const keepsFocus: object = inBrowser ? { onMouseDown: (event: Event) => event.preventDefault() } : {};

/** Whether a key has brought the focus to a button, for actions after which that is gone or disabled. */
export const isOnButton = (): boolean =>
  inBrowser && document.activeElement?.matches(':is(button, [role=button]):focus-visible') === true;

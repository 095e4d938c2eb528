import type { View } from 'react-native';
import { inBrowser } from '@/ui/touch/environment';

/** Moves the focus and scrolls nothing: what slides in comes into sight by itself. */
export function focusInPlace(view: View | null): void {
  const element: unknown = view;
  if (inBrowser && element instanceof HTMLElement) element.focus({ preventScroll: true });
  else view?.focus();
}

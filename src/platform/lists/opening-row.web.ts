import type { View } from 'react-native';

export function openAt(view: View | null): void {
  // In the browser this is the element itself.
  const row: unknown = view;
  if (!(row instanceof HTMLElement)) return;
  let scroller = row.parentElement;
  while (scroller && !/auto|scroll/.test(getComputedStyle(scroller).overflowY)) scroller = scroller.parentElement;
  if (!scroller) return;
  const above = scroller.getBoundingClientRect().top - row.getBoundingClientRect().top;
  if (above > 0) scroller.scrollTop += above;
}

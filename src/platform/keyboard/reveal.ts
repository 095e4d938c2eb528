import { type ScrollView, TextInput, type View } from 'react-native';

const ABOVE = 80;

/** Scrolls so that the focused input stands near the top, well above the keyboard. */
export function revealFocused(scrollView: ScrollView | null, content: View | null): void {
  const input = TextInput.State.currentlyFocusedInput();
  if (!input || !content) return;
  input.measureLayout(content, (_left, top) => scrollView?.scrollTo({ y: Math.max(0, top - ABOVE), animated: true }));
}

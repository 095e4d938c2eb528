import { Dimensions, type ScrollView, TextInput, type View } from 'react-native';
import { keyboardHeight } from './events';

const ABOVE = 80;

/** Scrolls so that the focused input stands near the top, well above the keyboard. */
export function revealFocused(scrollView: ScrollView | null, content: View | null): void {
  const input = TextInput.State.currentlyFocusedInput();
  if (!input || !content) return;
  // On a phone held sideways the keyboard begins soon below the top.
  const above = Math.min(ABOVE, (Dimensions.get('window').height - keyboardHeight()) / 5);
  input.measureLayout(content, (_left, top) => scrollView?.scrollTo({ y: Math.max(0, top - above), animated: true }));
}

import { Alert, AppState, ToastAndroid } from 'react-native';
import type { Fn } from '../common';
import { makeAlert } from './queue';

/** The system loses an alert that it gets while another app is in front, and would hold up all later ones. */
function whenInFront(show: Fn): void {
  if (AppState.currentState !== 'background') {
    show();
    return;
  }
  const coming = AppState.addEventListener('change', (state) => {
    if (state !== 'active') return;
    coming.remove();
    show();
  });
}

export const alert = makeAlert((next) => {
  if (!next) return;
  const buttons = next.buttons.map((button) => ({ ...button, onPress: () => next.press(button) }));
  const options = { cancelable: next.cancelable, onDismiss: next.dismiss };
  whenInFront(() => Alert.alert(next.title, next.message, buttons, options));
});

export function toast(text: string, duration: 'short' | 'long' = 'short'): void {
  ToastAndroid.show(text, duration === 'long' ? ToastAndroid.LONG : ToastAndroid.SHORT);
}

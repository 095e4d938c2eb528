import { Alert, AppState, ToastAndroid } from 'react-native';
import { makeAlert, type Alert as Question } from './queue';

/** Nobody has read the question before. It was the second of two quick taps, on what has opened the alert. */
const READING_TIME = 400;

/**
 * The system loses an alert that it gets while another app is in front, and closes those of a window that it closes.
 * Each has to be answered, since all later ones wait for it.
 */
function show(question: Question): void {
  if (AppState.currentState === 'background') {
    const coming = AppState.addEventListener('change', () => {
      coming.remove();
      show(question);
    });
    return;
  }
  const { title, message, cancelable, press, dismiss } = question;
  const shownAt = performance.now();
  const buttons = question.buttons.map((button) => ({
    ...button,
    onPress: () => (performance.now() - shownAt < READING_TIME ? show(question) : press(button)),
  }));
  Alert.alert(title, message, buttons, { cancelable, onDismiss: cancelable ? dismiss : () => show(question) });
}

export const alert = makeAlert((next) => {
  if (next) show(next);
});

export function toast(text: string, duration: 'short' | 'long' = 'short'): void {
  ToastAndroid.show(text, duration === 'long' ? ToastAndroid.LONG : ToastAndroid.SHORT);
}

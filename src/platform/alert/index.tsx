import { Alert, ToastAndroid } from 'react-native';
import { makeAlert } from './queue';

export const alert = makeAlert((next) => {
  if (!next) return;
  const buttons = next.buttons.map((button) => ({ ...button, onPress: () => next.press(button) }));
  Alert.alert(next.title, next.message, buttons, { cancelable: next.cancelable, onDismiss: next.dismiss });
});

export function toast(text: string, duration: 'short' | 'long' = 'short'): void {
  ToastAndroid.show(text, duration === 'long' ? ToastAndroid.LONG : ToastAndroid.SHORT);
}

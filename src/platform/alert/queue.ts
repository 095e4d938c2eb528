import { callSafely, type Fn } from '../common';
import type { AlertButton, AlertModule, AlertOptions } from './types';

export type Alert = {
  title: string;
  message?: string;
  buttons: AlertButton[];
  cancelable: boolean;
  press(button: AlertButton): void;
  dismiss: Fn;
};

/** Shows one alert at a time. `show` gets nothing when the last one has closed. */
export function makeAlert(show: (alert: Alert | undefined) => void): AlertModule['alert'] {
  const waiting: Alert[] = [];

  // The alert is gone before the caller hears of it, and the next one comes after that.
  const close = (alert: Alert, tell: Fn | undefined) => {
    if (waiting[0] !== alert) return;
    show(undefined);
    if (tell) callSafely(tell);
    waiting.shift();
    if (waiting[0]) show(waiting[0]);
  };

  return (title, message, buttons = [], { cancelable = false, onDismiss }: AlertOptions = {}) => {
    const alert: Alert = {
      title,
      message,
      buttons: buttons.length > 0 ? buttons : [{ text: 'OK' }],
      cancelable,
      press: (button) => close(alert, button.onPress),
      dismiss: () => cancelable && close(alert, onDismiss),
    };
    waiting.push(alert);
    if (waiting.length === 1) show(alert);
  };
}

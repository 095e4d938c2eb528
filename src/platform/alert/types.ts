import type { Fn } from '../common';

export type AlertButton = { text?: string; style?: 'default' | 'cancel' | 'destructive'; onPress?: Fn };
export type AlertOptions = { cancelable?: boolean; onDismiss?: Fn };

export type AlertModule = {
  /** Closes only through a button, unless it is cancelable. A second alert waits for the first. */
  alert(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions): void;
  toast(text: string, duration?: 'short' | 'long'): void;
};

import type { Fn, Off } from '../common';

// biome-ignore lint/suspicious/noExplicitAny: the payload is whatever the sender put in; its reader narrows it.
export type Notification = { payload?: Record<string, any>; foreground?: boolean; userInteraction?: boolean };
export type Presentation = { alert: boolean; sound: boolean; badge: boolean };

/** Events that come before their first listener wait for it: a push may start the app. */
export interface PushModule {
  register(): void;
  onRegistered(listener: (event: { deviceToken: string }) => void): Off;
  onForeground(listener: (notification: Notification, done: (show: Presentation) => void) => void): Off;
  onBackground(listener: (notification: Notification, done: Fn) => void): Off;
  onOpened(listener: (notification: Notification, done: Fn) => void): Off;
  getInitialNotification(): Promise<Notification | null>;
  postLocal(notification: { body?: string; message?: string; userInfo?: object; fireDate?: number }): void;
  cancelAllLocal(): void;
  getDelivered(): Promise<{ identifier: string; channel_id: string }[]>;
  /** Removes all notifications of the channel. */
  removeDelivered(identifier: string, channelId: string): void;
}

export interface PushTesting {
  receive(payload: Record<string, unknown>, where: 'foreground' | 'background'): void;
  open(payload: Record<string, unknown>): void;
  /** What lies on the device, also after its card has gone. */
  delivered(): Record<string, unknown>[];
}

import { exposeTesting, type Fn, isRecord, type Off, testingAtLoad } from '../common';
import { hideCard, showCard } from './cards.web';
import type { Notification, Presentation, PushTesting } from './types';
import { WaitingListeners } from './waiting';

export type * from './types';

type Delivered = { identifier: string; payload: Record<string, unknown> };

const registered = new WaitingListeners<[event: { deviceToken: string }]>();
const foreground = new WaitingListeners<[notification: Notification, done: (show: Presentation) => void]>();
const background = new WaitingListeners<[notification: Notification, done: Fn]>();
const opened = new WaitingListeners<[notification: Notification, done: Fn]>();

const timers = new Set<ReturnType<typeof setTimeout>>();
const LONGEST_TIMER = 2 ** 31 - 1;
let delivered: Delivered[] = [];
let count = 0;

const given = testingAtLoad('push').initial;
let initial: Notification | null = isRecord(given) ? { payload: given } : null;

export function register(): void {
  // No push service reaches a page. The token only lets sign-in run as on a phone.
  Promise.resolve().then(() => registered.emit({ deviceToken: 'browser' }));
}

export function onRegistered(listener: (event: { deviceToken: string }) => void): Off {
  return registered.add(listener);
}

export function onForeground(listener: (n: Notification, done: (show: Presentation) => void) => void): Off {
  return foreground.add(listener);
}

export function onBackground(listener: (notification: Notification, done: Fn) => void): Off {
  return background.add(listener);
}

export function onOpened(listener: (notification: Notification, done: Fn) => void): Off {
  return opened.add(listener);
}

export async function getInitialNotification(): Promise<Notification | null> {
  const notification = initial;
  initial = null;
  return notification;
}

export function postLocal(notification: {
  body?: string;
  message?: string;
  userInfo?: object;
  fireDate?: number;
}): void {
  const message = notification.body ?? notification.message ?? '';
  const show = () => deliver({ message, userInfo: notification.userInfo ?? {} });
  if (notification.fireDate === undefined) show();
  else showAt(notification.fireDate, show);
}

// A timer cannot run for longer than 24 days, so a late one is set again.
function showAt(time: number, show: Fn): void {
  const left = Math.max(0, time - Date.now());
  const timer = setTimeout(
    () => {
      timers.delete(timer);
      if (left > LONGEST_TIMER) showAt(time, show);
      else show();
    },
    Math.min(left, LONGEST_TIMER),
  );
  timers.add(timer);
}

function deliver(payload: Record<string, unknown>): void {
  count += 1;
  const identifier = `notification${count}`;
  delivered.push({ identifier, payload });
  showCard(identifier, String(payload.message ?? ''), () => {
    forget([identifier]);
    opened.emit({ payload }, () => {});
  });
}

function forget(identifiers: string[]): void {
  for (const identifier of identifiers) hideCard(identifier);
  delivered = delivered.filter((entry) => !identifiers.includes(entry.identifier));
}

export function cancelAllLocal(): void {
  for (const timer of timers) clearTimeout(timer);
  timers.clear();
}

export async function getDelivered(): Promise<{ identifier: string; channel_id: string }[]> {
  return delivered.map(({ identifier, payload }) => ({ identifier, channel_id: String(payload.channel_id ?? '') }));
}

export function removeDelivered(_identifier: string, channelId: string): void {
  forget(delivered.filter(({ payload }) => payload.channel_id === channelId).map(({ identifier }) => identifier));
}

export const testing: PushTesting = exposeTesting('push', {
  receive(payload: Record<string, unknown>, where: 'foreground' | 'background') {
    if (where === 'background') {
      deliver(payload);
      background.emit({ payload }, () => {});
    } else {
      foreground.emit({ payload }, (show) => {
        if (show.alert) deliver(payload);
      });
    }
  },
  open(payload: Record<string, unknown>) {
    opened.emit({ payload }, () => {});
  },
  delivered: () => delivered.map(({ payload }) => payload),
});

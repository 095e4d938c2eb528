import * as Notifications from 'expo-notifications';
import { type Fn, isRecord, type Off } from '../common';
import type { Notification, Presentation } from './types';
import { WaitingListeners } from './waiting';

export type * from './types';

const registered = new WaitingListeners<[event: { deviceToken: string }]>();
const foreground = new WaitingListeners<[notification: Notification, done: (show: Presentation) => void]>();
const background = new WaitingListeners<[notification: Notification, done: Fn]>();
const opened = new WaitingListeners<[notification: Notification, done: Fn]>();

const LOCAL = 'brevloLocal';
const CHANNEL = 'default';
// The system drops a notification that nobody has answered for within three seconds.
const LONGEST_WAIT = 2500;

function payloadOf(notification: Notifications.Notification): Record<string, unknown> {
  const { data } = notification.request.content;
  if (!isRecord(data)) return {};
  const local = data[LOCAL];
  return isRecord(local) ? local : data;
}

function isLocal(notification: Notifications.Notification): boolean {
  const { data } = notification.request.content;
  return isRecord(data) && LOCAL in data;
}

function behaviour(show: Presentation): Notifications.NotificationBehavior {
  return {
    shouldShowBanner: show.alert,
    shouldShowList: show.alert,
    shouldPlaySound: show.sound,
    shouldSetBadge: show.badge,
  };
}

let started = false;
// The notification that launched the app; its opening is told by getInitialNotification alone.
let launching: Notifications.NotificationResponse | null = null;

function start(): void {
  if (started) return;
  started = true;
  launching = Notifications.getLastNotificationResponse();
  const launchId = launching?.notification.request.identifier;
  Notifications.setNotificationHandler({
    handleNotification: (notification) =>
      new Promise((resolve) => {
        const answer = (show: Presentation) => resolve(behaviour(show));
        if (isLocal(notification)) {
          answer({ alert: true, sound: true, badge: false });
          return;
        }
        setTimeout(() => answer({ alert: false, sound: true, badge: true }), LONGEST_WAIT);
        foreground.emit({ payload: payloadOf(notification) }, answer);
      }),
  });
  // The handler is not asked about pushes that only carry data.
  Notifications.addNotificationReceivedListener((notification) => {
    const { trigger } = notification.request;
    const message = trigger && 'remoteMessage' in trigger ? trigger.remoteMessage : null;
    if (message && !message.notification) foreground.emit({ payload: payloadOf(notification) }, () => {});
  });
  Notifications.addNotificationResponseReceivedListener(({ notification }) => {
    if (notification.request.identifier !== launchId) opened.emit({ payload: payloadOf(notification) }, () => {});
  });
}

async function askForToken(): Promise<void> {
  await Notifications.setNotificationChannelAsync(CHANNEL, {
    name: 'Brevlo',
    importance: Notifications.AndroidImportance.HIGH,
  });
  await Notifications.requestPermissionsAsync();
  const token = await Notifications.getDevicePushTokenAsync();
  registered.emit({ deviceToken: String(token.data) });
}

export function register(): void {
  start();
  // A build without the push service's keys gets no token and works without pushes.
  askForToken().catch(() => console.warn('This build receives no push notifications.'));
}

export function onRegistered(listener: (event: { deviceToken: string }) => void): Off {
  return registered.add(listener);
}

export function onForeground(listener: (n: Notification, done: (show: Presentation) => void) => void): Off {
  start();
  return foreground.add(listener);
}

export function onBackground(listener: (notification: Notification, done: Fn) => void): Off {
  return background.add(listener);
}

export function onOpened(listener: (notification: Notification, done: Fn) => void): Off {
  start();
  return opened.add(listener);
}

export async function getInitialNotification(): Promise<Notification | null> {
  start();
  const response = launching;
  launching = null;
  if (!response) return null;
  Notifications.clearLastNotificationResponse();
  return { payload: payloadOf(response.notification) };
}

export function postLocal(notification: {
  body?: string;
  message?: string;
  userInfo?: object;
  fireDate?: number;
}): void {
  const message = notification.body ?? notification.message ?? '';
  const { fireDate } = notification;
  Notifications.scheduleNotificationAsync({
    content: { body: message, data: { [LOCAL]: { message, userInfo: notification.userInfo ?? {} } } },
    trigger:
      fireDate === undefined
        ? { channelId: CHANNEL }
        : { type: Notifications.SchedulableTriggerInputTypes.DATE, date: fireDate, channelId: CHANNEL },
  }).catch(() => {});
}

export function cancelAllLocal(): void {
  Notifications.cancelAllScheduledNotificationsAsync().catch(() => {});
}

export async function getDelivered(): Promise<{ identifier: string; channel_id: string }[]> {
  const presented = await Notifications.getPresentedNotificationsAsync().catch(() => []);
  return presented.map((notification) => ({
    identifier: notification.request.identifier,
    channel_id: String(payloadOf(notification).channel_id ?? ''),
  }));
}

export function removeDelivered(_identifier: string, channelId: string): void {
  getDelivered().then((delivered) => {
    for (const { identifier, channel_id } of delivered) {
      if (channel_id === channelId) Notifications.dismissNotificationAsync(identifier).catch(() => {});
    }
  });
}

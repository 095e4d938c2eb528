import { AppState } from 'react-native';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { EventEmitter } from '@/common/events';
import { getStore, StoreHolder } from '@/common/store-holder';
import { getCurrentUserId } from '@/entities/base';
import { setDeviceToken } from '@/entities/general/server';
import { getPosts } from '@/entities/posts/loading';
import { isAndroid } from '@/platform/device';
import * as push from '@/platform/push';
import type { Notification, Presentation } from '@/platform/push/types';
import { markChannelViewedAndRead } from '@/shell/chat/channel';
import { fetchPostActionWithRetry } from '@/shell/chat/channel-posts';
import { flashMessage } from '@/shell/navigation/navigation';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { endLostSession } from '@/shell/session/session';
import { waitForHydration } from '@/store/persistence/hydration';

const SCREEN_CHECK_TIME = 500;
const STORE_CHECK_TIME = 200;

type LocalNotification = Parameters<typeof push.postLocal>[0];

/** Whoever has signed in must be known, too: after a crash the stored state may not tell yet. */
const canBeTold = (): boolean => {
  const { store } = StoreHolder;
  if (!store || !AppRuntimeState.getNavigationTopComponentId()) return false;
  return !Client4.hasSession() || getCurrentUserId(store.getState()) !== '';
};

const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

/** The app's one link to the phone's notifications. Some of them come before there is a store. */
class PushNotificationHandler {
  /** Later tokens are the same one: it does not change while the app runs. */
  private configured = false;

  start(): void {
    push.register();
    push.onOpened(this.onNotificationOpened);
    push.onRegistered(this.onRemoteNotificationsRegistered);
    push.onBackground(this.onNotificationReceivedBackground);
    push.onForeground(this.onNotificationReceivedForeground);
    void this.getInitialNotification();
  }

  // --- What arrives

  handleNotification = async (notification: Notification): Promise<void> => {
    const { payload, foreground, userInteraction } = notification;
    if (!StoreHolder.store || !payload) return;
    const { dispatch, getState } = getStore();
    if (!getCurrentUserId(getState())) return;

    if (payload.type === 'clear') {
      dispatch(markChannelViewedAndRead(payload.channel_id, false));
    } else if (payload.type === 'session') {
      await dispatch(endLostSession(false));
    } else if (payload.type === 'message') {
      const { channel_id } = payload;
      // Nobody waits for it: on a slow line a tapped notification would seem dead.
      if (channel_id) void dispatch(fetchPostActionWithRetry(channel_id, getPosts(channel_id)));
      if (foreground) {
        flashMessage(General.FEEDBACK_TYPES.INFO, payload.channel_name, payload.message);
      } else if (userInteraction && !payload.userInfo?.local) {
        EventEmitter.emit('NOTIFICATION_IN_APP', notification);
      }
    }
  };

  /** The notification that the app was started with waits until there is a screen to show it on. */
  getInitialNotification = async (): Promise<void> => {
    const notification = await push.getInitialNotification();
    if (!notification) return;
    await this.open(notification);
  };

  private async open(notification: Notification): Promise<void> {
    notification.userInteraction = true;
    while (!canBeTold()) await wait(SCREEN_CHECK_TIME);
    await this.handleNotification(notification);
  }

  onNotificationReceivedForeground = (
    notification: Notification,
    completion: (presentation: Presentation) => void,
  ): void => {
    notification.foreground = AppState.currentState === 'active';
    completion({ alert: false, sound: true, badge: true });
    void this.handleNotification(notification);
  };

  onNotificationReceivedBackground = (notification: Notification, completion: () => void): void => {
    void this.handleNotification(notification);
    completion();
  };

  onNotificationOpened = (notification: Notification, completion: () => void): void => {
    void this.open(notification);
    completion();
  };

  /** Sign-in gives the token to the server, which then sends pushes for the session. */
  onRemoteNotificationsRegistered = ({ deviceToken }: { deviceToken: string }): void => {
    if (this.configured) return;
    const prefix = isAndroid ? General.PUSH_NOTIFY_ANDROID_REACT_NATIVE : General.PUSH_NOTIFY_APPLE_REACT_NATIVE;
    const token = `${prefix}:${deviceToken}`;
    AppRuntimeState.deviceToken = token;
    const { store } = StoreHolder;
    if (!store) {
      setTimeout(() => this.onRemoteNotificationsRegistered({ deviceToken }), STORE_CHECK_TIME);
      return;
    }
    this.configured = true;
    waitForHydration(store, () => void store.dispatch(setDeviceToken(token)));
  };

  // --- What the phone shows

  clearChannelNotifications = async (channelId: string): Promise<void> => {
    const delivered = await push.getDelivered();
    const first = delivered.find((notification) => notification.channel_id === channelId);
    if (first) push.removeDelivered(first.identifier, channelId);
  };

  /** Those that lie on the phone show messages, too. */
  clearNotifications = async (): Promise<void> => {
    this.cancelAllLocalNotifications();
    for (const { identifier, channel_id } of await push.getDelivered()) push.removeDelivered(identifier, channel_id);
  };

  localNotification = (notification: LocalNotification): void => push.postLocal(notification);
  scheduleNotification = (notification: LocalNotification & { fireDate: number }): void => push.postLocal(notification);
  cancelAllLocalNotifications = (): void => push.cancelAllLocal();
}

export const PushNotifications = new PushNotificationHandler();

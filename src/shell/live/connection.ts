import { AppState } from 'react-native';
import { Client4 } from '@/client/client4';
import type { AppStore } from '@/common/store-holder';
import { getCurrentChannelId, getCurrentUserId } from '@/entities/base';
import { startPeriodicStatusUpdates, stopPeriodicStatusUpdates } from '@/entities/users/statuses';
import { createIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { Listeners } from '@/platform/common';
import { isConnected, onChange } from '@/platform/connectivity';
import { retryPictures } from '@/platform/image';
import { markChannelViewedAndReadOnReconnect } from '@/shell/chat/channel';
import { connection } from '@/shell/device/device-actions';
import { getCurrentLocale } from '@/shell/device/locale';
import { PushNotifications } from '@/shell/device/push-notifications';
import { updateOpenedChannel } from '@/shell/live/catch-up';
import { checkConnection } from '@/shell/live/connection-check';
import { close, init } from '@/shell/live/websocket';
import { WebSocketClient } from '@/shell/live/websocket-client';
import { logout, setCurrentUserStatusOffline } from '@/shell/session/session';

const RETRY_TIME = 5000;
/** A line that is closed sooner was refused. */
const SHORTEST_LINE = 1000;
const CLEAR_NOTIFICATIONS_TIME = 1000;
const CHECK_TIME = 60_000;

type Timer = ReturnType<typeof setTimeout>;

/**
 * Keeps the live connection open while somebody is signed in and the app is in front, whichever screen shows. The bars
 * on the screens only draw what this knows.
 */
class ConnectionController {
  private store: AppStore | null = null;
  private userId = '';
  private channelId = '';
  /** Whether the websocket has been opened from here and not been closed again. */
  private isOpen = false;
  private isNoticeShown = false;
  private retry: Timer | undefined;
  private clearing: Timer | undefined;
  private checking: ReturnType<typeof setInterval> | undefined;
  private connectedAt = 0;
  /** Only the newest check counts: an earlier one may end later. */
  private checks = 0;
  private readonly noticeChanges = new Listeners();

  /** Called once, when there is a store. */
  start(store: AppStore): void {
    this.store = store;
    store.subscribe(this.follow);
    AppState.addEventListener('change', this.handleAppStateChange);
    onChange(this.handleConnectionChange);
    this.follow();
  }

  // --- The notice that the bars draw

  isNoticeWanted = (): boolean => this.isNoticeShown;
  onNoticeChange = (listener: () => void): (() => void) => {
    const off = this.noticeChanges.add(listener);
    return () => off.remove();
  };

  private showNotice(isShown: boolean): void {
    if (isShown === this.isNoticeShown) return;
    this.isNoticeShown = isShown;
    this.noticeChanges.emit();
    if (isShown) this.store?.dispatch(setCurrentUserStatusOffline());
    else retryPictures();
  }

  // --- What the app does

  /** Follows who is signed in, what they look at and how the websocket is. */
  private follow = (): void => {
    if (!this.store) return;
    const state = this.store.getState();
    // The stored state names its user before the session is back.
    const userId = Client4.hasSession() ? getCurrentUserId(state) : '';
    const hasUserChanged = userId !== this.userId;
    const channelId = getCurrentChannelId(state);
    const hasChannelChanged = channelId !== this.channelId;
    const { status } = state.requests.general.websocket;
    this.userId = userId;
    this.channelId = channelId;

    if (state.websocket.connected && state.websocket.lastConnectAt !== this.connectedAt) {
      this.connectedAt = state.websocket.lastConnectAt;
      this.checkLine();
    }
    if (hasUserChanged) {
      this.leave();
      if (userId) void this.connect(true);
    }
    if (hasChannelChanged) {
      clearTimeout(this.clearing);
      if (state.websocket.connected) void this.store.dispatch(updateOpenedChannel(channelId));
    }
    if (status === 'success') {
      clearTimeout(this.retry);
      this.showNotice(false);
    } else if (status === 'failure' && !this.isNoticeShown && this.isActive()) {
      this.showNotice(true);
      // The client tries again by itself, but waits longer each time. Where the session has ended, each new line is refused.
      if (Date.now() - this.connectedAt > SHORTEST_LINE) void this.connect(true);
      else this.retry = setTimeout(() => void this.connect(), RETRY_TIME);
    }
  };

  private isActive = (): boolean => this.userId !== '' && AppState.currentState !== 'background';

  private leave(): void {
    this.checks += 1;
    clearTimeout(this.retry);
    clearTimeout(this.clearing);
    this.handleWebSocket(false, false);
    this.showNotice(false);
  }

  private handleAppStateChange = (state: string): void => {
    if (!this.userId) return;
    if (state !== 'active') {
      this.checks += 1;
      clearTimeout(this.retry);
      this.handleWebSocket(false);
      return;
    }
    void this.connect(true);
    const { channelId } = this;
    if (!channelId) return;
    clearTimeout(this.clearing);
    this.clearing = setTimeout(() => {
      void PushNotifications.clearChannelNotifications(channelId);
      this.store?.dispatch(markChannelViewedAndReadOnReconnect(channelId));
    }, CLEAR_NOTIFICATIONS_TIME);
  };

  private handleConnectionChange = (hasInternet: boolean): void => {
    void this.store?.dispatch(connection(hasInternet));
    if (this.isActive()) void this.connect(true);
  };

  // --- The connection

  /** Opens the websocket if the server can be reached, else closes it and tries again later. */
  connect = async (showNotice = false): Promise<void> => {
    clearTimeout(this.retry);
    this.checks += 1;
    const check = this.checks;
    const { hasInternet, serverReachable } = await checkConnection(await isConnected());
    if (check !== this.checks || !this.isActive()) return;

    void this.store?.dispatch(connection(hasInternet));
    if (serverReachable) {
      this.handleWebSocket(true);
      return;
    }
    // First, as an open websocket takes the notice away again.
    this.handleWebSocket(false);
    if (showNotice) this.showNotice(true);
    // A phone that has withheld the network from an app in the background does not tell when that is over.
    this.retry = setTimeout(() => void this.connect(), RETRY_TIME);
  };

  /** A session that goes on gets what it missed when the websocket opens again. */
  private handleWebSocket(open: boolean, shouldResync = true): void {
    const { store } = this;
    if (!store || (!open && !this.isOpen)) return;
    this.isOpen = open;
    clearInterval(this.checking);
    if (open) {
      this.checking = setInterval(this.checkLine, CHECK_TIME);
      void this.initializeWebSocket(store);
      void store.dispatch(startPeriodicStatusUpdates());
    } else {
      store.dispatch(close(shouldResync));
      void store.dispatch(stopPeriodicStatusUpdates());
    }
  }

  private checkLine = (): void =>
    WebSocketClient.check(this.userId, () => {
      this.handleWebSocket(false);
      void this.connect();
    });

  private async initializeWebSocket(store: AppStore): Promise<void> {
    try {
      await store.dispatch(init({ forceConnection: true }));
    } catch (error) {
      console.warn('The live connection could not be started', error);
      const intl = createIntl(getCurrentLocale(store.getState()));
      alert(
        intl.formatMessage({ id: 'mobile.authentication_error.title' }),
        intl.formatMessage({ id: 'mobile.authentication_error.message' }),
        [
          {
            text: intl.formatMessage({ id: 'navbar_dropdown.logout' }),
            onPress: () => void store.dispatch(logout()),
          },
        ],
        { cancelable: false },
      );
      store.dispatch(close(true));
    }
  }
}

export const Connection = new ConnectionController();

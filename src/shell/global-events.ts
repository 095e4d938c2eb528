import { AppState, Dimensions } from 'react-native';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { ClientConfig } from '@/client/records';
import { EventEmitter, type LostChannel } from '@/common/events';
import { getStore, StoreHolder } from '@/common/store-holder';
import { compareVersions } from '@/common/versions';
import { AppConfig } from '@/config';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import { setAppState, setServerVersion } from '@/entities/general/server';
import { createIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { isTablet } from '@/platform/device';
import { onUrl } from '@/platform/linking';
import { onChange as onManagedConfigChange } from '@/platform/managedConfig';
import type { Notification } from '@/platform/push/types';
import { setDeviceAsTablet, setDeviceDimensions, setDeviceOrientation } from '@/shell/device/device-actions';
import { checkCodePushUpdate } from '@/shell/device/hot-updates';
import { getCurrentLocale } from '@/shell/device/locale';
import { autoUpdateTimezone, getDeviceTimezoneAsync, isTimezoneEnabled } from '@/shell/device/time-zone';
import { flashMessage } from '@/shell/navigation/navigation';
import { navigateToTeamsPage } from '@/shell/navigation/teams-page';
import { leaveLostChannel } from '@/shell/open-channel';
import { JavascriptAndNativeErrorHandler } from '@/shell/reports/error-handling';
import { init as startAnalytics, stopAnalytics } from '@/shell/reports/telemetry';
import { loadServerConfig, setDeepLinkURL, startDataCleanup } from '@/shell/root-actions';
import { type AppCredentials, getAppCredentials } from '@/shell/session/credentials';
import { ManagedConfigHandler } from '@/shell/session/managed-config';
import { loadMe, logout } from '@/shell/session/session';
import { removeSession } from '@/shell/session/sign-out';
import { waitForHydration } from '@/store/persistence/hydration';

/** Back within this time, the person need not unlock the app again. */
const PASSCODE_GRACE = 5000;

type LaunchApp = (credentials?: AppCredentials | null) => Promise<void>;
type Size = { width: number; height: number };

/** Listens for what no screen owns. */
class Handler {
  launchApp: LaunchApp | null = null;
  pushNotificationListener = false;
  private signingOut: Promise<void> | null = null;
  private refusedVersion = '';

  start(): void {
    EventEmitter.on('NAVIGATION_RESET', () => void this.onLogout());
    EventEmitter.on('RESTART_APP', () => void this.onRestartApp());
    EventEmitter.on('NAVIGATION_NO_TEAMS', () => void navigateToTeamsPage('SelectTeam'));
    EventEmitter.on('NAVIGATION_ERROR_TEAMS', () => void navigateToTeamsPage('ErrorTeamsList'));
    EventEmitter.on('server_version_changed', (version: string) => void this.onServerVersionChanged(version));
    EventEmitter.on('config_changed', (config: ClientConfig) => this.onServerConfigChanged(config));
    EventEmitter.on('switch_to_default_channel', (teamId, lost) => this.onSwitchToDefaultChannel(teamId, lost));
    Dimensions.addEventListener('change', ({ window }) => this.onOrientationChange(window));
    AppState.addEventListener('change', (state) => this.onAppStateChange(state));
    onUrl(({ url }) => this.onDeepLink(url));
  }

  /** Called once, when there is a store. `launchApp` opens the first screen again after a sign-out. */
  configure({ launchApp }: { launchApp: LaunchApp }): void {
    this.launchApp = launchApp;
    this.onAppStateChange('active');
    this.onOrientationChange(Dimensions.get('window'));
    JavascriptAndNativeErrorHandler.initializeErrorHandling(getStore());
    onManagedConfigChange(() => this.onManagedConfigurationChange());
  }

  onManagedConfigurationChange(): void {
    void ManagedConfigHandler.handleManagedConfig();
  }

  // --- The app and its window

  onAppStateChange(state: string): void {
    if (StoreHolder.store) {
      const { enabled, previousAppState } = ManagedConfigHandler;
      void StoreHolder.store.dispatch(setAppState(state === 'active'));
      if (state === 'active') {
        void checkCodePushUpdate();
        // The prompt of a managed device takes the app out of the front for a moment itself.
        if (!enabled || previousAppState === 'background') void this.appActive();
      }
      if (state === 'background') this.appInactive();
    }
    ManagedConfigHandler.previousAppState = state;
  }

  async appActive(): Promise<void> {
    this.turnOnInAppNotificationHandling();
    void this.setUserTimezone();
    const { enabled, inAppPinCode, inBackgroundSince, performingAuthentication } = ManagedConfigHandler;
    // The phone's own passcode screen sends the app to the background, too.
    if (enabled && inAppPinCode && !performingAuthentication) {
      const wasAway = inBackgroundSince !== null && Date.now() - inBackgroundSince >= PASSCODE_GRACE;
      await ManagedConfigHandler.handleAuthentication(wasAway);
    }
    ManagedConfigHandler.inBackgroundSince = null;
  }

  appInactive(): void {
    this.turnOffInAppNotificationHandling();
    ManagedConfigHandler.inBackgroundSince = Date.now();
    getStore().dispatch(startDataCleanup());
    // The system may end the app at any time from now on.
    StoreHolder.persistor?.flush().catch((error) => console.warn('The state could not be written', error));
  }

  onOrientationChange({ width, height }: Size): void {
    if (!StoreHolder.store) return;
    const { dispatch, getState } = StoreHolder.store;
    const { orientation, dimension } = getState().device;
    if (isTablet) dispatch(setDeviceAsTablet());
    const held = height > width ? ViewTypes.PORTRAIT : ViewTypes.LANDSCAPE;
    if (held !== orientation) dispatch(setDeviceOrientation(held));
    if (height !== dimension.deviceHeight || width !== dimension.deviceWidth) {
      dispatch(setDeviceDimensions(height, width));
    }
  }

  onDeepLink(url: string): void {
    if (url) getStore().dispatch(setDeepLinkURL(url));
  }

  async setUserTimezone(): Promise<void> {
    const store = getStore();
    // At the start nobody is signed in before the stored state is back.
    await new Promise<void>((resolve) => waitForHydration(store, resolve));
    const { dispatch, getState } = store;
    if (!isTimezoneEnabled(getState()) || !getCurrentUserId(getState())) return;
    await dispatch(autoUpdateTimezone(await getDeviceTimezoneAsync()));
  }

  // --- Notifications while the app is in front

  turnOnInAppNotificationHandling(): void {
    if (this.pushNotificationListener) return;
    this.pushNotificationListener = true;
    EventEmitter.on('NOTIFICATION_IN_APP', this.handleInAppNotification);
  }

  turnOffInAppNotificationHandling(): void {
    this.pushNotificationListener = false;
    EventEmitter.off('NOTIFICATION_IN_APP', this.handleInAppNotification);
  }

  handleInAppNotification = ({ payload }: Notification): void => {
    if (payload) flashMessage(General.FEEDBACK_TYPES.INFO, payload.channel_name, payload.message);
  };

  // --- The server

  onServerConfigChanged(config: ClientConfig): void {
    this.configureAnalytics(config);
    void checkCodePushUpdate();
  }

  configureAnalytics(config: ClientConfig | undefined): void {
    if (config?.DiagnosticsEnabled === 'true' && config.DiagnosticId && AppConfig.SegmentApiKey) startAnalytics(config);
    else stopAnalytics();
  }

  async onServerVersionChanged(version: string): Promise<void> {
    const [number] = /^\d+.\d+.\d+(-[\w.-]+)?/.exec(version) ?? [];
    if (!number) return;
    const { dispatch, getState } = getStore();
    if ((compareVersions(number, AppConfig.MinServerVersion) ?? 0) < 0) {
      // Every answer names it again. Only who signs in has to hear it a second time.
      if (number === this.refusedVersion && !Client4.hasSession()) {
        Client4.serverVersion = '';
        return;
      }
      this.refusedVersion = number;
      const intl = createIntl(getCurrentLocale(getState()));
      const say = (part: 'title' | 'description' | 'button') =>
        intl.formatMessage({ id: `mobile.server_upgrade.${part}` as const });
      const button = { text: say('button'), onPress: () => void this.serverUpgradeNeeded() };
      alert(say('title'), say('description'), [button], { cancelable: false });
      return;
    }
    if (!getCurrentUserId(getState())) return;
    void dispatch(setServerVersion(version));
    const { config } = await dispatch(loadServerConfig());
    this.configureAnalytics(config);
  }

  async serverUpgradeNeeded(): Promise<void> {
    const { dispatch } = getStore();
    void dispatch(setServerVersion(''));
    // The sign-out forgets the version with the session: before, the next answer would bring the notice again.
    if (await getAppCredentials()) await dispatch(logout());
    else Client4.serverVersion = '';
  }

  onSwitchToDefaultChannel(teamId: string, lost: LostChannel): void {
    void getStore().dispatch(leaveLostChannel(teamId, lost));
  }

  // --- The session

  /** Several refused requests can end the same session; it ends once. */
  onLogout(): Promise<void> {
    this.signingOut ??= this.signOut().finally(() => {
      this.signingOut = null;
    });
    return this.signingOut;
  }

  /** Resolves when no sign-out is under way any more. */
  async signedOut(): Promise<void> {
    await this.signingOut;
  }

  /** The same clean-up for a caller that opens the next screen itself. */
  clearAppCache = (): Promise<void> => removeSession();

  private async signOut(): Promise<void> {
    await removeSession();
    await this.launchApp?.();
  }

  /** Loads the session anew after the stored data was emptied. */
  async onRestartApp(): Promise<void> {
    const { dispatch, getState } = getStore();
    const user = getCurrentUser(getState());
    await dispatch(loadServerConfig());
    await dispatch(loadMe(user));
    this.onOrientationChange(Dimensions.get('window'));
  }
}

export const GlobalEventHandler = new Handler();

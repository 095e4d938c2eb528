import { preloadNextScreens, preloadScreen, registerScreens } from '@/app/registry';
import { setEndSession } from '@/client/actions/helpers';
import { Client4 } from '@/client/client4';
import { isRefused, toError } from '@/common/errors';
import { getStore, StoreHolder } from '@/common/store-holder';
import { validatePreviousVersion } from '@/common/versions';
import { AppConfig } from '@/config';
import { getCurrentUserId } from '@/entities/base';
import { forgetLeftPicked } from '@/entities/files/picked';
import { isSkippedSelectServerScreen } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { createIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { locales } from '@/platform/device';
import { getInitialURL } from '@/platform/linking';
import { afterInteractions, onAppeared, onAppLaunched, onDisappeared, setDefaultOptions } from '@/platform/navigation';
import { onNativeMetrics } from '@/platform/reports';
import { forgetCurrentChannel } from '@/shell/chat/channel';
import { PushNotifications } from '@/shell/device/push-notifications';
import { setDefaultSidebar } from '@/shell/device/shared-bucket';
import { NativeThemeFollower } from '@/shell/device/theme-follower';
import { GlobalEventHandler } from '@/shell/global-events';
import { Connection } from '@/shell/live/connection';
import { startNetwork } from '@/shell/live/network';
import {
  resetToChannel,
  resetToLogin,
  resetToSelectServer,
  resetToWelcome,
  setNotificationBadge,
} from '@/shell/navigation/navigation';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import {
  captureException,
  captureJSException,
  captureMessage,
  cleanUrlForLogging,
} from '@/shell/reports/crash-reports';
import { getDeviceInfo, TelemetryRecorder } from '@/shell/reports/telemetry';
import { setDeepLinkURL } from '@/shell/root-actions';
import { type AppCredentials, getAppCredentials, isGuestSession } from '@/shell/session/credentials';
import { ManagedConfigHandler } from '@/shell/session/managed-config';
import { forceLogoutIfNecessary, loadMe, logout } from '@/shell/session/session';
import { emptyState, resetState } from '@/shell/session/sign-out';
import { configureStore } from '@/store/configure';
import { setCrashReports } from '@/store/middlewares/crash-reports';
import { waitForHydration } from '@/store/persistence/hydration';
import { getStorage } from '@/store/persistence/storage';
import { registerNotificationBadge } from '@/store/reducers/entities/notifications';

const RETRY_TIME = 3000;
const LONGEST_RETRY_TIME = 60_000;

// --- The first screen

/** Ends early when the live connection has opened after the given time. */
function waitForServer(time: number, lastConnectAt: number): Promise<void> {
  const { getState, subscribe } = getStore();
  return new Promise((resolve) => {
    const check = () => {
      if (getState().websocket.lastConnectAt !== lastConnectAt) end();
    };
    const end = () => {
      clearTimeout(timer);
      unsubscribe();
      resolve();
    };
    const timer = setTimeout(end, time);
    const unsubscribe = subscribe(check);
    check();
  });
}

/** What is stored shows meanwhile, however long it takes until the server answers. */
async function reloadSession(retryTime = RETRY_TIME): Promise<void> {
  const { dispatch, getState } = getStore();
  const { lastConnectAt } = getState().websocket;
  const { error } = await dispatch(loadMe());
  if (!error || isRefused(error)) return;
  await waitForServer(retryTime, lastConnectAt);
  if (Client4.hasSession()) await reloadSession(Math.min(retryTime * 2, LONGEST_RETRY_TIME));
}

async function openSession(credentials: AppCredentials): Promise<void> {
  const store = getStore();
  const { version, previousVersion: restoredFrom } = store.getState().app;
  // In the first run nothing was restored: whoever has signed in since then stays so when the window is opened anew.
  const previousVersion = restoredFrom ?? (getCurrentUserId(store.getState()) ? version : undefined);
  // A guest's session is not the guest's own to end.
  if (!isGuestSession(credentials) && !validatePreviousVersion(previousVersion)) {
    const error = new Error(`Previous app version "${previousVersion}" is invalid.`);
    captureJSException(error, false, store);
    await store.dispatch(logout());
    return;
  }
  // Somebody else has signed in since, in another page.
  const storedUserId = getCurrentUserId(store.getState());
  if (storedUserId && storedUserId !== Client4.getUserId()) await emptyState();
  // It would count as read while the board shows.
  store.dispatch(forgetCurrentChannel());
  void reloadSession();
  await (isGuestSession(credentials) ? resetToWelcome : resetToChannel)({ skipMetrics: true });
  afterInteractions(() => void forgetLeftPicked(store.getState()));
}

async function openSignIn(): Promise<void> {
  const { getState } = getStore();
  // The app was ended in the middle of a sign-out: what it had not removed yet goes now.
  if (getCurrentUserId(getState())) await resetState();
  if (isSkippedSelectServerScreen(getState())) await resetToLogin();
  else if (AppConfig.AutoSelectServerUrl) await resetToWelcome({ skipMetrics: true });
  else await resetToSelectServer(ManagedConfigHandler.allowOtherServers);
}

/** Opens the first screen as soon as the stored state is back. Run again after every sign-out. */
export async function launchApp(credentials?: AppCredentials | null): Promise<void> {
  TelemetryRecorder.start(['start:welcome_screen', 'start:select_server_screen', 'start:channel_screen']);
  waitForHydration(getStore(), () => void (credentials ? openSession(credentials) : openSignIn()));
  TelemetryRecorder.startSinceLaunch(['start:splash_screen']);
  AppRuntimeState.appStarted = true;
  const url = await getInitialURL();
  if (url) getStore().dispatch(setDeepLinkURL(url));
}

// --- The launch

/** Tells the server which app is asking, and where the company pages are. */
async function identifyClient(): Promise<void> {
  const { bundle_id, app_version } = await getDeviceInfo();
  Client4.setBundleId(bundle_id);
  Client4.setAppVersion(app_version);
  Client4.setCompanyFrontendUrl(AppConfig.DefaultHalvernFrontendUrl);
  Client4.setCompanyBackendUrl(AppConfig.DefaultHalvernBackendUrl);
}

/** Drafts and unsent messages are nowhere else, so giving them up takes a second word. */
function askAboutUnreadableState(): Promise<'retry' | 'start empty'> {
  const intl = createIntl(locales[0]?.languageCode ?? '');
  const say = (id: MessageId) => intl.formatMessage({ id });
  return new Promise((resolve) => {
    const retry = { text: say('mobile.post.failed_retry'), onPress: () => resolve('retry') };
    const empty = { text: say('mobile.advanced_settings.delete'), onPress: () => resolve('start empty') };
    const deleteTitle = say('mobile.advanced_settings.delete_title');
    const confirm = () =>
      alert(deleteTitle, say('mobile.advanced_settings.delete_message'), [retry, empty], { cancelable: false });
    alert(say('mobile.error_handler.title'), undefined, [{ text: deleteTitle, onPress: confirm }, retry], {
      cancelable: false,
    });
  });
}

async function buildStore(): Promise<void> {
  configureStore(await getStorage('default'), {}, { onUnreadable: askAboutUnreadableState });
  NativeThemeFollower.configure();
  GlobalEventHandler.configure({ launchApp });
  Connection.start(getStore());
  registerScreens();
  if (globalThis.BREVLO_CONFIG?.testing === true) (await import('@/app/testing')).offerTesting();
}

async function startFirstTime(credentials: AppCredentials | null): Promise<void> {
  await ManagedConfigHandler.handleManagedConfig();
  await launchApp(credentials);
  if (!ManagedConfigHandler.enabled) return;
  if (!(await ManagedConfigHandler.checkIntegrity())) return;
  if (ManagedConfigHandler.inAppPinCode) await ManagedConfigHandler.handleAuthentication();
}

async function handleLaunched(): Promise<void> {
  const credentials = await getAppCredentials();
  preloadScreen(credentials ? 'Board' : 'Welcome');
  await identifyClient();
  if (AppRuntimeState.appStarted) {
    await launchApp(credentials);
    return;
  }
  if (!StoreHolder.store) await buildStore();
  if (!AppRuntimeState.appStarted) await startFirstTime(credentials);
}

/** Without its store the app can show nothing, so all that is left is to try again. */
function offerRetry(error: unknown): void {
  console.error('The app could not start', error);
  const intl = createIntl(locales[0]?.languageCode ?? '');
  const say = (id: MessageId) => intl.formatMessage({ id });
  const retry = { text: say('mobile.post.failed_retry'), onPress: launch };
  // Mostly it is the device that has no place for the store, and the person may be able to change that.
  alert(say('mobile.error_handler.title'), toError(error).message, [retry], { cancelable: false });
}

let launching: Promise<void> = Promise.resolve();

/** The system may tell of a second launch before the first is through. */
function launch(): void {
  launching = launching.then(handleLaunched).catch(offerRetry);
}

function timeNativeStart(): void {
  if (!AppConfig.TelemetryEnabled) return;
  const listening = onNativeMetrics((native) => {
    listening.remove();
    const { appReload, processPackagesStart, processPackagesEnd, appContentAppeared } = native;
    TelemetryRecorder.setAppStartTime(appReload);
    TelemetryRecorder.include([
      { name: 'start:process_packages', startTime: processPackagesStart, endTime: processPackagesEnd },
      { name: 'start:content_appeared', startTime: appReload, endTime: appContentAppeared },
    ]);
    TelemetryRecorder.start(['start:overall'], appReload);
  });
}

/** Puts every service in place, in this order, and waits for the first drawing. */
export function start(): void {
  setDefaultOptions({ layout: { orientation: ['portrait'] } });
  setEndSession((error, dispatch) => void dispatch(forceLogoutIfNecessary(error)));
  setCrashReports({ captureMessage, captureException, cleanUrlForLogging });
  registerNotificationBadge(setNotificationBadge);
  void setDefaultSidebar();
  startNetwork();
  GlobalEventHandler.start();
  PushNotifications.start();
  NativeThemeFollower.start();
  timeNativeStart();

  // Overlays lie over a screen and never become the one that navigation acts on.
  onAppeared(({ componentId, componentName, kind }) => {
    if (kind === 'screen') AppRuntimeState.addNavigationComponentId(componentId);
    preloadNextScreens(componentName);
  });
  onDisappeared(({ componentId, kind }) => {
    if (kind === 'screen') AppRuntimeState.removeNavigationComponentId(componentId);
  });
  onAppLaunched(launch);
}

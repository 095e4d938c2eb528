import { General } from '@/client/constants/general';
import { renewSession } from '@/common/per-session';
import { getStore, StoreHolder } from '@/common/store-holder';
import { forgetAllPicked } from '@/entities/files/picked';
import { resetMomentLocale } from '@/i18n/loader';
import { clearCookies } from '@/platform/http';
import { google } from '@/platform/socialSignIn';
import { plainStore } from '@/platform/storage';
import { PushNotifications } from '@/shell/device/push-notifications';
import { BucketStorage } from '@/shell/device/shared-bucket';
import { deleteFileCache } from '@/shell/files/cache';
import { cancelAll } from '@/shell/files/transfers';
import { close } from '@/shell/live/websocket';
import { clearScreens } from '@/shell/navigation/navigation';
import { removeAppCredentials } from '@/shell/session/credentials';
import { getStateAfterSignOut } from '@/store/signed-out-state';

const report = (what: string) => (error: unknown) => console.warn(`After the sign-out ${what} stayed`, error);

/** Empties the app's state, and waits until the old one is off the disk. */
export async function emptyState(): Promise<void> {
  const { dispatch, getState } = getStore();
  dispatch({ type: General.OFFLINE_STORE_PURGE, state: getStateAfterSignOut(getState()) });
  await StoreHolder.persistor?.flush().catch(report('the stored state'));
}

/** The same for the plain store and the state. */
export async function resetState(): Promise<void> {
  await Promise.all([plainStore.clear().catch(report('some settings')), forgetAllPicked()]);
  await emptyState();
}

/**
 * Removes everything that belongs to the session. The screens go first, so that none of them writes a draft or asks for
 * data again while the rest is being removed.
 */
export async function removeSession(): Promise<void> {
  renewSession();
  const credentials = removeAppCredentials();
  getStore().dispatch(close());
  await clearScreens();
  await cancelAll();
  await Promise.all([
    credentials,
    deleteFileCache(),
    clearCookies().catch(report('cookies')),
    PushNotifications.clearNotifications().catch(report('notifications')),
    google.revoke().catch(report('the sign-in with Google')),
  ]);
  for (const name of ['cert', 'emm']) BucketStorage.removePreference(name);
  resetMomentLocale();
  // Some screens save something when they close.
  renewSession();
  await resetState();
}

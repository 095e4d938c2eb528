import { Client4 } from '@/client/client4';
import { ViewTypes } from '@/client/constants/views';
import { getStore } from '@/common/store-holder';
import { appVersion, isAndroid } from '@/platform/device';
import { getPackage, notifyReady, sync } from '@/platform/hotUpdate';

/** Keeps what the upgrade screens know of the running and the waiting version up to date. */
export async function getPendingPackage(): Promise<void> {
  const { dispatch } = getStore();
  const running = await getPackage('running');
  // Labels are numbers behind a letter: "v12".
  const label = running?.label.slice(1) ?? '';
  if (running) Client4.setPushVersion(label);
  // The stored version may be from before the app itself was replaced.
  const currentVersion = running ? `${running.appVersion}-${label}` : appVersion;
  dispatch({ type: ViewTypes.SET_CURRENT_VERSION, currentVersion });

  const latest = await getPackage('latest');
  const pendingPackage = latest?.isPending ? latest : await getPackage('pending');
  if (pendingPackage) dispatch({ type: ViewTypes.SET_PENDING_VERSION, pendingPackage });
  // The one that waited runs by now.
  else dispatch({ type: ViewTypes.RESET_PENDING_VERSION });
}

/** Fetches a newer bundle of the app. The service installs only what is signed. */
export async function checkCodePushUpdate(): Promise<void> {
  try {
    notifyReady();
    const outcome = await sync(
      isAndroid ? { installMode: 'nextRestart' } : { installMode: 'nextSuspend', minimumBackgroundSeconds: 60 },
    );
    if (outcome !== 'failed') await getPendingPackage();
  } catch (error) {
    console.warn('The check for a newer version failed', error);
  }
}

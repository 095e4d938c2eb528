import { Client4 } from '@/client/client4';
import { ViewTypes } from '@/client/constants/views';
import { getStore } from '@/common/store-holder';
import { isAndroid } from '@/platform/device';
import { getPackage, notifyReady, sync } from '@/platform/hotUpdate';

/** Keeps what the upgrade screens know of the running and the waiting version up to date. */
export async function getPendingPackage(): Promise<void> {
  const { dispatch } = getStore();
  const pending = await getPackage('pending');
  if (pending) dispatch({ type: ViewTypes.SET_PENDING_VERSION, pendingPackage: pending });

  const running = await getPackage('running');
  if (running) {
    // Labels are numbers behind a letter: "v12".
    const label = running.label.slice(1);
    Client4.setPushVersion(label);
    dispatch({ type: ViewTypes.SET_CURRENT_VERSION, currentVersion: `${running.appVersion}-${label}` });
  }

  const latest = await getPackage('latest');
  if (latest?.isPending) dispatch({ type: ViewTypes.SET_PENDING_VERSION, pendingPackage: latest });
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

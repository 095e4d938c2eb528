import { AppState } from 'react-native';
import type { IntlShape } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import * as bridge from '@/platform/managedConfig';
import { DEFAULT_VENDOR, readConfig } from '@/shell/session/managed-config';

/** Asks for a lock on the device. Answers true when the user comes back from its settings, and false to give up. */
function askForLock(intl: IntlShape, vendor: string): Promise<boolean> {
  return new Promise((resolve) => {
    const openSettings = () => {
      const back = AppState.addEventListener('change', (state) => {
        if (state !== 'active') return;
        back.remove();
        resolve(true);
      });
      bridge.openSecuritySettings();
    };
    const exit = () => resolve(false);
    alert(
      intl.formatMessage({ id: 'mobile.managed.blocked_by' }, { vendor }),
      intl.formatMessage({ id: 'mobile.managed.not_secured.android' }),
      [
        { text: intl.formatMessage({ id: 'mobile.managed.settings' }), onPress: openSettings },
        { text: intl.formatMessage({ id: 'mobile.managed.exit' }), style: 'cancel', onPress: exit },
      ],
      { cancelable: false, onDismiss: exit },
    );
  });
}

/** Where the owner of the device demands it, only who can unlock the device may share. */
export async function passDeviceLock(intl: IntlShape): Promise<boolean> {
  const { inAppPinCode, vendor: givenVendor } = await readConfig();
  if (inAppPinCode !== 'true') return true;
  const vendor = givenVendor || DEFAULT_VENDOR;
  try {
    while (!(await bridge.isDeviceSecure())) {
      if (!(await askForLock(intl, vendor))) return false;
    }
    const reason = intl.formatMessage({ id: 'mobile.managed.secured_by' }, { vendor });
    await bridge.authenticate({ reason, fallbackToPasscode: true, suppressEnterPassword: false });
    return true;
  } catch {
    return false;
  }
}

import { apiLevel } from '@/platform/device';
import * as device from '@/platform/notificationPreferences';
import type { DeviceNotificationPreferences } from '@/platform/notificationPreferences/types';
import { checkPermission, requestPermission } from '@/platform/pickers';

/** Since version 8 the system itself lets people choose how the phone rings. */
export const hasOwnSounds = apiLevel < 26;

const DEFAULTS: DeviceNotificationPreferences = {
  defaultUri: '',
  selectedUri: null,
  sounds: [],
  shouldBlink: false,
  shouldVibrate: true,
};

/** How this phone tells of a notification. It never fails. */
export const NotificationPreferencesBridge = {
  /** The sounds are files, so the phone may ask its owner first. */
  async getPreferences(): Promise<DeviceNotificationPreferences> {
    if (!hasOwnSounds) return DEFAULTS;
    try {
      const isAllowed =
        (await checkPermission('readStorage')) === 'granted' || (await requestPermission('readStorage')) === 'granted';
      return isAllowed ? await device.getPreferences() : DEFAULTS;
    } catch {
      return DEFAULTS;
    }
  },
  setNotificationSound: device.setNotificationSound,
  setShouldVibrate: device.setShouldVibrate,
  setShouldBlink: device.setShouldBlink,
  play: device.previewSound,
};

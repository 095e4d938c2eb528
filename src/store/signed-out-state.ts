import * as device from '@/platform/device';
import { initialState } from '@/store/initial-state';
import type { StoreState } from '@/store/state';

/** What the next person may find: the app, the device and the server, but nobody's data. */
export function getStateAfterSignOut({ device: window, entities, views }: StoreState): StoreState {
  const { general, preferences } = initialState.entities;
  return {
    ...initialState,
    app: { build: device.buildNumber, version: device.appVersion, previousVersion: device.appVersion },
    device: window,
    entities: {
      ...initialState.entities,
      general: { ...general, deviceToken: entities.general.deviceToken },
      preferences: { ...preferences, devicePreferences: entities.preferences.devicePreferences },
    },
    views: {
      ...initialState.views,
      i18n: { locale: device.locales[0]?.languageCode ?? '' },
      root: { ...initialState.views.root, hydrationComplete: true },
      selectServer: { serverUrl: views.selectServer.serverUrl },
    },
    _persist: { rehydrated: true },
  };
}

import { ViewTypes } from '@/client/constants/views';
import { appVersion } from '@/platform/device';
import { combine, keyReducer } from '@/store/reducers/create';
import type { ClientUpgradeState } from '@/store/state';

export const clientUpgrade = combine<ClientUpgradeState>({
  lastUpdateCheck: keyReducer<number>(0, {
    [ViewTypes.SET_LAST_UPGRADE_CHECK]: () => Date.now(),
  }),
  currentVersion: keyReducer<string>(appVersion, {
    [ViewTypes.SET_CURRENT_VERSION]: (_, { currentVersion }) => currentVersion,
  }),
  pendingPackage: keyReducer<ClientUpgradeState['pendingPackage']>(null, {
    [ViewTypes.SET_PENDING_VERSION]: (_, { pendingPackage }) => pendingPackage,
    [ViewTypes.RESET_PENDING_VERSION]: 'initial',
  }),
});

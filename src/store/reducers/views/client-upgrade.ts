import { combine, keyReducer } from '@/store/reducers/create';
import type { ClientUpgradeState } from '@/store/state';

export const clientUpgrade = combine<ClientUpgradeState>({
  lastUpdateCheck: keyReducer<ClientUpgradeState['lastUpdateCheck']>(0, {}),
  currentVersion: keyReducer<ClientUpgradeState['currentVersion']>('', {}),
  pendingPackage: keyReducer<ClientUpgradeState['pendingPackage']>(null, {}),
});

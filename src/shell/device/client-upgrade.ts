import { createSelector } from 'reselect';
import type { StoreAction } from '@/client/actions/types';
import { UpgradeTypes, ViewTypes } from '@/client/constants/views';
import { compareVersions } from '@/common/versions';
import { AppConfig } from '@/config';
import { getConfig } from '@/entities/general/selectors';
import { appVersion, isAndroid } from '@/platform/device';
import type { Package } from '@/platform/hotUpdate/types';
import type { StoreState } from '@/store/state';

export type UpgradeType = (typeof UpgradeTypes)[keyof typeof UpgradeTypes];

/**
 * What the server's versions mean for the running app; a bound that the server does not name is none. The label of a
 * hot update does not count: it is newer than the version that it belongs to.
 */
export function checkUpgradeType(
  current: string,
  min?: string | null,
  latest?: string | null,
  onError?: (message: string) => void,
): UpgradeType {
  const toMin = min ? compareVersions(current, min) : 0;
  const toLatest = latest ? compareVersions(current, latest) : 0;
  if (toMin === null || toLatest === null) {
    onError?.(`Invalid version: ${[current, min, latest].join(', ')}`);
    return UpgradeTypes.NO_UPGRADE;
  }
  if (latest && toLatest > 0) return UpgradeTypes.IS_BETA;
  if (toMin < 0) return UpgradeTypes.MUST_UPGRADE;
  if (toLatest < 0)
    return AppConfig.EnableForceMobileClientUpgrade ? UpgradeTypes.MUST_UPGRADE : UpgradeTypes.CAN_UPGRADE;
  return UpgradeTypes.NO_UPGRADE;
}

export const isUpgradeAvailable = (type: string): boolean =>
  type === UpgradeTypes.CAN_UPGRADE || type === UpgradeTypes.MUST_UPGRADE;

export const setLastUpgradeCheck = (): StoreAction => ({ type: ViewTypes.SET_LAST_UPGRADE_CHECK });

function toPackage(stored: StoreState['views']['clientUpgrade']['pendingPackage']): Package | null {
  const { appVersion: version, label, isPending } = stored ?? {};
  if (typeof version !== 'string' || typeof label !== 'string') return null;
  return { appVersion: version, label, isPending: isPending === true };
}

export const getClientUpgradeConfig = createSelector(
  [getConfig, (state: StoreState) => state.views.clientUpgrade],
  (config, { currentVersion, pendingPackage, lastUpdateCheck }) => ({
    currentVersion: currentVersion || appVersion,
    pendingPackage: toPackage(pendingPackage),
    lastUpgradeCheck: lastUpdateCheck,
    downloadLink: isAndroid ? AppConfig.MobileClientUpgradeAndroidApkLink : AppConfig.MobileClientUpgradeIosIpaLink,
    forceUpgrade: AppConfig.EnableForceMobileClientUpgrade,
    latestVersion: isAndroid ? config.AndroidLatestVersion : config.IosLatestVersion,
    minVersion: isAndroid ? config.AndroidMinVersion : config.IosMinVersion,
  }),
);

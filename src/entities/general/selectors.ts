import { createSelector } from 'reselect';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { ClientConfig } from '@/client/records';
import { isMinimumServerVersion } from '@/common/versions';
import type { StoreState } from '@/store/state';

export const getConfig = (state: StoreState): ClientConfig => state.entities.general.config;
export const getCurrentUrl = (state: StoreState): string | undefined => state.entities.general.credentials.url;
export const getServerVersion = (state: StoreState): string => state.entities.general.serverVersion;
export const getSupportedTimezones = (state: StoreState): string[] => state.entities.general.timezones;

/** Whether a version has what came with `release`; builds of the minor version before it have it already. */
function hasFeatureOf(version: string, release: [number, number], preview: [number, number]): boolean {
  if (isMinimumServerVersion(version, ...release)) return true;
  const isBuild = version.includes('dev') || new RegExp(`^${preview.join('\\.')}\\.\\d\\.\\d{4}`).test(version);
  return isBuild && isMinimumServerVersion(version, ...preview);
}

/** Whether rights come from roles. Older servers name them in their configuration. */
export const hasNewPermissions = (state: StoreState): boolean => hasFeatureOf(getServerVersion(state), [4, 9], [4, 8]);

export const isCompatibleWithJoinViewTeamPermissions = (state: StoreState): boolean =>
  hasFeatureOf(getServerVersion(state) || Client4.getServerVersion(), [5, 10], [5, 8]);

export const canUploadFilesOnMobile = (state: StoreState): boolean => {
  const config = getConfig(state);
  return config.EnableFileAttachments !== 'false' && config.EnableMobileFileUpload !== 'false';
};

export const canDownloadFilesOnMobile = (state: StoreState): boolean =>
  getConfig(state).EnableMobileFileDownload !== 'false';

/** The schemes of addresses that become links when they stand in a message. */
export const getAutolinkedUrlSchemes = createSelector(
  [(state: StoreState) => getConfig(state).CustomUrlSchemes],
  (custom): readonly string[] =>
    custom ? [...General.DEFAULT_AUTOLINKED_URL_SCHEMES, ...custom.split(',')] : General.DEFAULT_AUTOLINKED_URL_SCHEMES,
);

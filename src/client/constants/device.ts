import { mirror } from '@/client/mirror';
import { hasNotch, isTablet, os } from '@/platform/device';
import { cacheDir } from '@/platform/files';

/** Action types of the device's state, and what does not change while the app runs. */
export const DeviceTypes = {
  ...mirror(
    'CONNECTION_CHANGED',
    'DEVICE_DIMENSIONS_CHANGED',
    'DEVICE_TYPE_CHANGED',
    'DEVICE_ORIENTATION_CHANGED',
    'STATUSBAR_HEIGHT_CHANGED',
  ),
  DOCUMENTS_PATH: `${cacheDir}/Documents`,
  IMAGES_PATH: `${cacheDir}/Images`,
  VIDEOS_PATH: `${cacheDir}/Videos`,
  IS_IPHONE_WITH_INSETS: os === 'ios' && hasNotch,
  IS_TABLET: isTablet,
  /** A key in the plain storage, and the event that tells of a change of its value. */
  PERMANENT_SIDEBAR_SETTINGS: '@PERMANENT_SIDEBAR_SETTINGS',
  TABLET_WIDTH: 250,
} as const;

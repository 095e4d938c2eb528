import type { DeviceState, StoreState } from '@/store/state';

export const getDimensions = (state: StoreState): DeviceState['dimension'] => state.device.dimension;
export const getConnection = (state: StoreState): boolean => state.device.connection;
export const getStatusBarHeight = (state: StoreState): number => state.device.statusBarHeight;
export const isTablet = (state: StoreState): boolean => state.device.isTablet;

/** A square window counts as upright. */
export function isLandscape(state: StoreState): boolean {
  const { deviceWidth, deviceHeight } = getDimensions(state);
  return deviceWidth > deviceHeight;
}

import type { Thunk } from '@/client/actions/types';
import { DeviceTypes } from '@/client/constants/device';
import { ViewTypes } from '@/client/constants/views';

export const connection =
  (isOnline?: boolean): Thunk<true> =>
  async (dispatch, getState) => {
    if (isOnline !== undefined && isOnline !== getState().device.connection) {
      dispatch({ type: DeviceTypes.CONNECTION_CHANGED, data: isOnline });
    }
    return { data: true };
  };

export const setStatusBarHeight = (height: number = ViewTypes.STATUS_BAR_HEIGHT) => ({
  type: DeviceTypes.STATUSBAR_HEIGHT_CHANGED,
  data: height,
});

export const setDeviceDimensions = (height: number, width: number) => ({
  type: DeviceTypes.DEVICE_DIMENSIONS_CHANGED,
  data: { deviceHeight: height, deviceWidth: width },
});

export const setDeviceOrientation = (orientation: 'PORTRAIT' | 'LANDSCAPE') => ({
  type: DeviceTypes.DEVICE_ORIENTATION_CHANGED,
  data: orientation,
});

export const setDeviceAsTablet = () => ({ type: DeviceTypes.DEVICE_TYPE_CHANGED, data: true });

import { Dimensions } from 'react-native';
import { DeviceTypes } from '@/client/constants/device';
import { combine, keyReducer } from '@/store/reducers/create';
import { assign } from '@/store/reducers/records';
import type { DeviceState } from '@/store/state';

const { width, height } = Dimensions.get('window');

export const device = combine<DeviceState>({
  connection: keyReducer<boolean>(true, {
    [DeviceTypes.CONNECTION_CHANGED]: (_, { data }) => data,
  }),
  dimension: keyReducer<DeviceState['dimension']>(
    { deviceWidth: width, deviceHeight: height },
    {
      [DeviceTypes.DEVICE_DIMENSIONS_CHANGED]: (state, { data }) => assign(state, data),
    },
  ),
  isTablet: keyReducer<boolean>(false, {
    [DeviceTypes.DEVICE_TYPE_CHANGED]: (_, { data }) => data,
  }),
  orientation: keyReducer<DeviceState['orientation']>('PORTRAIT', {
    [DeviceTypes.DEVICE_ORIENTATION_CHANGED]: (_, { data }) => data,
  }),
  statusBarHeight: keyReducer<number>(0, {
    [DeviceTypes.STATUSBAR_HEIGHT_CHANGED]: (_, { data }) => data,
  }),
});

import { combine, keyReducer } from '@/store/reducers/create';
import type { DeviceState } from '@/store/state';

export const device = combine<DeviceState>({
  connection: keyReducer<boolean>(true, {}),
  dimension: keyReducer({ deviceWidth: 0, deviceHeight: 0 }, {}),
  isTablet: keyReducer<boolean>(false, {}),
  orientation: keyReducer<DeviceState['orientation']>('PORTRAIT', {}),
  statusBarHeight: keyReducer<number>(0, {}),
});

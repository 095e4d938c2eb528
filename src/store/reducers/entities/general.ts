import { combine, keyReducer } from '@/store/reducers/create';
import type { GeneralState } from '@/store/state';

export const general = combine<GeneralState>({
  appState: keyReducer<GeneralState['appState']>(false, {}),
  credentials: keyReducer<GeneralState['credentials']>({}, {}),
  config: keyReducer<GeneralState['config']>({}, {}),
  dataRetentionPolicy: keyReducer<GeneralState['dataRetentionPolicy']>({}, {}),
  deviceToken: keyReducer<GeneralState['deviceToken']>('', {}),
  serverVersion: keyReducer<GeneralState['serverVersion']>('', {}),
  timezones: keyReducer<GeneralState['timezones']>([], {}),
});

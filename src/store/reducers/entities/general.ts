import { GeneralTypes } from '@/client/action-types/general';
import { UserTypes } from '@/client/action-types/users';
import type { ClientConfig, DataRetentionPolicy } from '@/client/records';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { assign } from '@/store/reducers/records';
import type { GeneralState } from '@/store/state';

export const general = combine<GeneralState>({
  appState: keyReducer<boolean>(false, {
    [GeneralTypes.RECEIVED_APP_STATE]: (_, { data }) => data,
  }),
  credentials: keyReducer<GeneralState['credentials']>(
    {},
    {
      [GeneralTypes.RECEIVED_APP_CREDENTIALS]: (state, { data }) => assign(state, data),
      [UserTypes.LOGIN]: (_, { data }) => ({ url: data.url }),
    },
  ),
  config: keyReducer<ClientConfig>(
    {},
    {
      [GeneralTypes.CLIENT_CONFIG_RECEIVED]: (state, { data }) => assign(state, data),
      ...each<ClientConfig>(
        [UserTypes.LOGIN, GeneralTypes.SET_SERVER_CONFIG],
        (state, { data }: With<{ data: { config: ClientConfig } }>) => assign(state, data.config),
      ),
      // Sent when another server is chosen, whose settings must not mix with these.
      [GeneralTypes.CLIENT_CONFIG_RESET]: 'initial',
    },
  ),
  dataRetentionPolicy: keyReducer<DataRetentionPolicy>(
    {},
    {
      [GeneralTypes.RECEIVED_DATA_RETENTION_POLICY]: (state, { data }) => data ?? state,
    },
  ),
  deviceToken: keyReducer<string>('', {
    [GeneralTypes.RECEIVED_APP_DEVICE_TOKEN]: (_, { data }) => data,
  }),
  serverVersion: keyReducer<string>('', {
    [GeneralTypes.RECEIVED_SERVER_VERSION]: (_, { data }) => data,
  }),
  timezones: keyReducer<string[]>([], {
    [GeneralTypes.SUPPORTED_TIMEZONES_RECEIVED]: (_, { data }) => data,
  }),
});

import { ViewTypes } from '@/client/constants/views';
import { AppConfig } from '@/config';
import { combine, keyReducer } from '@/store/reducers/create';
import type { ViewsState } from '@/store/state';

export const selectServer = combine<ViewsState['selectServer']>({
  serverUrl: keyReducer<string>(AppConfig.DefaultServerUrl, {
    [ViewTypes.SERVER_URL_CHANGED]: (_, { serverUrl }) => serverUrl,
  }),
});

import { GeneralTypes } from '@/client/action-types/general';
import { bindClientFunc, forceLogoutIfNecessary } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { ClientConfig } from '@/client/records';
import { FormattedError, toError } from '@/common/errors';
import { isMinimumServerVersion } from '@/common/versions';
import { getServerVersion } from '@/entities/general/selectors';
import { request, silently, storing } from '@/entities/request';

/** Whether there is a server at the address. One that wants a sign-in first answers its own error. */
export const getPing = (): Thunk<{ status: string }> => async () => {
  const unreachable = new FormattedError(
    'mobile.server_ping_failed',
    'Cannot connect to the server. Please check your server URL and internet connection.',
  );
  try {
    const answer = await Client4.ping();
    return answer.status === 'OK' ? { data: answer } : { error: unreachable };
  } catch (thrown) {
    const error = toError(thrown);
    return { error: error.status_code === 401 ? error : unreachable };
  }
};

export const resetPing = () => storing({ type: GeneralTypes.PING_RESET, data: {} });

export const getClientConfig = (): Thunk<ClientConfig> =>
  request({
    call: () => Client4.getClientConfigOld(),
    store: (config) => ({ type: GeneralTypes.CLIENT_CONFIG_RECEIVED, data: config }),
    afterwards: (config) => {
      Client4.setEnableLogging(config.EnableDeveloper === 'true');
      Client4.setDiagnosticId(config.DiagnosticId ?? '');
    },
    fail: (thrown, dispatch, getState) => {
      forceLogoutIfNecessary(thrown, dispatch, getState);
      return silently(thrown, dispatch, getState);
    },
  });

export const getDataRetentionPolicy = () =>
  request({
    call: () => Client4.getDataRetentionPolicy(),
    store: (policy) => ({ type: GeneralTypes.RECEIVED_DATA_RETENTION_POLICY, data: policy }),
  });

export const getSupportedTimezones = () =>
  bindClientFunc({
    clientFunc: Client4.getTimezones,
    onRequest: GeneralTypes.SUPPORTED_TIMEZONES_REQUEST,
    onSuccess: [GeneralTypes.SUPPORTED_TIMEZONES_RECEIVED, GeneralTypes.SUPPORTED_TIMEZONES_SUCCESS],
    onFailure: GeneralTypes.SUPPORTED_TIMEZONES_FAILURE,
  });

export const setAppState = (active: boolean) => storing({ type: GeneralTypes.RECEIVED_APP_STATE, data: active });
export const setDeviceToken = (token: string) => storing({ type: GeneralTypes.RECEIVED_APP_DEVICE_TOKEN, data: token });

export const setServerVersion = (version: string) =>
  storing({ type: GeneralTypes.RECEIVED_SERVER_VERSION, data: version });

/** Where a link leads, so that a short link to a picture can be shown as one. */
export const getRedirectLocation =
  (url: string): Thunk<{ location: string } | undefined> =>
  async (dispatch, getState) => {
    try {
      const data = isMinimumServerVersion(getServerVersion(getState()), 5, 3)
        ? await Client4.getRedirectLocation(url)
        : { location: url };
      dispatch({ type: GeneralTypes.REDIRECT_LOCATION_SUCCESS, data: { location: url, ...data, url } });
      return { data };
    } catch (thrown) {
      const error = toError(thrown);
      forceLogoutIfNecessary(error, dispatch, getState);
      dispatch({ type: GeneralTypes.REDIRECT_LOCATION_FAILURE, data: { error, url } });
      return { error };
    }
  };

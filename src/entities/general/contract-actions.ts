import { GeneralTypes } from '@/client/action-types/general';
import { bindClientFunc } from '@/client/actions/helpers';
import { Client4 } from '@/client/client4';

// Operations that the app offers to callers outside its own screens.

export const logClientError = (message: string, level = 'ERROR') =>
  bindClientFunc({
    clientFunc: Client4.logClientError,
    onRequest: GeneralTypes.LOG_CLIENT_ERROR_REQUEST,
    onSuccess: GeneralTypes.LOG_CLIENT_ERROR_SUCCESS,
    onFailure: GeneralTypes.LOG_CLIENT_ERROR_FAILURE,
    params: [message, level],
  });

export function setUrl(url: string): true {
  Client4.setUrl(url);
  return true;
}

import type { AnyAction } from '@/client/actions/types';
import type { RequestStatusRecord } from '@/store/state';

export function initialRequestState(): RequestStatusRecord {
  return { status: 'not_started', error: null };
}

export function handleRequest(
  requestType: string,
  successType: string,
  failureType: string,
  state: RequestStatusRecord = initialRequestState(),
  action: AnyAction,
): RequestStatusRecord {
  switch (action.type) {
    case requestType:
      // The last error stays to be seen until the new attempt has ended.
      return { ...state, status: 'started' };
    case successType:
      return { status: 'success', error: null };
    case failureType:
      return { status: 'failure', error: action.error };
    default:
      return state;
  }
}

export function handleUploadFilesRequest(
  requestType: string,
  successType: string,
  failureType: string,
  cancelType: string,
  state: RequestStatusRecord | undefined,
  action: AnyAction,
): RequestStatusRecord {
  if (action.type === failureType) return { status: 'failure', error: toPlainError(action.error) };
  if (action.type === cancelType) return { status: 'cancelled', error: null };
  return handleRequest(requestType, successType, failureType, state, action);
}

/** An error that screens can translate becomes its data members, any other its text. */
function toPlainError(error: unknown): unknown {
  if (!(error instanceof Error)) return error;
  if (!('intl' in error)) return String(error);
  if (!('url' in error)) return { intl: error.intl };
  const { message, url, intl } = error;
  return {
    message,
    url,
    intl,
    server_error_id: 'server_error_id' in error ? error.server_error_id : undefined,
    status_code: 'status_code' in error ? error.status_code : undefined,
  };
}

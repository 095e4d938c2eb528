import { ErrorTypes } from '@/client/action-types/general';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { type SerializedError, serializeError, toError } from '@/common/errors';
import { EventEmitter } from '@/common/events';

const SESSION_EXPIRED = 'api.context.session_expired.app_error';

export const getLogErrorAction = (error: SerializedError, displayable = false) => ({
  type: ErrorTypes.LOG_ERROR,
  displayable,
  error,
  data: null,
});

export const dismissErrorObject = (index: number) => ({ type: ErrorTypes.DISMISS_ERROR, index, data: null });

export const dismissError =
  (index: number): Thunk<true> =>
  async (dispatch) => {
    dispatch(dismissErrorObject(index));
    return { data: true };
  };

export const clearErrors = (): Thunk<true> => async (dispatch) => {
  dispatch({ type: ErrorTypes.CLEAR_ERRORS, data: null });
  return { data: true };
};

/** Keeps an error in the list of errors, tells the app of it, and sends the server those that it cannot know. */
export const logError =
  (thrown: unknown, displayable = false): Thunk<true> =>
  async (dispatch) => {
    const error = toError(thrown);
    if (error.server_error_id === SESSION_EXPIRED) return { data: true };

    const serialized = serializeError(error);
    // Queries can hold invitations and other secrets.
    if (error.url) serialized.url = error.url.replace(/\?.*$/s, '?<filtered>');
    const isKnown = Boolean(error.server_error_id) || error.stack?.includes('TypeError: Failed to fetch');
    if (!isKnown) await Client4.logClientError(JSON.stringify(serialized)).catch(() => undefined);

    EventEmitter.emit('LOG_ERROR', error);
    dispatch(getLogErrorAction(serialized, displayable));
    return { data: true };
  };

import { ErrorTypes } from '@/client/action-types/general';
import { keyReducer } from '@/store/reducers/create';
import type { ErrorLogEntry } from '@/store/state';

/** The errors that the app logged, oldest first, for the person's problem report. */
export const errors = keyReducer<ErrorLogEntry[]>([], {
  [ErrorTypes.LOG_ERROR]: (state, { displayable, error }) => [
    ...state,
    { displayable, error, date: new Date().toUTCString() },
  ],
  [ErrorTypes.DISMISS_ERROR]: (state, { index }) => state.filter((_, position) => position !== index),
  [ErrorTypes.CLEAR_ERRORS]: 'initial',
  [ErrorTypes.RESTORE_ERRORS]: (_, { data }) => data,
});

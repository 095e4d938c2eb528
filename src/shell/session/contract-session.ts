import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { UserRecord } from '@/client/records';
import { toError } from '@/common/errors';
import { setCSRFFromCookie } from '@/shell/session/csrf';
import { completeLogin, type LoadedSession, loadMe } from '@/shell/session/session';

// For callers outside the app's own screens: sign-ins that bring the whole session in one update.

const openSession =
  (user?: UserRecord): Thunk<LoadedSession> =>
  async (dispatch, getState) => {
    const result = await dispatch(loadMe(user));
    if (result.data) await dispatch(completeLogin(result.data.user, getState().entities.general.deviceToken));
    return result;
  };

/** The app's own screen signs in with `login` of `entities/users`, and `openApp` after it. */
export const login =
  (loginId: string, password: string, mfaToken = '', ldapOnly = false): Thunk<LoadedSession> =>
  async (dispatch, getState) => {
    try {
      const { deviceToken } = getState().entities.general;
      const user = await Client4.login(loginId, password, mfaToken, deviceToken, ldapOnly);
      await setCSRFFromCookie(Client4.getUrl());
      return await dispatch(openSession(user));
    } catch (thrown) {
      return { error: toError(thrown) };
    }
  };

/** Goes on with the token of a sign-in that took place on a web page. */
export const ssoLogin =
  (token: string): Thunk<LoadedSession> =>
  async (dispatch) => {
    Client4.setToken(token);
    await setCSRFFromCookie(Client4.getUrl());
    return dispatch(openSession());
  };

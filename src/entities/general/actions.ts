import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { leaveEarlierSignIn, loadMe } from '@/entities/users/sign-in';

export * from '@/entities/general/server';

/** Goes on with a session that was opened outside of the app, such as on the server's own sign-in page. */
export const setStoreFromLocalData =
  ({ token, url }: { token: string; url: string }): Thunk<true> =>
  async (dispatch) => {
    dispatch(leaveEarlierSignIn());
    Client4.setToken(token);
    Client4.setUrl(url);
    return dispatch(loadMe());
  };

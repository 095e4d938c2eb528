import { AdminTypes } from '@/client/action-types/admin';
import { UserTypes } from '@/client/action-types/users';
import type { GetState, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { done, request, storing } from '@/entities/request';
import { getCurrentUserId } from '@/entities/users/base';
import type { UserAccessToken } from '@/store/state';

export const getSessions = (userId: string) =>
  request({
    call: () => Client4.getSessions(userId),
    store: (sessions) => ({ type: UserTypes.RECEIVED_SESSIONS, data: sessions }),
  });
export const revokeSession = (userId: string, sessionId: string) =>
  done(
    request({
      call: () => Client4.revokeSession(userId, sessionId),
      store: () => ({ type: UserTypes.RECEIVED_REVOKED_SESSION, sessionId, data: null }),
    }),
  );
export const revokeAllSessionsForUser = (userId: string) =>
  done(
    request({
      call: () => Client4.revokeAllSessionsForUser(userId),
      store: (_, getState) => ({
        type: UserTypes.REVOKE_ALL_USER_SESSIONS_SUCCESS,
        data: { isCurrentUser: userId === getCurrentUserId(getState()) },
      }),
    }),
  );
export const revokeSessionsForAllUsers = () =>
  done(
    request({
      call: () => Client4.revokeSessionsForAllUsers(),
      store: () => ({ type: UserTypes.REVOKE_SESSIONS_FOR_ALL_USERS_SUCCESS, data: null }),
    }),
  );
export const getUserAudits = (userId: string, page = 0, perPage: number = General.AUDITS_CHUNK_SIZE) =>
  request({
    call: () => Client4.getUserAudits(userId, page, perPage),
    store: (audits) => ({ type: UserTypes.RECEIVED_AUDITS, data: audits }),
  });

// --- Access tokens ---

/** The store lists all tokens, and those of the current user once more. */
const receivedToken = (data: UserAccessToken, getState: GetState): StoreAction[] => [
  { type: AdminTypes.RECEIVED_USER_ACCESS_TOKEN, data },
  ...(data.user_id === getCurrentUserId(getState()) ? [{ type: UserTypes.RECEIVED_MY_USER_ACCESS_TOKEN, data }] : []),
];

/** Only the caller gets the secret; the store never holds it. */
export const createUserAccessToken = (userId: string, description: string) =>
  request({
    call: () => Client4.createUserAccessToken(userId, description),
    store: (token, getState) => receivedToken({ ...token, user_id: userId, token: '' }, getState),
  });
export const getUserAccessToken = (tokenId: string) =>
  request({ call: () => Client4.getUserAccessToken(tokenId), store: receivedToken });
export const getUserAccessTokens = (page = 0, perPage: number = General.PROFILE_CHUNK_SIZE) =>
  request({
    call: () => Client4.getUserAccessTokens(page, perPage),
    store: (tokens) => ({ type: AdminTypes.RECEIVED_USER_ACCESS_TOKENS, data: tokens }),
  });
export const getUserAccessTokensForUser = (userId: string, page = 0, perPage: number = General.PROFILE_CHUNK_SIZE) =>
  request({
    call: () => Client4.getUserAccessTokensForUser(userId, page, perPage),
    store: (data, getState) => [
      { type: AdminTypes.RECEIVED_USER_ACCESS_TOKENS_FOR_USER, data, userId },
      ...(userId === getCurrentUserId(getState()) ? [{ type: UserTypes.RECEIVED_MY_USER_ACCESS_TOKENS, data }] : []),
    ],
  });

type TokenChange = `${'REVOKED' | 'ENABLED' | 'DISABLED'}_USER_ACCESS_TOKEN`;

const changeToken = (type: TokenChange, tokenId: string, call: (tokenId: string) => Promise<unknown>): Thunk<true> =>
  done(request({ call: () => call(tokenId), store: () => ({ type, data: tokenId }) }));

export const revokeUserAccessToken = (tokenId: string) =>
  changeToken(UserTypes.REVOKED_USER_ACCESS_TOKEN, tokenId, Client4.revokeUserAccessToken);
export const disableUserAccessToken = (tokenId: string) =>
  changeToken(UserTypes.DISABLED_USER_ACCESS_TOKEN, tokenId, Client4.disableUserAccessToken);
export const enableUserAccessToken = (tokenId: string) =>
  changeToken(UserTypes.ENABLED_USER_ACCESS_TOKEN, tokenId, Client4.enableUserAccessToken);
export const clearUserAccessTokens = () => storing({ type: UserTypes.CLEAR_MY_USER_ACCESS_TOKENS, data: null });

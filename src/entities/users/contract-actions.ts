import { AdminTypes } from '@/client/action-types/admin';
import { UserTypes } from '@/client/action-types/users';
import { bindClientFunc } from '@/client/actions/helpers';
import type { GetState, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { isMinimumServerVersion } from '@/common/versions';
import { getCurrentUserId, getMyChannelMemberships, getUsers } from '@/entities/base';
import {
  getUserIdFromChannelName,
  isDirectChannel,
  isGroupChannel,
  isUnreadChannel,
} from '@/entities/channels/helpers';
import { isDirectChannelVisible, isGroupChannelVisible } from '@/entities/channels/visibility';
import { getConfig, getServerVersion } from '@/entities/general/selectors';
import { toServerTime } from '@/entities/general/server-time';
import {
  makeDirectChannelVisibleIfNecessary,
  makeGroupMessageVisibleIfNecessary,
} from '@/entities/preferences/contract-actions';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { done, onlyLog, request, silently, storing } from '@/entities/request';
import { changeUser } from '@/entities/users/changes';
import { getProfilesByIds, loadFor, loadOne, PAGE, type Query, withoutMe } from '@/entities/users/profiles';
import { receivedProfiles } from '@/entities/users/received';
import { signIn } from '@/entities/users/sign-in';
import type { FilePart } from '@/platform/http';
import type { UserAccessToken } from '@/store/state';

// Operations that the app offers to callers outside its own screens.

/** Shows the hidden conversations again in which something new waits for the user. */
export const loadProfilesForDirect = (): Thunk<true> => async (dispatch, getState) => {
  const state = getState();
  const config = getConfig(state);
  const preferences = getMyPreferences(state);
  const memberships = getMyChannelMemberships(state);

  for (const channel of Object.values(state.entities.channels.channels)) {
    const membership = memberships[channel.id];
    if (!membership) continue;
    const isUnread = isUnreadChannel(memberships, channel);

    if (isDirectChannel(channel) && membership.mention_count > 0) {
      const otherId = getUserIdFromChannelName(getCurrentUserId(state), channel.name);
      const other = getUsers(state)[otherId] ?? otherId;
      if (!isDirectChannelVisible(other, config, preferences, channel, null, isUnread)) {
        void dispatch(makeDirectChannelVisibleIfNecessary(otherId));
      }
    } else if (
      isGroupChannel(channel) &&
      (membership.mention_count > 0 || membership.msg_count < channel.total_msg_count) &&
      !isGroupChannelVisible(config, preferences, channel, null, isUnread)
    ) {
      void dispatch(makeGroupMessageVisibleIfNecessary(channel.id));
    }
  }
  return { data: true };
};

// --- Changing users ---

export const uploadProfileImage = (userId: string, imageData: FilePart) =>
  changeUser(
    userId,
    () => Client4.uploadProfileImage(userId, imageData),
    () => ({ last_picture_update: Date.now() }),
    silently,
  );

export const updateUserRoles = (userId: string, roles: string) =>
  changeUser(
    userId,
    () => Client4.updateUserRoles(userId, roles),
    () => ({ roles }),
    silently,
  );

export const updateUserMfa = (userId: string, activate: boolean, code = '') =>
  changeUser(
    userId,
    () => Client4.updateUserMfa(userId, activate, code),
    () => ({ mfa_active: activate }),
  );

export const updateUserActive = (userId: string, active: boolean) =>
  changeUser(
    userId,
    () => Client4.updateUserActive(userId, active),
    () => ({ delete_at: active ? 0 : Date.now() }),
  );

export const promoteGuestToUser = (userId: string) =>
  bindClientFunc({ clientFunc: Client4.promoteGuestToUser, params: [userId] });

export const demoteUserToGuest = (userId: string) =>
  bindClientFunc({ clientFunc: Client4.demoteUserToGuest, params: [userId] });

// --- Another way to sign in ---

export const switchEmailToOAuth = (service: string, email: string, password: string, mfaCode = '') =>
  bindClientFunc({ clientFunc: Client4.switchEmailToOAuth, params: [service, email, password, mfaCode] });

export const switchOAuthToEmail = (currentService: string, email: string, password: string) =>
  bindClientFunc({ clientFunc: Client4.switchOAuthToEmail, params: [currentService, email, password] });

export const switchEmailToLdap = (
  email: string,
  emailPassword: string,
  ldapId: string,
  ldapPassword: string,
  mfaCode = '',
) =>
  bindClientFunc({
    clientFunc: Client4.switchEmailToLdap,
    params: [email, emailPassword, ldapId, ldapPassword, mfaCode],
  });

export const switchLdapToEmail = (ldapPassword: string, email: string, emailPassword: string, mfaCode = '') =>
  bindClientFunc({ clientFunc: Client4.switchLdapToEmail, params: [ldapPassword, email, emailPassword, mfaCode] });

// --- Profiles ---

export const getProfilesNotInTeam = (teamId: string, groupConstrained: boolean, page: number, perPage: number = PAGE) =>
  loadFor(
    () => Client4.getProfilesNotInTeam(teamId, groupConstrained, page, perPage),
    {
      type: groupConstrained
        ? UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_TEAM_AND_REPLACE
        : UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_TEAM,
      id: teamId,
    },
    true,
  );

export const getProfilesWithoutTeam = (page: number, perPage: number = PAGE, options: Query = {}) =>
  loadFor(
    () => Client4.getProfilesWithoutTeam(page, perPage, options),
    { type: UserTypes.RECEIVED_PROFILES_LIST_WITHOUT_TEAM },
    true,
  );

export const getProfilesInGroupChannels = (channelIds: readonly string[]) =>
  request({
    call: () => Client4.getProfilesInGroupChannels(channelIds.slice(0, General.MAX_GROUP_CHANNELS_FOR_PROFILES)),
    store: (channels, getState) =>
      Object.entries(channels).flatMap(([id, users]) => [
        { type: UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL, id, data: users },
        receivedProfiles(withoutMe(users, getState)),
      ]),
  });

export const getUserByUsername = (username: string) => loadOne(() => Client4.getUserByUsername(username));
export const getUserByEmail = (email: string) => loadOne(() => Client4.getUserByEmail(email));

export const getTotalUsersStats = () =>
  request({
    call: () => Client4.getTotalUsersStats(),
    store: (stats) => ({ type: UserTypes.RECEIVED_USER_STATS, data: stats }),
  });

/** Loads the users anew that changed while there was no connection. */
export const checkForModifiedUsers = (): Thunk<true> => async (dispatch, getState) => {
  const state = getState();
  if (isMinimumServerVersion(getServerVersion(state), 5, 14)) {
    const since = toServerTime(state, state.websocket.lastDisconnectAt);
    await dispatch(getProfilesByIds(Object.keys(getUsers(state)), { since }));
  }
  return { data: true };
};

// --- Sessions ---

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

// --- Signing in ---

export const loginById = (id: string, password: string, mfaToken = '') =>
  signIn((deviceId) => Client4.loginById(id, password, mfaToken, deviceId));

export const checkMfa =
  (loginId: string): Thunk<boolean> =>
  async (dispatch) => {
    const { data, error } = await dispatch(
      request({
        call: () => Client4.checkUserMfa(loginId),
        onRequest: UserTypes.CHECK_MFA_REQUEST,
        store: () => ({ type: UserTypes.CHECK_MFA_SUCCESS }),
        onFailure: UserTypes.CHECK_MFA_FAILURE,
        fail: onlyLog,
      }),
    );
    return error ? { error } : { data: data.mfa_required };
  };

export const generateMfaSecret = (userId: string) =>
  bindClientFunc({ clientFunc: Client4.generateMfaSecret, params: [userId] });

export const createTermsOfService = (text: string) =>
  bindClientFunc({ clientFunc: Client4.createTermsOfService, params: [text] });

export const getStatus = (userId: string) =>
  request({
    call: () => Client4.getStatus(userId),
    store: (status) => ({ type: UserTypes.RECEIVED_STATUS, data: status }),
  });

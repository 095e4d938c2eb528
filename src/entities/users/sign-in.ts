import { ChannelTypes } from '@/client/action-types/channels';
import { TeamTypes } from '@/client/action-types/teams';
import { UserTypes } from '@/client/action-types/users';
import { bindClientFunc, requestData } from '@/client/actions/helpers';
import type { PlainThunk, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { ClientConfig, TeamMembership, TeamUnread, UserRecord } from '@/client/records';
import { renewSession } from '@/common/per-session';
import { isMinimumServerVersion } from '@/common/versions';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import { getAllCustomEmojis } from '@/entities/emoji/actions';
import { getIndustries, getOccupations } from '@/entities/employment/actions';
import { getConfig, getServerVersion } from '@/entities/general/selectors';
import { getClientConfig, setServerVersion } from '@/entities/general/server';
import { getMyPreferences } from '@/entities/preferences/actions';
import { onlyLog, request } from '@/entities/request';
import { loadRolesOf } from '@/entities/roles/actions';
import { getMyTeamMembers, getMyTeams, getMyTeamUnreads } from '@/entities/teams/loading';
import { receivedMe } from '@/entities/users/received';
import { getStateAfterSignOut } from '@/store/signed-out-state';

// --- Signing in ---

/** A refused sign-in ends no session. */
const LOGIN_FAILED = { onFailure: UserTypes.LOGIN_FAILURE, fail: onlyLog };

export const signIn =
  (call: (deviceId: string) => Promise<UserRecord>): Thunk<true> =>
  async (dispatch) => {
    const { data: user, error } = await dispatch(
      request({
        call: (getState) => call(getState().entities.general.deviceToken || ''),
        onRequest: UserTypes.LOGIN_REQUEST,
        ...LOGIN_FAILED,
      }),
    );
    return error ? { error } : dispatch(afterLoginSuccess(user));
  };

/** What the sign-in screens use. `openApp` does the rest on the device. */
export const login = (loginId: string, password: string, mfaToken = '', ldapOnly = false) =>
  signIn((deviceId) => Client4.login(loginId, password, mfaToken, deviceId, ldapOnly));

/** `service` names the provider, which has given the app a token or a code. */
export const loginByOAuth = (service: string, accessToken: string, authCode: string) =>
  signIn((deviceId) => Client4.loginByOAuth(service, accessToken, authCode, deviceId));

function withUnreads(memberships: TeamMembership[], unreads: TeamUnread[]): TeamMembership[] {
  const byTeam = new Map(unreads.map((unread) => [unread.team_id, unread]));
  return memberships.map((membership) => {
    const unread = byTeam.get(membership.team_id);
    return unread ? { ...membership, msg_count: unread.msg_count, mention_count: unread.mention_count } : membership;
  });
}

/** Servers before 4.7 cannot look custom emoji up by name, so all are loaded. */
const needsAllEmojis = (version: string, config: ClientConfig): boolean =>
  !isMinimumServerVersion(version, 4, 7) && config.EnableCustomEmoji === 'true';

/**
 * Whoever gave up one sign-in and succeeds with another may have the first one still on its way, or half through. Its answer
 * would take over, and what it has stored is another person's.
 */
export const leaveEarlierSignIn = (): PlainThunk => (dispatch, getState) => {
  renewSession();
  const state = getState();
  if (!getCurrentUserId(state)) return;
  const next = getStateAfterSignOut(state);
  // A link that a guest came by still waits for the tabs.
  const { deepLinkURL } = state.views.root;
  const views = { ...next.views, root: { ...next.views.root, deepLinkURL } };
  dispatch({ type: General.OFFLINE_STORE_PURGE, state: { ...next, views } });
};

/** Loads what a signed-in user needs. Only after it the sign-in counts as done. */
export const afterLoginSuccess =
  (user: UserRecord): Thunk<true> =>
  async (dispatch, getState) => {
    if (user.id !== getCurrentUserId(getState())) dispatch(leaveEarlierSignIn());
    dispatch(receivedMe(user));
    Client4.setUserId(user.id);
    Client4.setUserRoles(user.roles);

    const loaded = await dispatch(
      request({
        call: async () => {
          const [members, unreads, topics] = await Promise.all([
            Client4.getMyTeamMembers(),
            Client4.getMyTeamUnreads(),
            Client4.getSubscribedChannels(user.id),
          ]);
          const loads = [getMyPreferences(), getMyTeams(), getClientConfig(), getIndustries(), getOccupations()].map(
            (load: Thunk) => dispatch(load),
          );
          const version = Client4.getServerVersion();
          void dispatch(setServerVersion(version));
          if (needsAllEmojis(version, getConfig(getState()))) void dispatch(getAllCustomEmojis());
          await Promise.all(loads);
          return { members: withUnreads(members, unreads), topics };
        },
        store: ({ members, topics }) => [
          { type: TeamTypes.RECEIVED_MY_TEAM_MEMBERS, data: members },
          { type: ChannelTypes.RECEIVED_SUBSCRIBED_CHANNELS, data: topics },
          { type: UserTypes.LOGIN_SUCCESS },
        ],
        afterwards: ({ members }) => dispatch(loadRolesOf(...members, user)),
        ...LOGIN_FAILED,
      }),
    );
    return loaded.error ? { error: loaded.error } : { data: true };
  };

// --- The session ---

/** The own record, and those of its roles that are not known yet. */
export const getMe = () =>
  request({
    call: () => Client4.getMe(),
    store: receivedMe,
    afterwards: (user, dispatch) => dispatch(loadRolesOf(user)),
  });

/**
 * Loads the signed-in user anew, and the lists around it. Each load reports its own failure. Where all has to come at once
 * or not at all, as at a start, `loadMe` of `shell/session` is the right one.
 */
export const loadMe = (): Thunk<true> => async (dispatch, getState) => {
  const before = getState();
  const { deviceToken } = before.entities.general;
  if (deviceToken) void Client4.attachDevice(deviceToken).catch(() => undefined);

  const loads = [getMe(), getMyPreferences(), getMyTeams(), getMyTeamMembers(), getMyTeamUnreads()].map((load: Thunk) =>
    dispatch(load),
  );
  const version = Client4.getServerVersion() || getServerVersion(before);
  void dispatch(setServerVersion(version));
  if (needsAllEmojis(version, getConfig(before))) void dispatch(getAllCustomEmojis());
  await Promise.all(loads);

  const userId = getCurrentUserId(getState());
  const roles = getCurrentUser(getState())?.roles;
  if (userId) Client4.setUserId(userId);
  if (roles !== undefined) Client4.setUserRoles(roles);
  return { data: true };
};

export const getSessions = (userId: string) =>
  request({
    call: () => Client4.getSessions(userId),
    store: (sessions) => ({ type: UserTypes.RECEIVED_SESSIONS, data: sessions }),
  });

/**
 * Only ends the session on the server; screens sign out with `logout` of `shell/session`, which clears the device, too.
 * Nobody has to stay signed in because the server cannot be reached.
 */
export const logout = (): Thunk<true> => async (dispatch) => {
  dispatch(requestData(UserTypes.LOGOUT_REQUEST));
  await Client4.logout().catch(() => undefined);
  Client4.setUserId('');
  dispatch(requestData(UserTypes.LOGOUT_SUCCESS));
  return { data: true };
};

// --- Accounts ---

export const createUser = (user: Partial<UserRecord> & { password?: string }, token?: string, inviteId?: string) =>
  request({
    call: () => Client4.createUser(user, token, inviteId),
    store: (created) => ({ type: UserTypes.RECEIVED_PROFILES, data: { [created.id]: created } }),
  });

/** `type` tells the private address ("P") from the company's ("C"). */
export const sendVerificationEmail = (email: string, type?: string) =>
  bindClientFunc({ clientFunc: Client4.sendVerificationEmail, params: [email, type] });

/** A code that belongs to an account signs its user in. */
export const verifyUserEmail =
  (token: string, email: string): Thunk<true> =>
  async (dispatch) => {
    const { data: user, error } = await dispatch(
      request({ call: () => Client4.verifyUserEmail(token, email), fail: onlyLog }),
    );
    if (error) return { error };
    return user.id ? dispatch(afterLoginSuccess(user)) : { data: true };
  };

export const sendPasswordResetEmail = (email: string) =>
  bindClientFunc({ clientFunc: Client4.sendPasswordResetEmail, params: [email] });
export const resetUserPassword = (token: string, newPassword: string, email: string) =>
  bindClientFunc({ clientFunc: Client4.resetUserPassword, params: [token, newPassword, email] });

export const getTermsOfService = () => bindClientFunc({ clientFunc: Client4.getTermsOfService });

export const updateMyTermsOfServiceStatus = (termsId: string, accepted: boolean) =>
  request({
    call: () => Client4.updateMyTermsOfServiceStatus(termsId, accepted),
    store: (_, getState) =>
      accepted
        ? {
            type: UserTypes.RECEIVED_TERMS_OF_SERVICE_STATUS,
            data: {
              terms_of_service_create_at: Date.now(),
              terms_of_service_id: termsId,
              user_id: getCurrentUserId(getState()),
            },
          }
        : [],
  });

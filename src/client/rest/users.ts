import type {
  Dict,
  OAuthAppRecord,
  PreferenceRecord,
  SessionRecord,
  StatusOk,
  StatusRecord,
  TermsOfService,
  UserAutocomplete,
  UserRecord,
} from '@/client/records';
import type { RestCore } from '@/client/rest/rest-core';
import { segment, withUpdateTime } from '@/client/rest/routes';
import { buildQueryString } from '@/common/query';
import { isMinimumServerVersion } from '@/common/versions';
import { type FilePart, Form } from '@/platform/http';
import type { AuditRecord, UserAccessToken } from '@/store/state';

type QueryOptions = Dict<string | number | boolean | undefined>;

export type UserSearchOptions = {
  team_id?: string;
  not_in_team_id?: string;
  in_channel_id?: string;
  not_in_channel_id?: string;
  allow_inactive?: boolean;
  without_team?: boolean;
  group_constrained?: boolean;
  limit?: number;
};

const signInOperations = (rest: RestCore) => {
  const signIn = async (url: string, body: object) =>
    (await rest.request<UserRecord>(url, { method: 'post', body: JSON.stringify(body) })).data;

  return {
    /** `token` is the code of the second factor. The session's own token comes with the answer's headers. */
    login: (loginId: string, password: string, token = '', deviceId = '', ldapOnly = false) =>
      signIn(`${rest.getUsersRoute()}/login`, {
        device_id: deviceId,
        login_id: loginId,
        password,
        token,
        ...(ldapOnly ? { ldap_only: 'true' } : {}),
      }),
    loginById: (id: string, password: string, token = '', deviceId = '') =>
      signIn(`${rest.getUsersRoute()}/login`, { device_id: deviceId, id, password, token }),
    loginByOAuth: (service: string, accessToken: string, authCode?: string, deviceId = '') =>
      signIn(`${rest.getOAuthRoute()}/${segment(service)}/mobile_login`, {
        device_id: deviceId,
        access_token: accessToken,
        auth_code: authCode,
      }),
    logout: async () => {
      const { token } = rest;
      const { response } = await rest.request<StatusOk>(`${rest.getUsersRoute()}/logout`, { method: 'post' });
      // Somebody may have signed in while the answer was on its way.
      if (rest.token === token) {
        rest.token = '';
        rest.serverVersion = '';
      }
      return response;
    },
    checkUserMfa: (loginId: string) =>
      rest.post<{ mfa_required: boolean }>(`${rest.getUsersRoute()}/mfa`, { login_id: loginId }),
    generateMfaSecret: (userId: string) =>
      rest.post<{ secret: string; qr_code: string }>(`${rest.getUserRoute(userId)}/mfa/generate`),
    updateUserMfa: (userId: string, activate: boolean, code?: string) =>
      rest.put<StatusOk>(`${rest.getUserRoute(userId)}/mfa`, { activate, ...(activate ? { code } : {}) }),
  };
};

const accountOperations = (rest: RestCore) => {
  const switchLogin = (body: object) =>
    rest.post<{ follow_link: string }>(`${rest.getUsersRoute()}/login/switch`, body);

  return {
    createUser: (user: Partial<UserRecord> & { password?: string }, token?: string, inviteId?: string) => {
      const query = buildQueryString({ ...(token ? { t: token } : {}), ...(inviteId ? { iid: inviteId } : {}) });
      return rest.post<UserRecord>(rest.getUsersRoute() + query, user);
    },
    getMe: () => rest.get<UserRecord>(rest.getUserRoute('me')),
    patchMe: (patch: Partial<UserRecord>) => rest.put<UserRecord>(`${rest.getUserRoute('me')}/patch`, patch),
    patchUser: (patch: Partial<UserRecord> & { id: string }) =>
      rest.put<UserRecord>(`${rest.getUserRoute(patch.id)}/patch`, patch),
    updateUser: (user: UserRecord) => rest.put<UserRecord>(rest.getUserRoute(user.id), user),
    updateUserActive: (userId: string, active: boolean) =>
      rest.put<StatusOk>(`${rest.getUserRoute(userId)}/active`, { active }),
    updateUserRoles: (userId: string, roles: string) =>
      rest.put<StatusOk>(`${rest.getUserRoute(userId)}/roles`, { roles }),
    promoteGuestToUser: (userId: string) => rest.post<StatusOk>(`${rest.getUserRoute(userId)}/promote`),
    demoteUserToGuest: (userId: string) => rest.post<StatusOk>(`${rest.getUserRoute(userId)}/demote`),

    updateUserPassword: (userId: string, currentPassword: string, newPassword: string) =>
      rest.put<StatusOk>(`${rest.getUserRoute(userId)}/password`, {
        current_password: currentPassword,
        new_password: newPassword,
      }),
    sendPasswordResetEmail: (email: string) =>
      rest.post<StatusOk>(`${rest.getUsersRoute()}/password/reset/send`, { email }),
    resetUserPassword: (token: string, newPassword: string, email: string) =>
      rest.post<StatusOk>(`${rest.getUsersRoute()}/password/reset`, { token, new_password: newPassword, email }),
    switchEmailToOAuth: (service: string, email: string, password: string, mfaCode = '') =>
      switchLogin({ current_service: 'email', new_service: service, email, password, mfa_code: mfaCode }),
    switchOAuthToEmail: (currentService: string, email: string, password: string) =>
      switchLogin({ current_service: currentService, new_service: 'email', email, new_password: password }),
    switchEmailToLdap: (email: string, emailPassword: string, ldapId: string, ldapPassword: string, mfaCode = '') =>
      switchLogin({
        current_service: 'email',
        new_service: 'ldap',
        email,
        password: emailPassword,
        ldap_id: ldapId,
        new_password: ldapPassword,
        mfa_code: mfaCode,
      }),
    switchLdapToEmail: (ldapPassword: string, email: string, emailPassword: string, mfaCode = '') =>
      switchLogin({
        current_service: 'ldap',
        new_service: 'email',
        email,
        password: ldapPassword,
        new_password: emailPassword,
        mfa_code: mfaCode,
      }),

    /** `type` is "P" for the private address and "C" for the company's; a new account has none yet. */
    sendVerificationEmail: (email: string, type?: string) =>
      rest.post<StatusOk>(`${rest.getUsersRoute()}/email/verify/send`, { email, type }),
    verifyUserEmail: (token: string, email: string) =>
      rest.post<UserRecord>(`${rest.getUsersRoute()}/email/verify`, { token, email }),
    getTermsOfService: () => rest.get<TermsOfService>(`${rest.getBaseRoute()}/terms_of_service`),
    createTermsOfService: (text: string) =>
      rest.post<TermsOfService>(`${rest.getBaseRoute()}/terms_of_service`, { text }),
    updateMyTermsOfServiceStatus: (termsOfServiceId: string, accepted: boolean) =>
      rest.post<StatusOk>(`${rest.getUserRoute('me')}/terms_of_service`, { termsOfServiceId, accepted }),

    uploadProfileImage: (userId: string, image: FilePart) => {
      const form = new Form();
      form.append('image', image);
      return rest.postForm<StatusOk>(`${rest.getUserRoute(userId)}/image`, form);
    },
    setDefaultProfileImage: (userId: string) => rest.delete<StatusOk>(`${rest.getUserRoute(userId)}/image`),
    getProfilePictureUrl: (userId: string, lastPictureUpdate?: number) =>
      withUpdateTime(`${rest.getUserRoute(userId)}/image`, lastPictureUpdate),
    getDefaultProfilePictureUrl: (userId: string) => `${rest.getUserRoute(userId)}/image/default`,
  };
};

const lookupOperations = (rest: RestCore) => {
  const find = (query: QueryOptions) => rest.get<UserRecord[]>(rest.getUsersRoute() + buildQueryString(query));
  const constrained = (set: boolean | undefined) => (set ? { group_constrained: true } : {});

  return {
    getProfiles: (page = 0, perPage = 60, options: QueryOptions = {}) => find({ page, per_page: perPage, ...options }),
    getProfilesByIds: (userIds: string[], options: QueryOptions = {}) =>
      rest.post<UserRecord[]>(`${rest.getUsersRoute()}/ids${buildQueryString(options)}`, userIds),
    getProfilesByUsernames: (usernames: string[]) =>
      rest.post<UserRecord[]>(`${rest.getUsersRoute()}/usernames`, usernames),
    getProfilesInTeam: (teamId: string, page = 0, perPage = 60, sort = '', options: QueryOptions = {}) =>
      find({ ...options, in_team: teamId, page, per_page: perPage, sort }),
    getProfilesNotInTeam: (teamId: string, groupConstrained?: boolean, page = 0, perPage = 60) =>
      find({ not_in_team: teamId, page, per_page: perPage, ...constrained(groupConstrained) }),
    getProfilesWithoutTeam: (page = 0, perPage = 60, options: QueryOptions = {}) =>
      find({ ...options, without_team: 1, page, per_page: perPage }),
    getProfilesInChannel: (channelId: string, page = 0, perPage = 60, sort = '') =>
      find({
        in_channel: channelId,
        page,
        per_page: perPage,
        ...(isMinimumServerVersion(rest.serverVersion, 4, 7) ? { sort } : {}),
      }),
    getProfilesInGroupChannels: (channelIds: string[]) =>
      rest.post<Dict<UserRecord[]>>(`${rest.getUsersRoute()}/group_channels`, channelIds),
    getProfilesNotInChannel: (teamId: string, channelId: string, groupConstrained?: boolean, page = 0, perPage = 60) =>
      find({
        in_team: teamId,
        not_in_channel: channelId,
        page,
        per_page: perPage,
        ...constrained(groupConstrained),
      }),
    getUser: (userId: string) => rest.get<UserRecord>(rest.getUserRoute(userId)),
    getUserByUsername: (username: string) =>
      rest.get<UserRecord>(`${rest.getUsersRoute()}/username/${segment(username)}`),
    getUserByEmail: (email: string) => rest.get<UserRecord>(`${rest.getUsersRoute()}/email/${segment(email)}`),
    autocompleteUsers: (name: string, teamId?: string, channelId?: string, options = { limit: 25 }) => {
      const query = buildQueryString({ in_team: teamId, in_channel: channelId, name, limit: options.limit });
      return rest.get<UserAutocomplete>(`${rest.getUsersRoute()}/autocomplete${query}`);
    },
    searchUsers: (term: string, options: UserSearchOptions = {}) =>
      rest.post<UserRecord[]>(`${rest.getUsersRoute()}/search`, { term, ...options }),

    getStatusesByIds: (userIds: string[]) => rest.post<StatusRecord[]>(`${rest.getUsersRoute()}/status/ids`, userIds),
    getStatus: (userId: string) => rest.get<StatusRecord>(`${rest.getUserRoute(userId)}/status`),
    updateStatus: (status: StatusRecord) =>
      rest.put<StatusRecord>(`${rest.getUserRoute(status.user_id)}/status`, status),

    savePreferences: (userId: string, preferences: PreferenceRecord[]) =>
      rest.put<StatusOk>(rest.getPreferencesRoute(userId), preferences),
    getMyPreferences: () => rest.get<PreferenceRecord[]>(rest.getPreferencesRoute('me')),
    deletePreferences: (userId: string, preferences: PreferenceRecord[]) =>
      rest.post<StatusOk>(`${rest.getPreferencesRoute(userId)}/delete`, preferences),
  };
};

const sessionOperations = (rest: RestCore) => ({
  getSessions: (userId: string) => rest.get<SessionRecord[]>(`${rest.getUserRoute(userId)}/sessions`),
  revokeSession: (userId: string, sessionId: string) =>
    rest.post<StatusOk>(`${rest.getUserRoute(userId)}/sessions/revoke`, { session_id: sessionId }),
  revokeAllSessionsForUser: (userId: string) => rest.post<StatusOk>(`${rest.getUserRoute(userId)}/sessions/revoke/all`),
  revokeSessionsForAllUsers: () => rest.post<StatusOk>(`${rest.getUsersRoute()}/sessions/revoke/all`),
  attachDevice: (deviceId: string) =>
    rest.put<StatusOk>(`${rest.getUsersRoute()}/sessions/device`, { device_id: deviceId }),
  getUserAudits: (userId: string, page = 0, perPage = 60) =>
    rest.get<AuditRecord[]>(`${rest.getUserRoute(userId)}/audits${buildQueryString({ page, per_page: perPage })}`),

  getAuthorizedOAuthApps: (userId: string) =>
    rest.get<OAuthAppRecord[]>(`${rest.getUserRoute(userId)}/oauth/apps/authorized`),
  getImplicitOAuthApps: () => rest.get<OAuthAppRecord[]>(`${rest.getUserRoute('me')}/oauth/apps/implicit`),
  authorizeOAuthApp: (responseType: string, clientId: string, redirectUri: string, state: string, scope: string) =>
    rest.post<{ redirect: string }>(`${rest.getOAuthRoute()}/authorize`, {
      client_id: clientId,
      response_type: responseType,
      redirect_uri: redirectUri,
      state,
      scope,
    }),
  deauthorizeOAuthApp: (clientId: string) =>
    rest.post<StatusOk>(`${rest.getOAuthRoute()}/deauthorize`, { client_id: clientId }),

  createUserAccessToken: (userId: string, description: string) =>
    rest.post<UserAccessToken>(`${rest.getUserRoute(userId)}/tokens`, { description }),
  getUserAccessToken: (tokenId: string) =>
    rest.get<UserAccessToken>(`${rest.getUsersRoute()}/tokens/${segment(tokenId)}`),
  getUserAccessTokensForUser: (userId: string, page = 0, perPage = 60) =>
    rest.get<UserAccessToken[]>(`${rest.getUserRoute(userId)}/tokens${buildQueryString({ page, per_page: perPage })}`),
  getUserAccessTokens: (page = 0, perPage = 60) =>
    rest.get<UserAccessToken[]>(`${rest.getUsersRoute()}/tokens${buildQueryString({ page, per_page: perPage })}`),
  revokeUserAccessToken: (tokenId: string) =>
    rest.post<StatusOk>(`${rest.getUsersRoute()}/tokens/revoke`, { token_id: tokenId }),
  disableUserAccessToken: (tokenId: string) =>
    rest.post<StatusOk>(`${rest.getUsersRoute()}/tokens/disable`, { token_id: tokenId }),
  enableUserAccessToken: (tokenId: string) =>
    rest.post<StatusOk>(`${rest.getUsersRoute()}/tokens/enable`, { token_id: tokenId }),
});

export const userOperations = (rest: RestCore) => ({
  ...signInOperations(rest),
  ...accountOperations(rest),
  ...lookupOperations(rest),
  ...sessionOperations(rest),
});

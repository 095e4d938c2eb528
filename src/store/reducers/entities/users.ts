import { UserTypes } from '@/client/action-types/users';
import type { ActionOf } from '@/client/actions/types';
import type { Dict, SessionRecord, UserRecord } from '@/client/records';
import { profileListToMap } from '@/common/list-maps';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import {
  profilesInChannel,
  profilesInTeam,
  profilesNotInChannel,
  profilesNotInTeam,
  profilesWithoutTeam,
} from '@/store/reducers/entities/user-memberships';
import { keep } from '@/store/reducers/lists';
import { omit, put, putAll } from '@/store/reducers/maps';
import { assign, merge, patch } from '@/store/reducers/records';
import type { AuditRecord, UserAccessToken, UsersState } from '@/store/state';

type OneUser = With<{ data?: UserRecord; payload?: UserRecord }>;

const forget = <T>(map: Dict<T>, { data }: With<{ data: { user_id: string } }>) => omit(map, data.user_id);

/** A user's record as the server sends it names no terms of service, so the stored ones stay. */
function receiveProfile(profiles: UsersState['profiles'], { data, payload }: OneUser) {
  const user = data ?? payload;
  if (!user) return profiles;
  const held = profiles[user.id];
  // An answer that was on its way while the user changed something.
  if (held && user.update_at < held.update_at) return profiles;
  return put(
    profiles,
    user.id,
    held
      ? {
          ...user,
          terms_of_service_id: held.terms_of_service_id,
          terms_of_service_create_at: held.terms_of_service_create_at,
        }
      : user,
  );
}

function receiveTerms(
  profiles: UsersState['profiles'],
  { data, payload }: ActionOf<'RECEIVED_TERMS_OF_SERVICE_STATUS'>,
) {
  const terms = data ?? payload;
  if (!terms) return profiles;
  const { terms_of_service_id, terms_of_service_create_at } = terms;
  return merge(profiles, terms.user_id, { terms_of_service_id, terms_of_service_create_at });
}

export const users = combine<UsersState>({
  currentUserId: keyReducer<string>('', {
    [UserTypes.RECEIVED_ME]: (state, { data, payload }) => (data ?? payload)?.id ?? state,
    [UserTypes.LOGIN]: (state, { data }) => data.user?.id ?? state,
  }),
  mySessions: keyReducer<SessionRecord[]>([], {
    [UserTypes.RECEIVED_SESSIONS]: (_, { data }) => [...data],
    [UserTypes.RECEIVED_REVOKED_SESSION]: (state, { sessionId }) => keep(state, (session) => session.id !== sessionId),
    [UserTypes.REVOKE_ALL_USER_SESSIONS_SUCCESS]: (state, { data }) => (data.isCurrentUser ? [] : state),
    [UserTypes.REVOKE_SESSIONS_FOR_ALL_USERS_SUCCESS]: 'initial',
  }),
  myAudits: keyReducer<AuditRecord[]>([], {
    [UserTypes.RECEIVED_AUDITS]: (_, { data }) => [...data],
  }),
  myUserAccessTokens: keyReducer<Dict<UserAccessToken>>(
    {},
    {
      [UserTypes.RECEIVED_MY_USER_ACCESS_TOKEN]: (state, { data }) => put(state, data.id, data),
      [UserTypes.RECEIVED_MY_USER_ACCESS_TOKENS]: (state, { data }) => putAll(state, data, (token) => token.id),
      [UserTypes.REVOKED_USER_ACCESS_TOKEN]: (state, { data }) => omit(state, data),
      ...each<Dict<UserAccessToken>>(
        [UserTypes.ENABLED_USER_ACCESS_TOKEN, UserTypes.DISABLED_USER_ACCESS_TOKEN],
        (state, { type, data }: With<{ data: string }>) =>
          patch(state, data, () => ({ is_active: type === UserTypes.ENABLED_USER_ACCESS_TOKEN })),
      ),
      [UserTypes.CLEAR_MY_USER_ACCESS_TOKENS]: 'initial',
    },
  ),
  profiles: keyReducer<UsersState['profiles']>(
    {},
    {
      ...each<UsersState['profiles']>([UserTypes.RECEIVED_ME, UserTypes.RECEIVED_PROFILE], receiveProfile),
      [UserTypes.RECEIVED_PROFILES_LIST]: (state, { data }) => assign(state, profileListToMap(data)),
      [UserTypes.RECEIVED_PROFILES]: (state, { data }) => assign(state, data),
      [UserTypes.LOGIN]: (state, { data }) => (data.user ? put(state, data.user.id, data.user) : state),
      [UserTypes.RECEIVED_TERMS_OF_SERVICE_STATUS]: receiveTerms,
      [UserTypes.PROFILE_NO_LONGER_VISIBLE]: forget,
      // Reversed, so that the first copy of a user in several channels is the one that stays.
      [UserTypes.RECEIVED_BATCHED_PROFILES_IN_CHANNEL]: (state, { data = [] }) =>
        assign(state, profileListToMap(data.flatMap((entry) => entry.data.users).reverse())),
    },
  ),
  profilesInTeam,
  profilesNotInTeam,
  profilesWithoutTeam,
  profilesInChannel,
  profilesNotInChannel,
  statuses: keyReducer<Dict<string>>(
    {},
    {
      [UserTypes.RECEIVED_STATUS]: (state, { data }) => put(state, data.user_id, data.status),
      [UserTypes.RECEIVED_STATUSES]: (state, { data }) =>
        assign(state, Object.fromEntries(data.map(({ user_id, status }) => [user_id, status]))),
      [UserTypes.PROFILE_NO_LONGER_VISIBLE]: forget,
      [UserTypes.RECEIVED_BATCHED_PROFILES_IN_CHANNEL]: (state, { data = [] }) => {
        const statuses = data.flatMap((entry) => entry.data.statuses ?? []).reverse();
        return assign(state, Object.fromEntries(statuses.map(({ user_id, status }) => [user_id, status])));
      },
    },
  ),
  isManualStatus: keyReducer<UsersState['isManualStatus']>(
    {},
    {
      [UserTypes.RECEIVED_STATUS]: (state, { data }) => put(state, data.user_id, data.manual),
      [UserTypes.RECEIVED_STATUSES]: (state, { data }) =>
        assign(state, Object.fromEntries(data.map(({ user_id, manual }) => [user_id, manual]))),
      [UserTypes.PROFILE_NO_LONGER_VISIBLE]: forget,
    },
  ),
  stats: keyReducer<Dict<unknown>>(
    {},
    {
      [UserTypes.RECEIVED_USER_STATS]: (state, { data }) => assign(state, data),
    },
  ),
});

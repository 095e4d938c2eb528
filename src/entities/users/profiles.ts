import { UserTypes } from '@/client/action-types/users';
import type { Payloads } from '@/client/actions/payloads';
import type { GetState, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { Dict, UserAutocomplete, UserRecord } from '@/client/records';
import type { UserSearchOptions } from '@/client/rest/users';
import { getCurrentUserId, getUsers } from '@/entities/base';
import { request } from '@/entities/request';
import { removeUserFromList } from '@/entities/users/helpers';
import { receivedProfile, receivedProfiles } from '@/entities/users/received';
import { getUsersByUsername } from '@/entities/users/selectors';
import { getStatusesByIds } from '@/entities/users/statuses';

export type Query = Dict<string | number | boolean | undefined>;

export const PAGE = General.PROFILE_CHUNK_SIZE;

/** Others see less of the current user than is already stored, so that record is left out. */
export const withoutMe = (users: readonly UserRecord[], getState: GetState): UserRecord[] =>
  removeUserFromList(getCurrentUserId(getState()), [...users]);

type PeopleOfPlace = `RECEIVED_PROFILES_LIST_${'' | 'NOT_'}IN_${'TEAM' | 'CHANNEL'}${'' | '_AND_REPLACE'}` &
  keyof Payloads;
type Place = { type: PeopleOfPlace; id: string } | { type: 'RECEIVED_PROFILES_LIST_WITHOUT_TEAM' };

/** Loads users and keeps who belongs to the place that they were asked for. */
export const loadFor = (call: () => Promise<UserRecord[]>, place: Place, includeMe = false) =>
  request({
    call,
    store: (users, getState) => [
      { ...place, data: users },
      receivedProfiles(includeMe ? users : withoutMe(users, getState)),
    ],
  });

const loadOthers = (call: () => Promise<UserRecord[]>) =>
  request({ call: async (getState) => withoutMe(await call(), getState), store: receivedProfiles });

export const getProfiles = (page = 0, perPage: number = PAGE, options: Query = {}) =>
  loadOthers(() => Client4.getProfiles(page, perPage, options));
export const getProfilesByIds = (userIds: string[], options?: Query) =>
  loadOthers(() => Client4.getProfilesByIds(userIds, options));
export const getProfilesByUsernames = (usernames: string[]) =>
  loadOthers(() => Client4.getProfilesByUsernames(usernames));

export const getMissingProfilesByIds =
  (userIds: readonly string[]): Thunk<UserRecord[]> =>
  async (dispatch, getState) => {
    const users = getUsers(getState());
    const missing = userIds.filter((id) => !users[id]);
    if (!missing.length) return { data: [] };
    void dispatch(getStatusesByIds(missing));
    return dispatch(getProfilesByIds(missing));
  };

export const getMissingProfilesByUsernames =
  (usernames: readonly string[]): Thunk<UserRecord[]> =>
  async (dispatch, getState) => {
    const users = getUsersByUsername(getState());
    const missing = usernames.filter((username) => !users[username]);
    return missing.length ? dispatch(getProfilesByUsernames(missing)) : { data: [] };
  };

// --- Members, and people who can become members ---

export const getProfilesInTeam = (
  teamId: string,
  page: number,
  perPage: number = PAGE,
  sort = '',
  options: Query = {},
) =>
  loadFor(() => Client4.getProfilesInTeam(teamId, page, perPage, sort, options), {
    type: UserTypes.RECEIVED_PROFILES_LIST_IN_TEAM,
    id: teamId,
  });

export const getProfilesInChannel = (channelId: string, page: number, perPage: number = PAGE, sort = '') =>
  loadFor(() => Client4.getProfilesInChannel(channelId, page, perPage, sort), {
    type: UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL,
    id: channelId,
  });

export const getProfilesNotInChannel = (
  teamId: string,
  channelId: string,
  groupConstrained: boolean,
  page: number,
  perPage: number = PAGE,
) =>
  loadFor(() => Client4.getProfilesNotInChannel(teamId, channelId, groupConstrained, page, perPage), {
    // With the first page the list starts anew: whoever joined since does not stay in it.
    type:
      groupConstrained || page === 0
        ? UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL_AND_REPLACE
        : UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL,
    id: channelId,
  });

// --- Search ---

export const autocompleteUsers = (
  term: string,
  teamId = '',
  channelId = '',
  options: { limit: number } = { limit: General.AUTOCOMPLETE_LIMIT_DEFAULT },
): Thunk<UserAutocomplete> =>
  request({
    call: () => Client4.autocompleteUsers(term, teamId, channelId, options),
    onRequest: UserTypes.AUTOCOMPLETE_USERS_REQUEST,
    onFailure: UserTypes.AUTOCOMPLETE_USERS_FAILURE,
    store: ({ users, out_of_channel: outside }, getState) => {
      const found = withoutMe([...users, ...(outside ?? [])], getState);
      // Of a group all members are known from the start, and its name is made of them.
      const isGroup = getState().entities.channels.channels[channelId]?.type === General.GM_CHANNEL;
      const inChannel = [
        { type: UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL_AUTOCOMPLETE, id: channelId, data: users },
        ...(isGroup ? [] : [{ type: UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL, id: channelId, data: users }]),
        { type: UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL, id: channelId, data: outside },
      ];
      return [
        receivedProfiles(found),
        { type: UserTypes.AUTOCOMPLETE_USERS_SUCCESS },
        ...(channelId ? inChannel : []),
        ...(teamId ? [{ type: UserTypes.RECEIVED_PROFILES_LIST_IN_TEAM, id: teamId, data: found }] : []),
      ];
    },
  });

export const searchProfiles = (term: string, options: UserSearchOptions & { not_in_team_id?: string } = {}) =>
  request({
    call: () => Client4.searchUsers(term, options),
    store: (users, getState) => {
      const places: [PeopleOfPlace, string | undefined][] = [
        [UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL, options.in_channel_id],
        [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL, options.not_in_channel_id],
        [UserTypes.RECEIVED_PROFILES_LIST_IN_TEAM, options.team_id],
        [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_TEAM, options.not_in_team_id],
      ];
      return [
        receivedProfiles(withoutMe(users, getState)),
        ...places.flatMap(([type, id]) => (id ? [{ type, id, data: users }] : [])),
      ];
    },
  });

// --- Single users and numbers ---

export const loadOne = (call: () => Promise<UserRecord>) => request({ call, store: receivedProfile });

export const getUser = (userId: string) => loadOne(() => Client4.getUser(userId));

import { createSelector } from 'reselect';
import type { Dict, ReactionRecord, SessionRecord, UserRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentChannelId, getCurrentTeamId, getCurrentUserId, getUsers } from '@/entities/base';
import { keyBy } from '@/entities/general/key-by';
import { getTeammateNameDisplaySetting, getVisibleTeammate } from '@/entities/preferences/selectors';
import { displayUsername, filterProfilesMatchingTerm, sortByUsername } from '@/entities/users/helpers';
import {
  getProfilesInCurrentTeam,
  getUser,
  getUserIdsInChannels,
  getUserIdsInTeams,
  getUserIdsNotInChannels,
  getUsersByUsername,
  isActive,
  listProfiles,
  makeGetProfilesOf,
  profilesOf,
  setIn,
} from '@/entities/users/selectors';
import type { AuditRecord, IdSets, StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

/** Keeps the users of whom `role` is a part of the roles' text, and with `inactive` only deactivated ones. */
export type ProfileFilter = { role?: string; inactive?: boolean };

export const getUsersByEmail = createSelector([getUsers], (users) => keyBy(Object.values(users), ({ email }) => email));

export const getUserByUsername = (state: StoreState, username: string): UserRecord | undefined =>
  getUsersByUsername(state)[username];

export const getUserByEmail = (state: StoreState, email: string): UserRecord | undefined =>
  getUsersByEmail(state)[email];

const NO_FILTER: ProfileFilter = {};

const matches = (user: UserRecord, { role, inactive }: ProfileFilter): boolean =>
  (!role || (user.roles ?? '').includes(role)) && (!inactive || !isActive(user));

export const getUserIdsNotInTeams = (state: StoreState): IdSets => state.entities.users.profilesNotInTeam;
export const getUserIdsWithoutTeam = (state: StoreState): Set<string> => state.entities.users.profilesWithoutTeam;
export const getProfileSetInCurrentChannel = setIn(getUserIdsInChannels, getCurrentChannelId);
export const getProfileSetNotInCurrentChannel = setIn(getUserIdsNotInChannels, getCurrentChannelId);
export const getProfileSetNotInCurrentTeam = setIn(getUserIdsNotInTeams, getCurrentTeamId);
export const getProfilesInCurrentChannel = profilesOf(getProfileSetInCurrentChannel);
export const getProfilesNotInCurrentChannel = profilesOf(getProfileSetNotInCurrentChannel);
export const getProfilesNotInCurrentTeam = profilesOf(getProfileSetNotInCurrentTeam);
export const makeGetProfilesNotInChannel = makeGetProfilesOf(getUserIdsNotInChannels);
export const getUserSessions = (state: StoreState): SessionRecord[] => state.entities.users.mySessions;
export const getUserAudits = (state: StoreState): AuditRecord[] => state.entities.users.myAudits;
export const getTotalUsersStats = (state: StoreState): Dict<unknown> => state.entities.users.stats;

export const getUsersInVisibleDMs = createIdsSelector([getUsers, getVisibleTeammate], (users, ids) =>
  ids.flatMap((id) => users[id] ?? []),
);

const getFilter = (_: StoreState, filter?: ProfileFilter): ProfileFilter => filter ?? NO_FILTER;

export const getProfiles = createIdsSelector([getUsers, getFilter], (users, filter) =>
  Object.values(users)
    .filter((user) => matches(user, filter))
    .sort(sortByUsername),
);

export const getProfilesInTeam = createIdsSelector(
  [
    getUsers,
    (state: StoreState, teamId: string) => getUserIdsInTeams(state)[teamId],
    (_: StoreState, __: string, filter?: ProfileFilter) => filter ?? NO_FILTER,
  ],
  (users, ids, filter) => listProfiles(users, ids).filter((user) => matches(user, filter)),
);

export const getProfilesWithoutTeam = createIdsSelector(
  [getUsers, getUserIdsWithoutTeam, getFilter],
  (users, ids, filter) => listProfiles(users, ids).filter((user) => matches(user, filter)),
);

export const makeGetProfilesForReactions = () =>
  createIdsSelector(
    [getUsers, (_: StoreState, reactions: readonly ReactionRecord[]) => reactions],
    (users, reactions) => reactions.flatMap(({ user_id }) => users[user_id] ?? []),
  );

export const makeGetDisplayName =
  () =>
  (state: StoreState, userId: string, withFallback = true): string =>
    displayUsername(getUser(state, userId), getTeammateNameDisplaySetting(state), withFallback);

function search(state: StoreState, profiles: UserRecord[], term: string, skipCurrentUser = false): UserRecord[] {
  const found = filterProfilesMatchingTerm(profiles, term);
  return skipCurrentUser ? found.filter(({ id }) => id !== getCurrentUserId(state)) : found;
}

const searchIn =
  (getList: (state: StoreState) => UserRecord[]) =>
  (state: StoreState, term: string, skipCurrentUser = false): UserRecord[] =>
    search(state, getList(state), term, skipCurrentUser);

export const searchProfilesInCurrentChannel = searchIn(getProfilesInCurrentChannel);
export const searchProfilesNotInCurrentChannel = searchIn(getProfilesNotInCurrentChannel);
export const searchProfilesInCurrentTeam = searchIn(getProfilesInCurrentTeam);
export const searchProfilesNotInCurrentTeam = searchIn(getProfilesNotInCurrentTeam);

export const searchProfiles = (
  state: StoreState,
  term: string,
  skipCurrentUser = false,
  filter: ProfileFilter = NO_FILTER,
): UserRecord[] =>
  search(state, Object.values(getUsers(state)), term, skipCurrentUser).filter((user) => matches(user, filter));

export const searchProfilesInTeam = (
  state: StoreState,
  teamId: string,
  term: string,
  skipCurrentUser = false,
  filter: ProfileFilter = NO_FILTER,
): UserRecord[] =>
  search(state, getProfilesInTeam(state, teamId), term, skipCurrentUser).filter((user) => matches(user, filter));

export const searchProfilesWithoutTeam = (
  state: StoreState,
  term: string,
  skipCurrentUser = false,
  filter: ProfileFilter = NO_FILTER,
): UserRecord[] => search(state, getProfilesWithoutTeam(state, filter), term, skipCurrentUser);

import { createSelector } from 'reselect';
import type { Dict, ReactionRecord, SessionRecord, UserRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { keyBy } from '@/entities/general/key-by';
import { getConfig } from '@/entities/general/selectors';
import { getTeammateNameDisplaySetting, getVisibleTeammate } from '@/entities/preferences/selectors';
import { isSystemAdmin } from '@/entities/roles/helpers';
import { getCurrentTeamId, getTeamMemberships } from '@/entities/teams/base';
import {
  getCurrentChannelId,
  getCurrentUser,
  getCurrentUserId,
  getMyCurrentChannelMembership,
  getUsers,
} from '@/entities/users/base';
import { displayUsername, filterProfilesMatchingTerm, sortByUsername } from '@/entities/users/helpers';
import type { AuditRecord, IdSets, StoreState } from '@/store/state';

export {
  getCurrentUserIndustryName,
  getCurrentUserOccupationName,
  getIndustries,
  getNewIndustries,
  getNewOccupations,
  getOccupations,
} from '@/entities/employment/selectors';
export { getCurrentUser, getCurrentUserId, getUsers } from '@/entities/users/base';

/** Keeps the users of whom `role` is a part of the roles' text, and with `inactive` only deactivated ones. */
export type ProfileFilter = { role?: string; inactive?: boolean };
/** A word that counts as a mention of the user. */
export type MentionKey = { key: string; caseSensitive?: boolean };

const DAY = 24 * 60 * 60 * 1000;

export const getUser = (state: StoreState, userId: string): UserRecord | undefined => getUsers(state)[userId];
export const getUserStatuses = (state: StoreState): Dict<string> => state.entities.users.statuses;
export const getStatusForUserId = (state: StoreState, userId: string): string | undefined =>
  getUserStatuses(state)[userId];

export const getUsersByUsername = createSelector([getUsers], (users) =>
  keyBy(Object.values(users), ({ username }) => username),
);
export const getUsersByEmail = createSelector([getUsers], (users) => keyBy(Object.values(users), ({ email }) => email));
export const getUserByUsername = (state: StoreState, username: string): UserRecord | undefined =>
  getUsersByUsername(state)[username];
export const getUserByEmail = (state: StoreState, email: string): UserRecord | undefined =>
  getUsersByEmail(state)[email];

// --- The current user --------------------------------------------------------

export const isCurrentUserSystemAdmin = (state: StoreState): boolean =>
  isSystemAdmin(getCurrentUser(state)?.roles ?? '');

/** The user's roles in the current team and channel and in the whole system, as one text. */
export const getCurrentUserRoles = (state: StoreState): string =>
  [
    getTeamMemberships(state)[getCurrentTeamId(state)]?.roles,
    getMyCurrentChannelMembership(state)?.roles,
    getCurrentUser(state)?.roles,
  ]
    .filter(Boolean)
    .join(' ')
    .trim();

export const getCurrentUserMentionKeys = createSelector([getCurrentUser], (user): MentionKey[] => {
  if (!user?.notify_props) return [];
  const { mention_keys, first_name, channel } = user.notify_props;
  const keys: MentionKey[] = mention_keys ? mention_keys.split(',').map((key) => ({ key })) : [];
  if (first_name === 'true' && user.first_name) keys.push({ key: user.first_name, caseSensitive: true });
  if (channel === 'true') keys.push({ key: '@channel' }, { key: '@all' }, { key: '@here' });
  const own = `@${user.username}`;
  return keys.some(({ key }) => key === own) ? keys : [...keys, { key: own }];
});

/** Whether the user has not accepted the newest terms, or so long ago that they are due again. */
export const shouldShowTermsOfService = createSelector([getConfig, getCurrentUser], (config, user) => {
  if (!user || config.EnableCustomTermsOfService !== 'true') return false;
  if (config.CustomTermsOfServiceId !== user.terms_of_service_id) return true;
  const period = Number.parseInt(config.CustomTermsOfServiceReAcceptancePeriod ?? '', 10) * DAY;
  return Boolean(user.terms_of_service_create_at) && Date.now() - user.terms_of_service_create_at > period;
});

// --- Lists of profiles -------------------------------------------------------

const isActive = (user: UserRecord): boolean => !user.delete_at;
const NO_FILTER: ProfileFilter = {};

const matches = (user: UserRecord, { role, inactive }: ProfileFilter): boolean =>
  (!role || (user.roles ?? '').includes(role)) && (!inactive || !isActive(user));

/** The loaded users of a set by name. */
const listProfiles = (users: Dict<UserRecord>, ids: ReadonlySet<string> | undefined, skipInactive = false) =>
  [...(ids ?? [])]
    .flatMap((id) => users[id] ?? [])
    .filter((user) => !skipInactive || isActive(user))
    .sort(sortByUsername);

export const getUserIdsInChannels = (state: StoreState): IdSets => state.entities.users.profilesInChannel;
export const getUserIdsNotInChannels = (state: StoreState): IdSets => state.entities.users.profilesNotInChannel;
export const getUserIdsInTeams = (state: StoreState): IdSets => state.entities.users.profilesInTeam;
export const getUserIdsNotInTeams = (state: StoreState): IdSets => state.entities.users.profilesNotInTeam;
export const getUserIdsWithoutTeam = (state: StoreState): Set<string> => state.entities.users.profilesWithoutTeam;

const setIn =
  (getSets: (state: StoreState) => IdSets, getPlace: (state: StoreState) => string) =>
  (state: StoreState): Set<string> | undefined =>
    getSets(state)[getPlace(state)];

export const getProfileSetInCurrentChannel = setIn(getUserIdsInChannels, getCurrentChannelId);
export const getProfileSetNotInCurrentChannel = setIn(getUserIdsNotInChannels, getCurrentChannelId);
export const getProfileSetInCurrentTeam = setIn(getUserIdsInTeams, getCurrentTeamId);
export const getProfileSetNotInCurrentTeam = setIn(getUserIdsNotInTeams, getCurrentTeamId);

const profilesOf = (getSet: (state: StoreState) => Set<string> | undefined) =>
  createIdsSelector([getUsers, getSet], (users, ids) => listProfiles(users, ids));

export const getProfilesInCurrentChannel = profilesOf(getProfileSetInCurrentChannel);
export const getProfilesNotInCurrentChannel = profilesOf(getProfileSetNotInCurrentChannel);
export const getProfilesInCurrentTeam = profilesOf(getProfileSetInCurrentTeam);
export const getProfilesNotInCurrentTeam = profilesOf(getProfileSetNotInCurrentTeam);

const makeGetProfilesOf = (getSets: (state: StoreState) => IdSets) => () =>
  createIdsSelector(
    [
      getUsers,
      (state: StoreState, channelId: string) => getSets(state)[channelId],
      (_: StoreState, __: string, skipInactive?: boolean) => skipInactive,
    ],
    listProfiles,
  );

export const makeGetProfilesInChannel = makeGetProfilesOf(getUserIdsInChannels);
export const makeGetProfilesNotInChannel = makeGetProfilesOf(getUserIdsNotInChannels);

type IdsAndUsernames = { allUserIds: readonly string[]; allUsernames: readonly string[] };

export const makeGetProfilesByIdsAndUsernames = () =>
  createIdsSelector(
    [
      getUsers,
      getUsersByUsername,
      (_: StoreState, { allUserIds }: IdsAndUsernames) => allUserIds,
      (_: StoreState, { allUsernames }: IdsAndUsernames) => allUsernames,
    ],
    (users, byUsername, ids, usernames) => [
      ...ids.flatMap((id) => users[id] ?? []),
      ...usernames.flatMap((username) => byUsername[username] ?? []),
    ],
  );

// --- For callers outside the app's own screens -------------------------------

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

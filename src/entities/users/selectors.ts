import { createSelector } from 'reselect';
import type { Dict, UserRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import {
  getCurrentTeamId,
  getCurrentUser,
  getMyCurrentChannelMembership,
  getTeamMemberships,
  getUsers,
} from '@/entities/base';
import { keyBy } from '@/entities/general/key-by';
import { getConfig } from '@/entities/general/selectors';
import { isSystemAdmin } from '@/entities/roles/helpers';
import { sortByUsername } from '@/entities/users/helpers';
import type { IdSets, StoreState } from '@/store/state';

export {
  getCurrentUserIndustryName,
  getCurrentUserOccupationName,
  getIndustries,
  getNewIndustries,
  getNewOccupations,
  getOccupations,
} from '@/entities/employment/selectors';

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

export const isActive = (user: UserRecord): boolean => !user.delete_at;

/** The loaded users of a set by name. */
export const listProfiles = (users: Dict<UserRecord>, ids: ReadonlySet<string> | undefined, skipInactive = false) =>
  [...(ids ?? [])]
    .flatMap((id) => users[id] ?? [])
    .filter((user) => !skipInactive || isActive(user))
    .sort(sortByUsername);

export const getUserIdsInChannels = (state: StoreState): IdSets => state.entities.users.profilesInChannel;
export const getUserIdsNotInChannels = (state: StoreState): IdSets => state.entities.users.profilesNotInChannel;
export const getUserIdsInTeams = (state: StoreState): IdSets => state.entities.users.profilesInTeam;

export const setIn =
  (getSets: (state: StoreState) => IdSets, getPlace: (state: StoreState) => string) =>
  (state: StoreState): Set<string> | undefined =>
    getSets(state)[getPlace(state)];

export const getProfileSetInCurrentTeam = setIn(getUserIdsInTeams, getCurrentTeamId);

export const profilesOf = (getSet: (state: StoreState) => Set<string> | undefined) =>
  createIdsSelector([getUsers, getSet], (users, ids) => listProfiles(users, ids));

export const getProfilesInCurrentTeam = profilesOf(getProfileSetInCurrentTeam);

export const makeGetProfilesOf = (getSets: (state: StoreState) => IdSets) => () =>
  createIdsSelector(
    [
      getUsers,
      (state: StoreState, channelId: string) => getSets(state)[channelId],
      (_: StoreState, __: string, skipInactive?: boolean) => skipInactive,
    ],
    listProfiles,
  );

export const makeGetProfilesInChannel = makeGetProfilesOf(getUserIdsInChannels);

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

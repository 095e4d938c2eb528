import { createSelector } from 'reselect';
import type { UserRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentChannelId, getCurrentUserId, getUsers } from '@/entities/base';
import { sortByUsername } from '@/entities/users/helpers';
import { getProfileSetInCurrentTeam, getUserIdsInChannels, getUserIdsNotInChannels } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

type Person = { searched: string; order: string };

// Channels have thousands of members, and they are gone through at every key.
const people = new WeakMap<UserRecord, Person>();

function read(user: UserRecord): Person {
  const known = people.get(user);
  if (known) return known;
  const { username = '', email, first_name, last_name, nickname } = user;
  const person = {
    searched: [username, email, first_name, last_name, nickname].join('\n').toLowerCase(),
    // Compared as plain texts, "user2" stands before "user10" this way.
    order: username.toLowerCase().replace(/\d+/g, (digits) => digits.padStart(12, '0')),
  };
  people.set(user, person);
  return person;
}

function sort(users: UserRecord[]): UserRecord[] {
  return users.sort((a, b) => {
    const [left, right] = [read(a).order, read(b).order];
    if (left === right) return sortByUsername(a, b);
    return left < right ? -1 : 1;
  });
}

const filter = (users: readonly UserRecord[], term: string | null): string[] | null =>
  term === null ? null : users.flatMap((user) => (read(user).searched.includes(term) ? user.id : []));

const getTerm = (_: StoreState, term: string | null): string | null => term;
const NOBODY: UserRecord[] = [];

type GetIds = (state: StoreState, term: string | null, channelId?: string) => Iterable<string> | undefined;

/** Those of a set by username. Every answer of the server changes the store's users, but seldom these. */
function sorted(getIds: GetIds) {
  const getLoaded = createIdsSelector([getUsers, getIds], (users, ids) =>
    [...(ids ?? [])].flatMap((id) => users[id] ?? []),
  );
  return createSelector([getLoaded], (users) => sort([...users]));
}

/** The ids of all who match the term, by username. Without a term nobody is listed. */
function membersOf(getIds: GetIds) {
  const getMembers = sorted(getIds);
  const getActive = createSelector([getMembers], (users) => users.filter((user) => !user.delete_at));
  return createSelector(
    [
      (state: StoreState, term: string | null, channelId?: string) =>
        term === null ? NOBODY : getActive(state, term, channelId),
      getTerm,
    ],
    filter,
  );
}

export const filterMembersInChannel = membersOf(
  (state, _, channelId = getCurrentChannelId(state)) => getUserIdsInChannels(state)[channelId],
);
export const filterMembersNotInChannel = membersOf(
  (state, _, channelId = getCurrentChannelId(state)) => getUserIdsNotInChannels(state)[channelId],
);

const getTeamIds = createSelector(
  [getProfileSetInCurrentTeam, getCurrentUserId],
  (ids, me) => new Set([...(ids ?? []), me]),
);
const getTeamMembers = sorted(getTeamIds);
/** Those who have left are found too: their messages are still there. */
export const filterMembersInCurrentTeam = createSelector(
  [(state: StoreState, term: string | null) => (term === null ? NOBODY : getTeamMembers(state, term)), getTerm],
  filter,
);

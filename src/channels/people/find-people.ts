import type { UserRecord } from '@/client/records';
import { filterProfilesMatchingTerm } from '@/entities/users/helpers';

/** The people whom a term finds. Those whose user names begin with it, as typed, come first. */
export function findPeople(users: readonly UserRecord[], term: string): UserRecord[] {
  const found = filterProfilesMatchingTerm(users, term);
  const isByUsername = ({ username }: UserRecord) => username.startsWith(term);
  return [...found.filter(isByUsername), ...found.filter((user) => !isByUsername(user))];
}

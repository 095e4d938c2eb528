import type { UserRecord } from '@/client/records';
import { sortByUsername } from '@/entities/users/helpers';
import { t } from '@/i18n/t';
import type { RowSection } from '@/ui/lists/PagedList';

/** What the pickers of people show while they load. */
export const loadingText = { id: t('mobile.loading_members') };

/** Groups users by the first letter of their user names. */
export function createProfilesSections<T extends UserRecord>(users: readonly T[]): RowSection<T>[] {
  const sections = new Map<string, T[]>();
  for (const user of [...users].sort(sortByUsername)) {
    const letter = user.username.charAt(0).toUpperCase();
    const section = sections.get(letter);
    if (section) section.push(user);
    else sections.set(letter, [user]);
  }
  return [...sections].map(([id, data]) => ({ id, title: id, data }));
}

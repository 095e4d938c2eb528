import { General } from '@/client/constants/general';
import type { Dict, TeamRecord } from '@/client/records';
import { getTeamIdByType, teamListToMap } from '@/common/list-maps';
import { compareTexts } from '@/entities/general/collation';

export { getTeamIdByType, teamListToMap };

type Named = Pick<TeamRecord, 'name' | 'display_name'>;

/** Teams by their shown name, teams of the same shown name by their name in addresses. */
export const sortTeamsWithLocale =
  (locale: string = General.DEFAULT_LOCALE) =>
  (a: Named, b: Named): number => {
    const member = a.display_name === b.display_name ? 'name' : 'display_name';
    return compareTexts(locale, a[member].toLowerCase(), b[member].toLowerCase());
  };

/** The teams of each category, at most `limit` of one. */
export function sectionizeBulletinTeamsByCategory(
  bulletinTeams: Dict<TeamRecord> | TeamRecord[],
  limit = 0,
): Dict<TeamRecord[]> {
  const sections = new Map<string, TeamRecord[]>();
  for (const team of Object.values(bulletinTeams)) {
    const section = sections.get(team.category) ?? [];
    if (!limit || section.length < limit) section.push(team);
    sections.set(team.category, section);
  }
  return Object.fromEntries(sections);
}

/** Mentions as their number, other unread messages as -1, nothing new as 0. */
export function getBadgeNumber(mentionCount: number, messageCount: number): number {
  if (mentionCount) return mentionCount;
  return messageCount ? -1 : 0;
}

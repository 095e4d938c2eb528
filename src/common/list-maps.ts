/** Records by id, in list order; a later record with the same id replaces an earlier one. */
export function listToMap<T extends { id: string }>(list: readonly T[]): Record<string, T> {
  const map: Record<string, T> = {};
  for (const record of list) {
    map[record.id] = record;
  }
  return map;
}

export const profileListToMap = listToMap;
export const channelListToMap = listToMap;
export const teamListToMap = listToMap;
export const notificationListToMap = listToMap;

/** The id of the first team of a type, or "" when the list has none. */
export function getTeamIdByType(teams: readonly { id: string; type: string }[], type: string): string {
  return teams.find((team) => team.type === type)?.id ?? '';
}

/** The company that the user's own record names comes first: a server may keep people in the one that they worked for before. */
export function ownFirst<Team extends { id: string }>(
  teams: readonly Team[],
  user: { props?: { team_id?: string } } | undefined,
): Team[] {
  const isOwn = (team: Team) => team.id === user?.props?.team_id;
  return [...teams].sort((a, b) => Number(isOwn(b)) - Number(isOwn(a)));
}

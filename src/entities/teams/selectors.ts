import { createSelector } from 'reselect';
import { Permissions } from '@/client/constants/permissions';
import type { CompanyTeam, Dict, TeamMembership, TeamRecord, TeamStats } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getConfig, getCurrentUrl, isCompatibleWithJoinViewTeamPermissions } from '@/entities/general/selectors';
import { isTeamAdmin } from '@/entities/roles/helpers';
import { haveISystemPermission } from '@/entities/roles/selectors';
import { getCurrentTeamId, getTeamMemberships, getTeams } from '@/entities/teams/base';
import { getBadgeNumber, sortTeamsWithLocale } from '@/entities/teams/helpers';
import type { StoreState } from '@/store/state';

export {
  getCurrentCompanyTeamId,
  getCurrentTeamId,
  getTeam,
  getTeamMemberships,
  getTeams,
} from '@/entities/teams/base';

export const getCompanyList = (state: StoreState): Dict<CompanyTeam> | CompanyTeam[] =>
  state.entities.teams.companyList;
/** The ids of the companies that the user has rated. */
export const getRatedCompanyTeams = (state: StoreState): string[] => state.entities.teams.ratedCompanyTeams;

export const getTeamByName = (state: StoreState, name: string): TeamRecord | undefined =>
  Object.values(getTeams(state)).find((team) => team.name === name);

export const getCurrentTeam = (state: StoreState): TeamRecord | undefined => getTeams(state)[getCurrentTeamId(state)];
export const getCurrentTeamMembership = (state: StoreState): TeamMembership | undefined =>
  getTeamMemberships(state)[getCurrentTeamId(state)];
export const isCurrentUserCurrentTeamAdmin = (state: StoreState): boolean =>
  isTeamAdmin(getCurrentTeamMembership(state)?.roles ?? '');

/** The web address of the current team. */
export const getCurrentTeamUrl = (state: StoreState): string => {
  const server = getCurrentUrl(state) || getConfig(state).SiteURL || '';
  const team = getCurrentTeam(state);
  return team ? `${server}/${team.name}` : server;
};
export const getCurrentRelativeTeamUrl = (state: StoreState): string => `/${getCurrentTeam(state)?.name ?? ''}`;

export const getMyTeams = createIdsSelector([getTeams, getTeamMemberships], (teams, memberships) =>
  Object.values(teams).filter((team) => memberships[team.id] && !team.delete_at),
);
export const getMyTeamsCount = (state: StoreState): number => getMyTeams(state).length;

const idsOf = (teams: readonly TeamRecord[]): string[] => teams.map(({ id }) => id);
const getLocale = (_: StoreState, locale?: string) => locale;

export const getMySortedTeamIds = createIdsSelector([getMyTeams, getLocale], (teams, locale) =>
  idsOf([...teams].sort(sortTeamsWithLocale(locale))),
);

/** The teams that the user is not in and has the right for; older servers leave open teams to everybody. */
const teamsOnOffer = (publicRight: string, privateRight: string) =>
  createIdsSelector(
    [
      getTeams,
      getTeamMemberships,
      (state: StoreState) =>
        !isCompatibleWithJoinViewTeamPermissions(state) || haveISystemPermission(state, { permission: publicRight }),
      (state: StoreState) =>
        isCompatibleWithJoinViewTeamPermissions(state) && haveISystemPermission(state, { permission: privateRight }),
    ],
    (teams, memberships, openTeams, closedTeams) =>
      Object.values(teams).filter(
        (team) => !team.delete_at && !memberships[team.id] && (team.allow_open_invite ? openTeams : closedTeams),
      ),
  );

export const getListableTeams = teamsOnOffer(Permissions.LIST_PUBLIC_TEAMS, Permissions.LIST_PRIVATE_TEAMS);
export const getJoinableTeams = teamsOnOffer(Permissions.JOIN_PUBLIC_TEAMS, Permissions.JOIN_PRIVATE_TEAMS);
export const getListableTeamIds = createIdsSelector([getListableTeams], idsOf);
export const getJoinableTeamIds = createIdsSelector([getJoinableTeams], idsOf);

const sorted = (getList: (state: StoreState) => TeamRecord[]) =>
  createIdsSelector([getList, getLocale], (teams, locale) => [...teams].sort(sortTeamsWithLocale(locale)));

export const getSortedListableTeams = sorted(getListableTeams);
export const getSortedJoinableTeams = sorted(getJoinableTeams);

export const getTeamsList = createIdsSelector([getTeams], (teams) => Object.values(teams));
export const getBulletinTeams = (state: StoreState): Dict<TeamRecord> => state.entities.teams.bulletinTeams;

export function getBulletinTeamsByCategory<T>(bulletinTeams: Dict<T> | undefined, category: string | undefined) {
  return bulletinTeams && category ? { category: bulletinTeams[category] } : bulletinTeams;
}

export const getTeamStats = (state: StoreState): Dict<TeamStats> => state.entities.teams.stats;
export const getCurrentTeamStats = (state: StoreState): TeamStats | undefined =>
  getTeamStats(state)[getCurrentTeamId(state)];

export const getMembersInTeams = (state: StoreState): Dict<Dict<TeamMembership>> => state.entities.teams.membersInTeam;
export const getMembersInCurrentTeam = (state: StoreState): Dict<TeamMembership> | undefined =>
  getMembersInTeams(state)[getCurrentTeamId(state)];
export const getTeamMember = (state: StoreState, teamId: string, userId: string): TeamMembership | null | undefined => {
  const members = getMembersInTeams(state)[teamId];
  return members ? members[userId] : null;
};

const NO_MEMBERSHIP: Partial<TeamMembership> = {};
export const getMyTeamMember = (state: StoreState, teamId: string): Partial<TeamMembership> =>
  getTeamMemberships(state)[teamId] ?? NO_MEMBERSHIP;

export const makeGetBadgeCountForTeamId =
  () =>
  (state: StoreState, teamId: string): number => {
    const membership = getTeamMemberships(state)[teamId];
    return getBadgeNumber(membership?.mention_count ?? 0, membership?.msg_count ?? 0);
  };

/** The badge of all teams but the current one. */
export const getChannelDrawerBadgeCount = createSelector(
  [getTeamMemberships, getCurrentTeamId],
  (memberships, currentTeamId) => {
    const others = Object.entries(memberships).flatMap(([id, member]) => (id === currentTeamId ? [] : [member]));
    const sum = (member: 'mention_count' | 'msg_count') =>
      others.reduce((total, membership) => total + Math.max(0, membership[member] ?? 0), 0);
    return getBadgeNumber(sum('mention_count'), sum('msg_count'));
  },
);

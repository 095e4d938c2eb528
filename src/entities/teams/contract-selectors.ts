import { createSelector } from 'reselect';
import { Permissions } from '@/client/constants/permissions';
import type { Dict, TeamMembership, TeamRecord, TeamStats } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentTeamId, getTeamMemberships, getTeams } from '@/entities/base';
import { isTeamAdmin } from '@/entities/roles/helpers';
import { getBadgeNumber, sortTeamsWithLocale } from '@/entities/teams/helpers';
import {
  getCurrentTeam,
  getCurrentTeamMembership,
  getJoinableTeams,
  getLocale,
  getMyTeams,
  idsOf,
  teamsOnOffer,
} from '@/entities/teams/selectors';
import type { StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

export const isCurrentUserCurrentTeamAdmin = (state: StoreState): boolean =>
  isTeamAdmin(getCurrentTeamMembership(state)?.roles ?? '');

export const getCurrentRelativeTeamUrl = (state: StoreState): string => `/${getCurrentTeam(state)?.name ?? ''}`;
export const getMyTeamsCount = (state: StoreState): number => getMyTeams(state).length;
export const getListableTeams = teamsOnOffer(Permissions.LIST_PUBLIC_TEAMS, Permissions.LIST_PRIVATE_TEAMS);
export const getJoinableTeamIds = createIdsSelector([getJoinableTeams], idsOf);
export const getListableTeamIds = createIdsSelector([getListableTeams], idsOf);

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

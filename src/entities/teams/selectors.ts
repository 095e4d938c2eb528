import { Permissions } from '@/client/constants/permissions';
import type { CompanyTeam, Dict, TeamMembership, TeamRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentTeamId, getTeamMemberships, getTeams } from '@/entities/base';
import { getConfig, getCurrentUrl, isCompatibleWithJoinViewTeamPermissions } from '@/entities/general/selectors';
import { haveISystemPermission } from '@/entities/roles/selectors';
import { sortTeamsWithLocale } from '@/entities/teams/helpers';
import type { StoreState } from '@/store/state';

export const getCompanyList = (state: StoreState): Dict<CompanyTeam> | CompanyTeam[] =>
  state.entities.teams.companyList;
/** The ids of the companies that the user has rated. */
export const getRatedCompanyTeams = (state: StoreState): string[] => state.entities.teams.ratedCompanyTeams;

export const getTeamByName = (state: StoreState, name: string): TeamRecord | undefined =>
  Object.values(getTeams(state)).find((team) => team.name === name);

export const getCurrentTeam = (state: StoreState): TeamRecord | undefined => getTeams(state)[getCurrentTeamId(state)];
export const getCurrentTeamMembership = (state: StoreState): TeamMembership | undefined =>
  getTeamMemberships(state)[getCurrentTeamId(state)];

/** The web address of the current team. */
export const getCurrentTeamUrl = (state: StoreState): string => {
  const server = getCurrentUrl(state) || getConfig(state).SiteURL || '';
  const team = getCurrentTeam(state);
  return team ? `${server}/${team.name}` : server;
};

export const getMyTeams = createIdsSelector([getTeams, getTeamMemberships], (teams, memberships) =>
  Object.values(teams).filter((team) => memberships[team.id] && !team.delete_at),
);

export const idsOf = (teams: readonly TeamRecord[]): string[] => teams.map(({ id }) => id);
export const getLocale = (_: StoreState, locale?: string) => locale;

export const getMySortedTeamIds = createIdsSelector([getMyTeams, getLocale], (teams, locale) =>
  idsOf([...teams].sort(sortTeamsWithLocale(locale))),
);

/** The teams that the user is not in and has the right for; older servers leave open teams to everybody. */
export const teamsOnOffer = (publicRight: string, privateRight: string) =>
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

export const getJoinableTeams = teamsOnOffer(Permissions.JOIN_PUBLIC_TEAMS, Permissions.JOIN_PRIVATE_TEAMS);

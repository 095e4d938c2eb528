import type { Dict, TeamMembership, TeamRecord } from '@/client/records';
import type { StoreState } from '@/store/state';

// The roles need these, and the other selectors of teams need the roles.

export const getCurrentTeamId = (state: StoreState): string => state.entities.teams.currentTeamId;
export const getCurrentCompanyTeamId = (state: StoreState): string => state.entities.teams.currentCompanyTeamId;
export const getTeams = (state: StoreState): Dict<TeamRecord> => state.entities.teams.teams;
export const getTeam = (state: StoreState, teamId: string): TeamRecord | undefined => getTeams(state)[teamId];
export const getTeamMemberships = (state: StoreState): Dict<TeamMembership> => state.entities.teams.myMembers;

import { TeamTypes } from '@/client/action-types/teams';
import { bindClientFunc } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { TeamMembership, TeamRecord } from '@/client/records';
import { request } from '@/entities/request';
import { loadRolesOf } from '@/entities/roles/actions';

const PAGE = General.TEAMS_CHUNK_SIZE;

// --- The user's own teams ---

export const getMyTeams = () =>
  bindClientFunc({
    clientFunc: Client4.getMyTeams,
    onRequest: TeamTypes.MY_TEAMS_REQUEST,
    onSuccess: [TeamTypes.RECEIVED_TEAMS_LIST, TeamTypes.MY_TEAMS_SUCCESS],
    onFailure: TeamTypes.MY_TEAMS_FAILURE,
  });

export const getMyTeamMembers = (): Thunk<TeamMembership[]> =>
  request({
    call: () => Client4.getMyTeamMembers(),
    store: (members) => ({ type: TeamTypes.RECEIVED_MY_TEAM_MEMBERS, data: members }),
    afterwards: (members, dispatch) => dispatch(loadRolesOf(...members)),
  });

export const getMyTeamUnreads = () =>
  bindClientFunc({ clientFunc: Client4.getMyTeamUnreads, onSuccess: TeamTypes.RECEIVED_MY_TEAM_UNREADS });

// --- Lists ---

type TeamPage = TeamRecord[] | { teams: TeamRecord[]; total_count: number };

/** With the total count the answer is a record that holds the page. */
export const getTeams = (page = 0, perPage: number = PAGE, includeTotalCount = false): Thunk<TeamPage> =>
  request({
    call: () => Client4.getTeams(page, perPage, includeTotalCount),
    onRequest: TeamTypes.GET_TEAMS_REQUEST,
    store: (answer) => [
      { type: TeamTypes.RECEIVED_TEAMS_LIST, data: Array.isArray(answer) ? answer : answer.teams },
      { type: TeamTypes.GET_TEAMS_SUCCESS, data: answer },
      ...(Array.isArray(answer) ? [] : [{ type: TeamTypes.RECEIVED_TOTAL_TEAM_COUNT, data: answer.total_count }]),
    ],
    onFailure: TeamTypes.GET_TEAMS_FAILURE,
  });

const TEAM_LIST = {
  onRequest: TeamTypes.GET_TEAMS_REQUEST,
  onSuccess: [TeamTypes.RECEIVED_TEAMS_LIST, TeamTypes.GET_TEAMS_SUCCESS],
  onFailure: TeamTypes.GET_TEAMS_FAILURE,
};

export const searchTeams = (term: string) =>
  bindClientFunc({ clientFunc: Client4.searchTeams, ...TEAM_LIST, params: [term] });
export const getTeamsForUser = (userId: string) =>
  bindClientFunc({ clientFunc: Client4.getTeamsForUser, ...TEAM_LIST, params: [userId] });

export const getBulletinTeams = (teamId: string) =>
  bindClientFunc({
    clientFunc: Client4.getBulletinTeams,
    onRequest: TeamTypes.GET_BULLETIN_TEAMS_REQUEST,
    onSuccess: [TeamTypes.RECEIVED_BULLETIN_TEAMS_LIST, TeamTypes.GET_BULLETIN_TEAMS_SUCCESS],
    onFailure: TeamTypes.GET_BULLETIN_TEAMS_FAILURE,
    params: [teamId],
  });
export const getCompanyList = () =>
  bindClientFunc({
    clientFunc: Client4.getCompanyList,
    onRequest: TeamTypes.GET_COMPANY_LIST_REQUEST,
    onSuccess: [TeamTypes.RECEIVED_COMPANY_LIST, TeamTypes.GET_COMPANY_LIST_SUCCESS],
    onFailure: TeamTypes.GET_COMPANY_LIST_FAILURE,
  });
/** The ids of the companies that the user has rated. */
export const getRatedCompanyTeams = (userId: string) =>
  bindClientFunc({
    clientFunc: Client4.getRatedTeamIds,
    onRequest: TeamTypes.GET_RATED_COMPANY_TEAMS_REQUEST,
    onSuccess: [TeamTypes.RECEIVED_RATED_COMPANY_TEAMS, TeamTypes.GET_RATED_COMPANY_TEAMS_SUCCESS],
    onFailure: TeamTypes.GET_RATED_COMPANY_TEAMS_FAILURE,
    params: [userId],
  });

// --- One team ---

export const getTeam = (teamId: string) =>
  bindClientFunc({ clientFunc: Client4.getTeam, onSuccess: TeamTypes.RECEIVED_TEAM, params: [teamId] });
export const getTeamByName = (name: string) =>
  bindClientFunc({ clientFunc: Client4.getTeamByName, onSuccess: TeamTypes.RECEIVED_TEAM, params: [name] });
export const getTeamStats = (teamId: string) =>
  bindClientFunc({ clientFunc: Client4.getTeamStats, onSuccess: TeamTypes.RECEIVED_TEAM_STATS, params: [teamId] });
export const getTeamMembers = (teamId: string, page = 0, perPage: number = PAGE) =>
  bindClientFunc({
    clientFunc: Client4.getTeamMembers,
    onRequest: TeamTypes.GET_TEAM_MEMBERS_REQUEST,
    onSuccess: [TeamTypes.RECEIVED_MEMBERS_IN_TEAM, TeamTypes.GET_TEAM_MEMBERS_SUCCESS],
    onFailure: TeamTypes.GET_TEAM_MEMBERS_FAILURE,
    params: [teamId, page, perPage],
  });
export const getTeamMembersForUser = (userId: string) =>
  bindClientFunc({
    clientFunc: Client4.getTeamMembersForUser,
    onSuccess: TeamTypes.RECEIVED_TEAM_MEMBERS,
    params: [userId],
  });
export const membersMinusGroupMembers = (
  teamId: string,
  groupIds: string[],
  page = 0,
  perPage: number = General.PROFILE_CHUNK_SIZE,
) =>
  bindClientFunc({
    clientFunc: Client4.teamMembersMinusGroupMembers,
    onSuccess: TeamTypes.RECEIVED_TEAM_MEMBERS_MINUS_GROUP_MEMBERS,
    params: [teamId, groupIds, page, perPage],
  });

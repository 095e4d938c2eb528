import { TeamTypes } from '@/client/action-types/teams';
import { bindClientFunc } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { TeamMembership, TeamRecord } from '@/client/records';
import { request } from '@/entities/request';
import { loadRolesOf } from '@/entities/roles/actions';

export const PAGE = General.TEAMS_CHUNK_SIZE;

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

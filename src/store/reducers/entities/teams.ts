import { GroupTypes, SchemeTypes, TeamTypes } from '@/client/action-types/teams';
import { UserTypes } from '@/client/action-types/users';
import { General } from '@/client/constants/general';
import type { Dict, TeamRecord, TeamStats } from '@/client/records';
import { getTeamIdByType, ownFirst, teamListToMap } from '@/common/list-maps';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { linkedGroups } from '@/store/reducers/entities/linked-groups';
import { membersInTeam, myMembers } from '@/store/reducers/entities/team-members';
import { omit, put } from '@/store/reducers/maps';
import { assign, patch } from '@/store/reducers/records';
import type { TeamsState } from '@/store/state';

type Teams = Dict<TeamRecord>;
type TeamList = With<{ data: TeamRecord[] }>;

const removeTeam = <T>(map: Dict<T>, { data }: With<{ data: { id: string } }>) => omit(map, data.id);

export const teams = combine<TeamsState>({
  currentTeamId: keyReducer<string>('', {
    [UserTypes.LOGIN]: (_, { data }) => getTeamIdByType(data.teams, General.GLOBAL_TEAM),
    [TeamTypes.SELECT_TEAM]: (_, { data }) => data,
  }),
  currentCompanyTeamId: keyReducer<string>('', {
    [UserTypes.LOGIN]: (_, { data }) => getTeamIdByType(ownFirst(data.teams, data.user), General.COMPANY_TEAM),
    [TeamTypes.SELECT_COMPANY_TEAM]: (_, { data }) => data,
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
  teams: keyReducer<Teams>(
    {},
    {
      [UserTypes.LOGIN]: (state, { data }) => assign(state, teamListToMap(data.teams)),
      ...each<Teams>([TeamTypes.RECEIVED_TEAMS_LIST, SchemeTypes.RECEIVED_SCHEME_TEAMS], (state, { data }: TeamList) =>
        assign(state, teamListToMap(data)),
      ),
      [TeamTypes.RECEIVED_TEAMS]: (state, { data }) => assign(state, data),
      ...each<Teams>(
        [TeamTypes.CREATED_TEAM, TeamTypes.UPDATED_TEAM, TeamTypes.PATCHED_TEAM, TeamTypes.RECEIVED_TEAM],
        (state, { data }: With<{ data: TeamRecord }>) => put(state, data.id, data),
      ),
      [TeamTypes.RECEIVED_TEAM_DELETED]: removeTeam,
      [TeamTypes.UPDATED_TEAM_SCHEME]: (state, { data }) =>
        patch(state, data.teamId, () => ({ scheme_id: data.schemeId })),
    },
  ),
  bulletinTeams: keyReducer<Teams>(
    {},
    {
      [TeamTypes.RECEIVED_BULLETIN_TEAMS_LIST]: (state, { data }) => assign(state, teamListToMap(data)),
    },
  ),
  companyList: keyReducer<TeamsState['companyList']>(
    {},
    {
      [TeamTypes.RECEIVED_COMPANY_LIST]: (_, { data }) => data,
    },
  ),
  ratedCompanyTeams: keyReducer<string[]>([], {
    [TeamTypes.RECEIVED_RATED_COMPANY_TEAMS]: (_, { data }) => data,
  }),
  myMembers,
  membersInTeam,
  stats: keyReducer<Dict<TeamStats>>(
    {},
    {
      [TeamTypes.RECEIVED_TEAM_STATS]: (state, { data }) => put(state, data.team_id, data),
      [TeamTypes.RECEIVED_TEAM_DELETED]: removeTeam,
    },
  ),
  groupsAssociatedToTeam: linkedGroups({
    some: GroupTypes.RECEIVED_GROUPS_ASSOCIATED_TO_TEAM,
    all: GroupTypes.RECEIVED_ALL_GROUPS_ASSOCIATED_TO_TEAM,
    none: GroupTypes.RECEIVED_GROUPS_NOT_ASSOCIATED_TO_TEAM,
  }),
  totalCount: keyReducer<number>(0, {
    [TeamTypes.RECEIVED_TOTAL_TEAM_COUNT]: (_, { data }) => data,
  }),
});

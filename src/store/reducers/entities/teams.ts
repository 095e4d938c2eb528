import { combine, keyReducer } from '@/store/reducers/create';
import type { TeamsState } from '@/store/state';

export const teams = combine<TeamsState>({
  currentTeamId: keyReducer<TeamsState['currentTeamId']>('', {}),
  currentCompanyTeamId: keyReducer<TeamsState['currentCompanyTeamId']>('', {}),
  teams: keyReducer<TeamsState['teams']>({}, {}),
  bulletinTeams: keyReducer<TeamsState['bulletinTeams']>({}, {}),
  companyList: keyReducer<TeamsState['companyList']>({}, {}),
  ratedCompanyTeams: keyReducer<TeamsState['ratedCompanyTeams']>([], {}),
  myMembers: keyReducer<TeamsState['myMembers']>({}, {}),
  membersInTeam: keyReducer<TeamsState['membersInTeam']>({}, {}),
  stats: keyReducer<TeamsState['stats']>({}, {}),
  groupsAssociatedToTeam: keyReducer<TeamsState['groupsAssociatedToTeam']>({}, {}),
  totalCount: keyReducer<TeamsState['totalCount']>(0, {}),
});

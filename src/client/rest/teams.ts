import type {
  ChannelRecord,
  CompanyTeam,
  StatusOk,
  TeamInviteInfo,
  TeamMembership,
  TeamRecord,
  TeamStats,
  TeamUnread,
} from '@/client/records';
import type { RestCore } from '@/client/rest/rest-core';
import { segment, withUpdateTime } from '@/client/rest/routes';
import { buildQueryString } from '@/common/query';
import { type FilePart, Form } from '@/platform/http';

export const teamOperations = (rest: RestCore) => ({
  createTeam: (team: Partial<TeamRecord>) => rest.post<TeamRecord>(rest.getTeamsRoute(), team),
  deleteTeam: (teamId: string) => rest.delete<StatusOk>(rest.getTeamRoute(teamId)),
  updateTeam: (team: TeamRecord) => rest.put<TeamRecord>(rest.getTeamRoute(team.id), team),
  patchTeam: (patch: Partial<TeamRecord> & { id: string }) =>
    rest.put<TeamRecord>(`${rest.getTeamRoute(patch.id)}/patch`, patch),
  regenerateTeamInviteId: (teamId: string) =>
    rest.post<TeamRecord>(`${rest.getTeamRoute(teamId)}/regenerate_invite_id`),
  updateTeamScheme: (teamId: string, schemeId: string) =>
    rest.put<StatusOk>(rest.getTeamSchemeRoute(teamId), { scheme_id: schemeId }),
  checkIfTeamExists: (teamName: string) => rest.get<{ exists: boolean }>(`${rest.getTeamNameRoute(teamName)}/exists`),
  /** With the total count the answer is a record that holds the page. */
  getTeams: (page = 0, perPage = 60, includeTotalCount = false) =>
    rest.get<TeamRecord[] | { teams: TeamRecord[]; total_count: number }>(
      rest.getTeamsRoute() + buildQueryString({ page, per_page: perPage, include_total_count: includeTotalCount }),
    ),
  searchTeams: (term: string) => rest.post<TeamRecord[]>(`${rest.getTeamsRoute()}/search`, { term }),
  getTeam: (teamId: string) => rest.get<TeamRecord>(rest.getTeamRoute(teamId)),
  getTeamByName: (teamName: string) => rest.get<TeamRecord>(rest.getTeamNameRoute(teamName)),
  getMyTeams: () => rest.get<TeamRecord[]>(`${rest.getUserRoute('me')}/teams`),
  getTeamsForUser: (userId: string) => rest.get<TeamRecord[]>(`${rest.getUserRoute(userId)}/teams`),
  getTeamStats: (teamId: string) => rest.get<TeamStats>(`${rest.getTeamRoute(teamId)}/stats`),
  getTotalUsersStats: () => rest.get<{ total_users_count: number }>(`${rest.getUsersRoute()}/stats`),

  getBulletinTeams: (teamId: string) => rest.get<TeamRecord[]>(`${rest.getTeamRoute(teamId)}/bulletins`),
  getCompanyList: () => rest.get<CompanyTeam[]>(`${rest.getTeamsRoute()}/company/list`),
  getSubscribedChannels: (userId: string) => rest.get<ChannelRecord[]>(`${rest.getUserRoute(userId)}/bulletins`),

  getMyTeamMembers: () => rest.get<TeamMembership[]>(`${rest.getUserRoute('me')}/teams/members`),
  getMyTeamUnreads: () => rest.get<TeamUnread[]>(`${rest.getUserRoute('me')}/teams/unread`),
  getTeamMembers: (teamId: string, page = 0, perPage = 60) =>
    rest.get<TeamMembership[]>(rest.getTeamMembersRoute(teamId) + buildQueryString({ page, per_page: perPage })),
  getTeamMembersForUser: (userId: string) => rest.get<TeamMembership[]>(`${rest.getUserRoute(userId)}/teams/members`),
  getTeamMember: (teamId: string, userId: string) => rest.get<TeamMembership>(rest.getTeamMemberRoute(teamId, userId)),
  getTeamMembersByIds: (teamId: string, userIds: string[]) =>
    rest.post<TeamMembership[]>(`${rest.getTeamMembersRoute(teamId)}/ids`, userIds),
  addToTeam: (teamId: string, userId: string) =>
    rest.post<TeamMembership>(rest.getTeamMembersRoute(teamId), { user_id: userId, team_id: teamId }),
  addUsersToTeam: (teamId: string, userIds: string[]) =>
    rest.post<TeamMembership[]>(
      `${rest.getTeamMembersRoute(teamId)}/batch`,
      userIds.map((userId) => ({ team_id: teamId, user_id: userId })),
    ),
  removeFromTeam: (teamId: string, userId: string) => rest.delete<StatusOk>(rest.getTeamMemberRoute(teamId, userId)),
  updateTeamMemberRoles: (teamId: string, userId: string, roles: string) =>
    rest.put<StatusOk>(`${rest.getTeamMemberRoute(teamId, userId)}/roles`, { roles }),
  updateTeamMemberSchemeRoles: (teamId: string, userId: string, isSchemeUser: boolean, isSchemeAdmin: boolean) =>
    rest.put<StatusOk>(`${rest.getTeamMemberRoute(teamId, userId)}/schemeRoles`, {
      scheme_user: isSchemeUser,
      scheme_admin: isSchemeAdmin,
    }),

  addToTeamFromInvite: (token = '', inviteId = '') =>
    rest.post<TeamMembership>(
      `${rest.getTeamsRoute()}/members/invite${buildQueryString({ token, invite_id: inviteId })}`,
    ),
  joinTeam: (inviteId: string) =>
    rest.post<TeamMembership>(`${rest.getTeamsRoute()}/members/invite${buildQueryString({ invite_id: inviteId })}`),
  getTeamInviteInfo: (inviteId: string) =>
    rest.get<TeamInviteInfo>(`${rest.getTeamsRoute()}/invite/${segment(inviteId)}`),
  sendEmailInvitesToTeam: (teamId: string, emails: string[]) =>
    rest.post<StatusOk>(`${rest.getTeamRoute(teamId)}/invite/email`, emails),
  sendEmailGuestInvitesToChannels: (teamId: string, channelIds: string[], emails: string[], message: string) =>
    rest.post<StatusOk>(`${rest.getTeamRoute(teamId)}/invite-guests/email`, {
      emails,
      channels: channelIds,
      message,
    }),
  invalidateAllEmailInvites: () => rest.delete<StatusOk>(`${rest.getTeamsRoute()}/invites/email`),

  importTeam: (teamId: string, file: FilePart & { size: number }, importFrom: string) => {
    const form = new Form();
    form.append('file', file);
    form.append('filesize', String(file.size));
    form.append('importFrom', importFrom);
    return rest.postForm<{ results: string }>(`${rest.getTeamRoute(teamId)}/import`, form);
  },
  setTeamIcon: (teamId: string, image: FilePart) => {
    const form = new Form();
    form.append('image', image);
    return rest.postForm<StatusOk>(`${rest.getTeamRoute(teamId)}/image`, form);
  },
  removeTeamIcon: (teamId: string) => rest.delete<StatusOk>(`${rest.getTeamRoute(teamId)}/image`),
  getTeamIconUrl: (teamId: string, lastTeamIconUpdate?: number) =>
    withUpdateTime(`${rest.getTeamRoute(teamId)}/image`, lastTeamIconUpdate),
});

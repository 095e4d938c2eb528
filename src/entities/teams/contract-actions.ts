import { TeamTypes } from '@/client/action-types/teams';
import { UserTypes } from '@/client/action-types/users';
import { bindClientFunc, requestData } from '@/client/actions/helpers';
import type { Dispatch, GetState, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { TeamMembership, TeamRecord } from '@/client/records';
import { EventEmitter } from '@/common/events';
import { getCurrentTeamId, getCurrentUserId, getMyChannelMemberships, getUsers } from '@/entities/base';
import { leftChannel, selectChannel } from '@/entities/channels/received';
import { isCompatibleWithJoinViewTeamPermissions } from '@/entities/general/selectors';
import { done, request } from '@/entities/request';
import { loadRolesIfNeeded } from '@/entities/roles/actions';
import { getMembersInTeams } from '@/entities/teams/contract-selectors';
import { getMyTeamMembers, getMyTeamUnreads, PAGE } from '@/entities/teams/loading';
import { getProfilesByIds } from '@/entities/users/profiles';
import { getStatusesByIds } from '@/entities/users/statuses';
import type { FilePart } from '@/platform/http';

// Operations that the app offers to callers outside its own screens.

// --- Joining ---

export const joinTeam =
  (inviteId: string, teamId: string): Thunk<true> =>
  async (dispatch) => {
    const joined = await dispatch(
      request({
        call: (getState) =>
          isCompatibleWithJoinViewTeamPermissions(getState())
            ? Client4.addToTeam(teamId, getCurrentUserId(getState()))
            : Client4.joinTeam(inviteId),
        onRequest: TeamTypes.JOIN_TEAM_REQUEST,
        onFailure: TeamTypes.JOIN_TEAM_FAILURE,
      }),
    );
    if (joined.error) return { error: joined.error };
    void dispatch(getMyTeamUnreads());
    await Promise.all([dispatch(getTeam(teamId)), dispatch(getMyTeamMembers())]);
    dispatch(requestData(TeamTypes.JOIN_TEAM_SUCCESS));
    return { data: true };
  };

export const addUsersToTeam = (teamId: string, userIds: string[]) =>
  request({
    call: () => Client4.addUsersToTeam(teamId, userIds),
    store: (members) => [
      {
        type: UserTypes.RECEIVED_PROFILES_LIST_IN_TEAM,
        id: teamId,
        data: members.map((member) => ({ id: member.user_id })),
      },
      { type: TeamTypes.RECEIVED_MEMBERS_IN_TEAM, data: members },
    ],
  });

/** A user who leaves a team leaves its channels too. */
export const removeUserFromTeam = (teamId: string, userId: string): Thunk<true> =>
  done(
    request({
      call: () => Client4.removeFromTeam(teamId, userId),
      store: (_, getState) => {
        const state = getState();
        const removed = [
          { type: UserTypes.RECEIVED_PROFILE_NOT_IN_TEAM, data: { id: teamId, user_id: userId } },
          { type: TeamTypes.REMOVE_MEMBER_FROM_TEAM, data: { team_id: teamId, user_id: userId } },
        ];
        if (userId !== getCurrentUserId(state)) return removed;
        const left = Object.keys(getMyChannelMemberships(state)).flatMap((id) => {
          const channel = state.entities.channels.channels[id];
          return channel?.team_id === teamId ? [leftChannel(channel, userId)] : [];
        });
        return [...removed, ...left, ...(teamId === getCurrentTeamId(state) ? [selectChannel('')] : [])];
      },
    }),
  );

// --- Changing teams ---

export const createTeam = (team: Partial<TeamRecord>): Thunk<TeamRecord> =>
  request({
    call: () => Client4.createTeam(team),
    store: (created, getState) => {
      const member: TeamMembership = {
        team_id: created.id,
        user_id: getCurrentUserId(getState()),
        roles: `${General.TEAM_ADMIN_ROLE} ${General.TEAM_USER_ROLE}`,
        delete_at: 0,
        msg_count: 0,
        mention_count: 0,
        scheme_user: true,
        scheme_admin: true,
      };
      return [
        { type: TeamTypes.CREATED_TEAM, data: created },
        { type: TeamTypes.RECEIVED_MY_TEAM_MEMBER, data: member },
        { type: TeamTypes.SELECT_TEAM, data: created.id },
      ];
    },
    afterwards: (_, dispatch) => dispatch(loadRolesIfNeeded([General.TEAM_ADMIN_ROLE, General.TEAM_USER_ROLE])),
  });

export const deleteTeam = (teamId: string): Thunk<true> =>
  done(
    request({
      call: () => Client4.deleteTeam(teamId),
      store: (_, getState) => {
        const isCurrent = teamId === getCurrentTeamId(getState());
        if (isCurrent) EventEmitter.emit('leave_team');
        return [
          ...(isCurrent ? [selectChannel('')] : []),
          { type: TeamTypes.RECEIVED_TEAM_DELETED, data: { id: teamId } },
        ];
      },
    }),
  );

export const updateTeam = (team: TeamRecord) =>
  bindClientFunc({ clientFunc: Client4.updateTeam, onSuccess: TeamTypes.UPDATED_TEAM, params: [team] });

export const patchTeam = (patch: Partial<TeamRecord> & { id: string }) =>
  bindClientFunc({ clientFunc: Client4.patchTeam, onSuccess: TeamTypes.PATCHED_TEAM, params: [patch] });

export const regenerateTeamInviteId = (teamId: string) =>
  bindClientFunc({
    clientFunc: Client4.regenerateTeamInviteId,
    onSuccess: TeamTypes.REGENERATED_TEAM_INVITE_ID,
    params: [teamId],
  });

export const setTeamIcon = (teamId: string, imageData: FilePart) =>
  bindClientFunc({ clientFunc: Client4.setTeamIcon, params: [teamId, imageData] });

export const removeTeamIcon = (teamId: string) =>
  bindClientFunc({ clientFunc: Client4.removeTeamIcon, params: [teamId] });

export const updateTeamScheme = (teamId: string, schemeId: string) =>
  bindClientFunc({
    clientFunc: async () => {
      await Client4.updateTeamScheme(teamId, schemeId);
      return { teamId, schemeId };
    },
    onSuccess: TeamTypes.UPDATED_TEAM_SCHEME,
  });

export const checkIfTeamExists =
  (teamName: string): Thunk<boolean> =>
  async (dispatch) => {
    const { data, error } = await dispatch(request({ call: () => Client4.checkIfTeamExists(teamName) }));
    return error ? { error } : { data: data.exists };
  };

// --- Members ---

/** Starts to load who of the users is not known yet. */
function loadMissingProfilesAndStatuses(userIds: readonly string[], dispatch: Dispatch, getState: GetState): void {
  const state = getState();
  const others = [...new Set(userIds)].filter((id) => id !== getCurrentUserId(state));
  const withoutProfile = others.filter((id) => !getUsers(state)[id]);
  const withoutStatus = others.filter((id) => !state.entities.users.statuses[id]);
  if (withoutProfile.length) void dispatch(getProfilesByIds(withoutProfile));
  if (withoutStatus.length) void dispatch(getStatusesByIds(withoutStatus));
}

const toList = (answer: TeamMembership | TeamMembership[]) => (Array.isArray(answer) ? answer : [answer]);

const loadMembers =
  <T extends TeamMembership | TeamMembership[]>(userIds: string[], call: () => Promise<T>): Thunk<T> =>
  async (dispatch, getState) => {
    const members = dispatch(
      request({
        call,
        store: (answer) => ({
          type: TeamTypes.RECEIVED_MEMBERS_IN_TEAM,
          data: toList(answer),
        }),
      }),
    );
    loadMissingProfilesAndStatuses(userIds, dispatch, getState);
    return members;
  };

export const getTeamMember = (teamId: string, userId: string) =>
  loadMembers([userId], () => Client4.getTeamMember(teamId, userId));

export const getTeamMembersByIds = (teamId: string, userIds: string[]) =>
  loadMembers(userIds, () => Client4.getTeamMembersByIds(teamId, userIds));

export const updateTeamMemberRoles = (teamId: string, userId: string, roles: string): Thunk<true> =>
  done(
    request({
      call: () => Client4.updateTeamMemberRoles(teamId, userId, roles),
      store: (_, getState) => {
        const member = getMembersInTeams(getState())[teamId]?.[userId];
        return member ? { type: TeamTypes.RECEIVED_MEMBER_IN_TEAM, data: { ...member, roles } } : [];
      },
    }),
  );

export const updateTeamMemberSchemeRoles = (
  teamId: string,
  userId: string,
  isSchemeUser: boolean,
  isSchemeAdmin: boolean,
) =>
  bindClientFunc({
    clientFunc: async () => {
      await Client4.updateTeamMemberSchemeRoles(teamId, userId, isSchemeUser, isSchemeAdmin);
      return { teamId, userId, isSchemeUser, isSchemeAdmin };
    },
    onSuccess: TeamTypes.UPDATED_TEAM_MEMBER_SCHEME_ROLES,
  });

// --- Invitations ---

export const addUserToTeamFromInvite = (token: string, inviteId: string) =>
  bindClientFunc({
    clientFunc: Client4.addToTeamFromInvite,
    onRequest: TeamTypes.ADD_TO_TEAM_FROM_INVITE_REQUEST,
    onSuccess: TeamTypes.ADD_TO_TEAM_FROM_INVITE_SUCCESS,
    onFailure: TeamTypes.ADD_TO_TEAM_FROM_INVITE_FAILURE,
    params: [token, inviteId],
  });

export const getTeamInviteInfo = (inviteId: string) =>
  bindClientFunc({
    clientFunc: Client4.getTeamInviteInfo,
    onRequest: TeamTypes.TEAM_INVITE_INFO_REQUEST,
    onSuccess: TeamTypes.TEAM_INVITE_INFO_SUCCESS,
    onFailure: TeamTypes.TEAM_INVITE_INFO_FAILURE,
    params: [inviteId],
  });

export const sendEmailGuestInvitesToChannels = (
  teamId: string,
  channelIds: string[],
  emails: string[],
  message: string,
) =>
  bindClientFunc({
    clientFunc: Client4.sendEmailGuestInvitesToChannels,
    params: [teamId, channelIds, emails, message],
  });

export const invalidateAllEmailInvites = () => bindClientFunc({ clientFunc: Client4.invalidateAllEmailInvites });

// --- Lists ---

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

import { TeamTypes } from '@/client/action-types/teams';
import { UserTypes } from '@/client/action-types/users';
import { bindClientFunc } from '@/client/actions/helpers';
import { Client4 } from '@/client/client4';
import type { TeamRecord } from '@/client/records';
import { request, storing } from '@/entities/request';

export * from '@/entities/teams/loading';

export const selectTeam = (team: Pick<TeamRecord, 'id'>) => storing({ type: TeamTypes.SELECT_TEAM, data: team.id });

// --- Joining ---

export const addUserToTeam = (teamId: string, userId: string) =>
  request({
    call: () => Client4.addToTeam(teamId, userId),
    store: (member) => [
      { type: UserTypes.RECEIVED_PROFILE_IN_TEAM, data: { id: teamId, user_id: userId } },
      { type: TeamTypes.RECEIVED_MEMBER_IN_TEAM, data: member },
    ],
  });

// --- Invitations ---

export const sendEmailInvitesToTeam = (teamId: string, emails: string[]) =>
  bindClientFunc({ clientFunc: Client4.sendEmailInvitesToTeam, params: [teamId, emails] });

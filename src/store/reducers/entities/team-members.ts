import { ChannelTypes } from '@/client/action-types/channels';
import { TeamTypes } from '@/client/action-types/teams';
import { UserTypes } from '@/client/action-types/users';
import type { ActionOf } from '@/client/actions/types';
import type { Dict, TeamMembership, TeamRecord } from '@/client/records';
import { each, keyReducer, type With } from '@/store/reducers/create';
import { omit, put, putAll } from '@/store/reducers/maps';
import { addTo, merge, omitInner, patch, putInner } from '@/store/reducers/records';

type Members = Dict<TeamMembership>;
type MembersByTeam = Dict<Members>;

type MemberList = With<{ data: TeamMembership[] }>;

const schemeRoles =
  ({ data }: ActionOf<'UPDATED_TEAM_MEMBER_SCHEME_ROLES'>) =>
  () => ({
    scheme_user: data.isSchemeUser,
    scheme_admin: data.isSchemeAdmin,
  });

const leaveDeleted = (members: Members, teams: TeamRecord[]) =>
  omit(members, ...teams.filter((team) => team.delete_at > 0).map((team) => team.id));

function login(members: Members, { data }: ActionOf<'LOGIN'>): Members {
  const joined = data.teamMembers
    .filter((member) => !member.delete_at)
    .map((member) => {
      const unread = data.teamUnreads.find((entry) => entry.team_id === member.team_id);
      return unread ? { ...member, msg_count: unread.msg_count, mention_count: unread.mention_count } : member;
    });
  return putAll(members, joined, (member) => member.team_id);
}

/** The list is complete, but the server's memberships do not carry the counts. */
function receiveMine(members: Members, { data }: MemberList): Members {
  const joined = data.filter((member) => !member.delete_at);
  return Object.fromEntries(
    joined.map((member) => [
      member.team_id,
      Object.assign({ mention_count: 0, msg_count: 0 }, members[member.team_id], member),
    ]),
  );
}

/** The current user's membership of each team, with what is unread there. */
export const myMembers = keyReducer<Members>(
  {},
  {
    [UserTypes.LOGIN]: login,
    [TeamTypes.RECEIVED_TEAMS_LIST]: (state, { data }) => leaveDeleted(state, data),
    [TeamTypes.RECEIVED_TEAMS]: (state, { data }) => leaveDeleted(state, Object.values(data)),
    [TeamTypes.RECEIVED_MY_TEAM_MEMBER]: (state, { data }) =>
      data.delete_at === 0 ? put(state, data.team_id, data) : state,
    [TeamTypes.RECEIVED_MY_TEAM_MEMBERS]: receiveMine,
    [TeamTypes.RECEIVED_MY_TEAM_UNREADS]: (state, { data }) =>
      data.reduce(
        (next, unread) =>
          merge(next, unread.team_id, {
            msg_count: Math.max(0, unread.msg_count || 0),
            mention_count: Math.max(0, unread.mention_count || 0),
          }),
        state,
      ),
    [ChannelTypes.INCREMENT_UNREAD_MSG_COUNT]: (state, { data }) =>
      data.onlyMentions
        ? state
        : patch(state, data.teamId ?? '', (member) => ({ msg_count: addTo(member.msg_count, data.amount) })),
    [ChannelTypes.DECREMENT_UNREAD_MSG_COUNT]: (state, { data }) =>
      patch(state, data.teamId ?? '', (member) => ({ msg_count: addTo(member.msg_count, -Math.abs(data.amount)) })),
    [ChannelTypes.INCREMENT_UNREAD_MENTION_COUNT]: (state, { data }) =>
      patch(state, data.teamId ?? '', (member) => ({ mention_count: addTo(member.mention_count, data.amount) })),
    [ChannelTypes.DECREMENT_UNREAD_MENTION_COUNT]: (state, { data }) =>
      patch(state, data.teamId ?? '', (member) => ({ mention_count: addTo(member.mention_count, -data.amount) })),
    // The channel may have been unread before, so only what was added counts for the team.
    [ChannelTypes.POST_UNREAD_SUCCESS]: (state, { data }) =>
      patch(state, data.teamId, (member) => ({
        msg_count: addTo(member.msg_count, data.deltaMsgs),
        mention_count: addTo(member.mention_count, data.deltaMentions ?? data.mentionCount),
      })),
    [TeamTypes.UPDATED_TEAM_MEMBER_SCHEME_ROLES]: (state, action) =>
      patch(state, action.data.teamId, schemeRoles(action)),
    ...each<Members>(
      [TeamTypes.LEAVE_TEAM, TeamTypes.RECEIVED_TEAM_DELETED],
      (state, { data }: With<{ data: { id: string } }>) => omit(state, data.id),
    ),
  },
);

/** All known memberships of each team. */
export const membersInTeam = keyReducer<MembersByTeam>(
  {},
  {
    [TeamTypes.RECEIVED_MEMBER_IN_TEAM]: (state, { data }) => putInner(state, data.team_id, data.user_id, data),
    [TeamTypes.RECEIVED_TEAM_MEMBERS]: (state, { data }) =>
      data.reduce((next, member) => putInner(next, member.team_id, member.user_id, member), state),
    // The members of one team, which the first of them names.
    [TeamTypes.RECEIVED_MEMBERS_IN_TEAM]: (state, { data }) => {
      const team = data[0]?.team_id;
      return team === undefined
        ? state
        : put(
            state,
            team,
            putAll(state[team] ?? {}, data, (member) => member.user_id),
          );
    },
    [TeamTypes.REMOVE_MEMBER_FROM_TEAM]: (state, { data }) => omitInner(state, data.team_id, data.user_id),
    [TeamTypes.UPDATED_TEAM_MEMBER_SCHEME_ROLES]: (state, action) =>
      patch(state, action.data.teamId, (members) => patch(members, action.data.userId, schemeRoles(action))),
    [TeamTypes.RECEIVED_TEAM_DELETED]: (state, { data }) => omit(state, data.id),
  },
);

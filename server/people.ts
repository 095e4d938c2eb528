import { randomBytes } from 'node:crypto';
import { General } from '@/client/constants/general';
import { POST_TYPES } from '@/client/constants/posts';
import type { ChannelMembership, ChannelRecord, UserRecord } from '@/client/records';
import { addedToTeam, leftTeam, userAdded } from './events';
import type { Call } from './http';
import { addSystemPost } from './posts/create';
import { addMember, makeChannel, makeUser } from './records';
import { SESSION_LENGTH } from './world';

/** Signs somebody in: the answer carries the token, and the cookies for web sign-in and plain image views. */
export function signIn(call: Call, user: UserRecord, deviceId = ''): UserRecord {
  const { token } = call.world.startSession(user.id, deviceId);
  call.headers.Token = token;
  call.headers['Set-Cookie'] = sessionCookies(token, randomBytes(16).toString('hex'), SESSION_LENGTH / 1000);
  return user;
}

/**
 * Scripts can read the second one only, which has to come back with every change. Both outlive the browser, as the app's
 * own session does: without them it would show no videos.
 */
export const sessionCookies = (token: string, csrf: string, seconds: number): string[] => [
  `CVAUTHTOKEN=${token}; Path=/; SameSite=Lax; HttpOnly; Max-Age=${seconds}`,
  `CVCSRF=${csrf}; Path=/; SameSite=Lax; Max-Age=${seconds}`,
];

/** An account made by signing up: it has no picture and no preferences yet, but topics to write on. */
export function newAccount(call: Call, email: string): UserRecord {
  const { world } = call;
  const user = makeUser(world, { username: `new${world.nextAccount}`, email });
  world.nextAccount += 1;
  world.addUser(user);
  joinTeam(call, world.commons.id, user, user);
  for (const channel of world.channels.values()) {
    const isTopic = channel.team_id === world.commons.id && channel.type === General.BB_CHANNEL && !channel.delete_at;
    if (isTopic && !world.membership(channel.id, user.id)) addMember(world, channel, user.id);
  }
  return user;
}

/** Brings somebody into a channel, says so there, and tells the members. */
export function joinChannel(
  call: Call,
  channel: ChannelRecord,
  user: UserRecord,
  by = call.user ?? user,
): ChannelMembership {
  const { world } = call;
  const known = world.membership(channel.id, user.id);
  if (known) return known;
  const member = addMember(world, channel, user.id);
  const common = { channel_id: channel.id, user_id: by.id };
  const notice =
    by.id === user.id
      ? {
          ...common,
          type: POST_TYPES.JOIN_CHANNEL,
          message: `${user.username} joined the channel.`,
          props: { username: user.username },
        }
      : {
          ...common,
          type: POST_TYPES.ADD_TO_CHANNEL,
          message: `${user.username} added to the channel by ${by.username}.`,
          props: {
            userId: by.id,
            username: by.username,
            addedUserId: user.id,
            addedUsername: user.username,
          },
        };
  call.emit(userAdded(world, channel, user.id));
  addSystemPost(world, notice, call.emit);
  return member;
}

/** Nobody is in a team without its standing channels. */
export function joinTeam(call: Call, teamId: string, user: UserRecord, by?: UserRecord): void {
  const { world } = call;
  const members = world.teamMembersOf(teamId);
  if (!members.has(user.id)) {
    const roles = General.TEAM_USER_ROLE;
    const flags = { delete_at: 0, scheme_user: true, scheme_admin: false };
    members.set(user.id, { team_id: teamId, user_id: user.id, roles, ...flags });
    call.emit(addedToTeam(teamId, user.id));
  }
  const { BULLETIN } = General.STATIC_CHANNEL_NAMES;
  if (!world.channelNamed(teamId, BULLETIN)) {
    makeChannel(world, { type: General.BB_CHANNEL, name: BULLETIN, display_name: 'Bulletin', team_id: teamId });
  }
  for (const name of Object.values(General.STATIC_CHANNEL_NAMES)) {
    const channel = world.channelNamed(teamId, name);
    if (channel) joinChannel(call, channel, user, by);
  }
}

/** Whoever leaves a team leaves its channels, too. */
export function leaveTeam(call: Call, teamId: string, user: UserRecord): void {
  const { world } = call;
  if (!world.teamMembersOf(teamId).delete(user.id)) return;
  for (const channel of world.channelsOf(user.id)) {
    if (channel.team_id === teamId) world.membersOf(channel.id).delete(user.id);
  }
  call.emit(leftTeam(teamId, user.id));
}

/*
 * Describes what users are told when the world changes: each builder returns an event's name, its
 * data and its receivers, and sends nothing itself. Receivers are settled when the builder runs,
 * so the world must already be in the state they should reflect. Call.emit in server/http.ts then
 * passes the data through eventData and queues the result.
 */
import type {
  ChannelMembership,
  ChannelRecord,
  Dict,
  PreferenceRecord,
  ServerEvent,
  UserRecord,
} from '@/client/records';
import { sendablePost } from './posts/answer';
import type { StoredPost, World } from './world';

/** One frame and the users who get it. */
export type Outgoing = {
  event: string;
  data: Dict<unknown>;
  broadcast?: Partial<ServerEvent['broadcast']>;
  /**
   * Decides who gets the frame; "broadcast" is only part of what is described and may name a
   * single user while this says "all".
   */
  to: string[] | 'all';
};

/** These members travel as JSON text inside the frame, all others as plain values or objects. */
const AS_TEXT = [
  'post',
  'channel',
  'channelMember',
  'team',
  'role',
  'emoji',
  'reaction',
  'preference',
  'preferences',
  'dialog',
  'notification',
];

/**
 * With { channelMember: {…}, user_id: "u1" } the member becomes a JSON string and the id stays as
 * it is. A listed value that is already a string is not encoded twice.
 */
export function eventData(data: Dict<unknown>): Dict<unknown> {
  const entries = Object.entries(data).map(([name, value]) => {
    return [name, AS_TEXT.includes(name) && typeof value === 'object' ? JSON.stringify(value) : value];
  });
  return Object.fromEntries(entries);
}

/**
 * A post without a pending id gets one from its author and creation time, such as "u1:1700".
 */
const withPendingId = (post: ReturnType<typeof sendablePost>) => ({
  ...post,
  pending_post_id: post.pending_post_id || `${post.user_id}:${post.create_at}`,
});

/**
 * A channel that is not found leaves empty strings instead of failing. The mentions stay an array,
 * since that name is not in AS_TEXT.
 */
function postedData(world: World, post: StoredPost, mentions: string[]): Dict<unknown> {
  const channel = world.channels.get(post.channel_id);
  return {
    post: withPendingId(sendablePost(world, post)),
    channel_type: channel?.type ?? '',
    channel_name: channel?.name ?? '',
    team_id: channel?.team_id ?? '',
    mentions,
  };
}

export const posted = (world: World, post: StoredPost, mentions: string[]): Outgoing => ({
  event: 'posted',
  data: postedData(world, post, mentions),
  broadcast: { channel_id: post.channel_id, team_id: world.channels.get(post.channel_id)?.team_id ?? '' },
  to: world.memberIds(post.channel_id),
});

/**
 * Carries the same data as a posted event, but without mentions and to one user instead of the
 * channel's members.
 */
export const ephemeral = (world: World, post: StoredPost, userId: string): Outgoing => ({
  event: 'ephemeral_message',
  data: postedData(world, post, []),
  broadcast: { channel_id: post.channel_id, user_id: userId },
  to: [userId],
});

export const postChanged = (world: World, event: 'post_edited' | 'post_deleted', post: StoredPost): Outgoing => ({
  event,
  data: { post: sendablePost(world, post) },
  broadcast: { channel_id: post.channel_id },
  to: world.memberIds(post.channel_id),
});

export const channelUpdated = (world: World, channel: ChannelRecord): Outgoing => ({
  event: 'channel_updated',
  data: { channel },
  broadcast: { channel_id: channel.id },
  to: world.memberIds(channel.id),
});

/**
 * The newcomer is among the receivers only if the membership is stored before this runs.
 */
export const userAdded = (world: World, channel: ChannelRecord, userId: string): Outgoing => ({
  event: 'user_added',
  data: { user_id: userId, team_id: channel.team_id },
  broadcast: { channel_id: channel.id },
  to: world.memberIds(channel.id),
});

export const memberUpdated = (member: ChannelMembership): Outgoing => ({
  event: 'channel_member_updated',
  data: { channelMember: member },
  broadcast: { user_id: member.user_id },
  to: [member.user_id],
});

/**
 * "user" is not in AS_TEXT, so the record would stay a live object in the queue; the copy keeps
 * later changes to its own fields out of the event.
 */
export const userUpdated = (user: UserRecord): Outgoing => ({
  event: 'user_updated',
  data: { user: { ...user } },
  to: 'all',
});

export const statusChanged = (userId: string, status: string): Outgoing => ({
  event: 'status_change',
  data: { user_id: userId, status },
  broadcast: { user_id: userId },
  to: 'all',
});

export const preferencesEvent = (
  event: 'preferences_changed' | 'preferences_deleted',
  userId: string,
  preferences: PreferenceRecord[],
): Outgoing => ({ event, data: { preferences }, broadcast: { user_id: userId }, to: [userId] });

/**
 * Addresses the user directly, not through a member list, so somebody who has left the team is
 * still told.
 */
const teamEvent =
  (event: 'added_to_team' | 'leave_team') =>
  (teamId: string, userId: string): Outgoing => ({
    event,
    data: { team_id: teamId, user_id: userId },
    broadcast: { user_id: userId },
    to: [userId],
  });

export const addedToTeam = teamEvent('added_to_team');
export const leftTeam = teamEvent('leave_team');

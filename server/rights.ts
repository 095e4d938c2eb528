import { General } from '@/client/constants/general';
import type { ChannelRecord, TeamRecord, UserRecord } from '@/client/records';
import { forbidden, notFound } from './errors';
import type { Call } from './http';
import { isAdmin, type StoredPost, type World } from './world';

const PUBLIC: readonly string[] = [General.OPEN_CHANNEL, General.BB_CHANNEL];
export const isPublic = (channel: ChannelRecord): boolean => PUBLIC.includes(channel.type);

/** What belongs to one person is theirs alone; an administrator may help. */
export function own(call: Call, userId = ''): UserRecord {
  const user = call.world.users.get(userId);
  if (!user) throw notFound('There is no such user.');
  if (userId !== call.me.id && !isAdmin(call.me)) throw forbidden();
  return user;
}

export function needTeam(world: World, id = ''): TeamRecord {
  const team = world.teams.get(id);
  if (!team) throw notFound('There is no such team.');
  return team;
}

export function needChannel(world: World, id = ''): ChannelRecord {
  const channel = world.channels.get(id);
  if (!channel) throw notFound('There is no such channel.');
  return channel;
}

/** Whoever is in the team may look into its public channels; a password keeps them out until they join. */
export function canRead(world: World, channel: ChannelRecord, user: UserRecord): boolean {
  if (world.isMember(channel.id, user.id)) return true;
  return isPublic(channel) && !channel.password_protected && world.teamMembersOf(channel.team_id).has(user.id);
}

export function readableChannel({ world, me }: Call, id?: string): ChannelRecord {
  const channel = needChannel(world, id);
  if (!canRead(world, channel, me)) throw forbidden('You are not in this channel.');
  return channel;
}

export function joinedChannel({ world, me }: Call, id?: string): ChannelRecord {
  const channel = needChannel(world, id);
  if (!world.isMember(channel.id, me.id) && !isAdmin(me)) throw forbidden('You are not in this channel.');
  return channel;
}

export function readablePost(call: Call, id = ''): StoredPost {
  const post = call.world.posts.get(id);
  if (!post || post.delete_at > 0) throw notFound('This message does not exist any more.');
  readableChannel(call, post.channel_id);
  return post;
}

/** Whoever runs a channel may change the messages of others there too: the app offers it by their role. */
export function ownPost(call: Call, id?: string): StoredPost {
  const post = readablePost(call, id);
  const runsChannel = call.world.membership(post.channel_id, call.me.id)?.scheme_admin;
  if (post.user_id !== call.me.id && !runsChannel && !isAdmin(call.me)) throw forbidden('This message is not yours.');
  return post;
}

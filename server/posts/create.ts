import { General } from '@/client/constants/general';
import { POST_TYPES, Posts } from '@/client/constants/posts';
import type { ActivityNotification, ChannelRecord, Dict, UserRecord } from '@/client/records';
import { ephemeral, type Outgoing, postChanged, posted } from '../events';
import { newId } from '../ids';
import { describeLinks } from '../services/links';
import type { StoredPost, World } from '../world';
import { wordPattern } from './search';

type Emit = (event: Outgoing) => void;
type NewPost = Partial<StoredPost> & Pick<StoredPost, 'channel_id' | 'user_id' | 'message'>;

export function makePost(world: World, fields: NewPost): StoredPost {
  const create_at = fields.create_at ?? world.nextPostTime();
  return {
    id: newId(),
    pending_post_id: '',
    root_id: '',
    parent_id: fields.root_id ?? '',
    type: '',
    title: '',
    props: {},
    create_at,
    update_at: create_at,
    edit_at: 0,
    delete_at: 0,
    is_pinned: false,
    reply_count: 0,
    has_reactions: false,
    reports: [],
    withholds: '',
    ...describeLinks(world, fields.message),
    ...fields,
  };
}

const IGNORED: readonly string[] = Posts.IGNORE_POST_TYPES;
/** Notices of comings and goings make no channel unread: neither here nor in the app. */
export const counts = (post: StoredPost): boolean => !IGNORED.includes(post.type);

/** Stores a post and everything that follows from it, and tells who must know. */
export function addPost(world: World, post: StoredPost, emit: Emit): void {
  const channel = world.channels.get(post.channel_id);
  if (!channel) return;
  world.storePost(post);
  for (const id of post.file_ids ?? []) {
    const file = world.files.get(id);
    if (file) file.post_id = post.id;
  }
  const root = world.posts.get(post.root_id);
  if (root) {
    root.reply_count += 1;
    world.touch(root);
  }
  const named = namedUsers(world, post.message);
  const mentions = mentionedMembers(world, channel, post, world.memberIds(channel.id), named);
  if (counts(post)) countPost(world, channel, post, mentions);
  emit(posted(world, post, mentions));
  if (channel.type === General.BB_CHANNEL && root) notifyOfComment(world, channel, root, post, named, emit);
  if (post.type === '') offerToAdd(world, channel, post, named, emit);
}

/** Follows up a change of the post's text or props. */
export function editPost(world: World, post: StoredPost, emit: Emit): void {
  Object.assign(post, describeLinks(world, post.message));
  world.touch(post);
  post.edit_at = post.update_at;
  emit(postChanged(world, 'post_edited', post));
}

function countPost(world: World, channel: ChannelRecord, post: StoredPost, mentions: string[]): void {
  channel.total_msg_count += 1;
  channel.last_post_at = Math.max(channel.last_post_at, post.create_at);
  const author = world.membership(channel.id, post.user_id);
  if (author) author.msg_count += 1;
  for (const id of mentions) {
    const member = world.membership(channel.id, id);
    if (member) member.mention_count += 1;
  }
}

/** The users whose names stand in the text, once each. */
function namedUsers(world: World, message: string): UserRecord[] {
  const users = new Set<UserRecord>();
  for (const match of message.matchAll(/(?<![\w@])@([a-z0-9._-]+)/gi)) {
    // A name at the end of a sentence is followed by a full stop, which could also belong to it.
    const name = match[1] ?? '';
    const user = world.userNamed(name) ?? world.userNamed(name.replace(/[._-]+$/, ''));
    if (user) users.add(user);
  }
  return [...users];
}

/** Whether the text has a word that the user has chosen to be as good as a mention. */
function isCalled({ first_name, notify_props }: UserRecord, message: string): boolean {
  const text = message.toLowerCase();
  const has = (word: string, flags: string) =>
    word !== '' && text.includes(word.toLowerCase()) && wordPattern(word, true, flags).test(message);
  const keywords = notify_props.mention_keys?.split(',') ?? [];
  return keywords.some((word) => has(word, 'iu')) || (notify_props.first_name === 'true' && has(first_name, 'u'));
}

/** An address, or the longer name of somebody else, calls nobody whose name is a part of it. */
const withoutAddresses = (message: string): string =>
  message
    .split(/\s+/)
    .filter((word) => !/@\w+[.-]\w|:\/\//.test(word))
    .join(' ');

const EVERYBODY = new RegExp(`(?<![\\w@])@(${General.SPECIAL_MENTIONS.join('|')})\\b`, 'i');

export function mentionedMembers(
  world: World,
  channel: ChannelRecord,
  post: StoredPost,
  memberIds: string[],
  named = namedUsers(world, post.message),
): string[] {
  if (post.type.startsWith(Posts.SYSTEM_MESSAGE_PREFIX) && post.type !== Posts.SYSTEM_AUTO_RESPONDER) return [];
  const everybody = channel.type === General.DM_CHANNEL || EVERYBODY.test(post.message);
  const text = withoutAddresses(post.message);
  return memberIds.filter((id) => {
    const user = world.users.get(id);
    return user && id !== post.user_id && (everybody || named.includes(user) || isCalled(user, text));
  });
}

/** Asks the author whether the people named should come into the channel. */
function offerToAdd(world: World, channel: ChannelRecord, post: StoredPost, named: UserRecord[], emit: Emit): void {
  if (channel.type !== General.OPEN_CHANNEL && channel.type !== General.PRIVATE_CHANNEL) return;
  const outside = named.filter((user) => !world.isMember(channel.id, user.id) && user.delete_at === 0);
  if (outside.length === 0) return;
  const id = newId();
  const prompt = makePost(world, {
    id,
    channel_id: channel.id,
    user_id: post.user_id,
    root_id: post.root_id,
    type: POST_TYPES.EPHEMERAL,
    message: '',
    props: {
      add_channel_member: {
        post_id: id,
        not_in_channel_user_ids: outside.map((user) => user.id),
        not_in_channel_usernames: outside.map((user) => user.username),
        not_in_groups_usernames: [],
      },
    },
  });
  emit(ephemeral(world, prompt, post.user_id));
}

function notifyOfComment(
  world: World,
  channel: ChannelRecord,
  root: StoredPost,
  post: StoredPost,
  named: UserRecord[],
  emit: Emit,
): void {
  const { POST_COMMENT, POST_COMMENT_REPLY } = General.NOTIFICATION_TYPE;
  const title = `${world.users.get(post.user_id)?.username} commented on "${root.title}"`;
  notify(world, channel, root, post, { user_id: root.user_id, type: POST_COMMENT, title }, emit);
  const commenters = new Set(world.repliesTo(root.id).map((reply) => reply.user_id));
  for (const user of named) {
    if (user.id === root.user_id || !commenters.has(user.id)) continue;
    const answered = `${world.users.get(post.user_id)?.username} answered your comment`;
    notify(world, channel, root, post, { user_id: user.id, type: POST_COMMENT_REPLY, title: answered }, emit);
  }
}

/** Puts a notice into a user's activity list. Nobody is told of what they did themselves. */
export function notify(
  world: World,
  channel: ChannelRecord,
  root: StoredPost,
  about: StoredPost,
  notice: Pick<ActivityNotification, 'user_id' | 'type' | 'title'> & { by?: string },
  emit: Emit,
): void {
  const { by = about.user_id, ...fields } = notice;
  if (fields.user_id === by) return;
  const now = world.now();
  const notification: ActivityNotification = {
    id: newId(),
    post_id: about.id,
    root_post_id: root.id,
    channel_id: channel.id,
    team_id: channel.team_id,
    message: about.message,
    props: {},
    is_read: false,
    create_at: now,
    update_at: now,
    ...fields,
  };
  world.notifications.unshift(notification);
  const data: Dict<unknown> = { notification };
  emit({ event: 'notification_added', data, broadcast: { user_id: fields.user_id }, to: [fields.user_id] });
}

/** A notice that the server itself writes into a channel. */
export function addSystemPost(
  world: World,
  fields: { channel_id: string; user_id: string; type: string; message: string; props: Dict<unknown> },
  emit: Emit,
): void {
  addPost(world, makePost(world, fields), emit);
}

/** An answer that only one user sees and that is stored nowhere. */
export function whisper(world: World, channelId: string, userId: string, message: string, emit: Emit): void {
  const post = makePost(world, { channel_id: channelId, user_id: userId, type: POST_TYPES.EPHEMERAL, message });
  emit(ephemeral(world, post, userId));
}

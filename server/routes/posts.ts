import { General } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import type { Dict, ReactionRecord } from '@/client/records';
import { badRequest, forbidden, notFound } from '../errors';
import { postChanged } from '../events';
import { type Call, ok, type Routes } from '../http';
import { fileInfos, orderedPosts, sendablePost } from '../posts/answer';
import { addPost, counts, editPost, makePost, mentionedMembers, notify } from '../posts/create';
import { channelPage, homeFeed, isHomeFeed, pageAround, pageSince } from '../posts/pages';
import { searchPosts } from '../posts/search';
import { needChannel, ownPost, readableChannel, readablePost } from '../rights';
import { runAction } from '../services/integrations';
import { openGraph, redirectOf } from '../services/links';
import { getOrAdd, isAdmin, type StoredPost, type World } from '../world';

const REPORT_REASONS: readonly string[] = Posts.REPORT_REASONS;
const VOTES = ['vote_up', 'vote_down'];

function page(call: Call, channelId = '') {
  const { world, me, query, paging } = call;
  if (isHomeFeed(channelId)) return homeFeed(world, me.id, channelId, paging);
  const channel = readableChannel(call, channelId);
  const since = call.number('since', 0);
  if (since > 0) return pageSince(world, channel, since);
  for (const side of ['before', 'after'] as const) {
    const postId = query.get(side);
    if (postId) return pageAround(world, channel, side, postId, paging);
  }
  return channelPage(world, channel, paging);
}

function create(call: Call) {
  const { world, me, body } = call;
  const pending = body.text('pending_post_id');
  const pendingKey = `${me.id} ${pending}`;
  const known = world.posts.get((pending && world.pendingPosts.get(pendingKey)) || '');
  // Sent again after its answer was lost: the first one stands.
  if (known) return sendablePost(world, known);
  const channel = needChannel(world, body.text('channel_id'));
  if (!world.isMember(channel.id, me.id)) throw forbidden('You are not in this channel.');
  if (channel.delete_at > 0) throw forbidden('This channel is archived.');
  if (channel.name === General.DEFAULT_CHANNEL && isReadOnly(world) && !isAdmin(me)) {
    throw badRequest('Only administrators write here.', 'api.post.create_post.default_channel_read_only');
  }
  const root_id = body.text('root_id') || body.text('parent_id');
  const root = world.posts.get(root_id);
  if (root_id && (!root || root.delete_at > 0 || root.root_id || root.channel_id !== channel.id)) {
    throw badRequest('The message that you answer does not exist any more.', 'api.post.create_post.root_id.app_error');
  }
  const type = body.text('type');
  const file_ids = ownFiles(call, body.textsOf('file_ids'));
  const [message, title] = [fitting(world, body.text('message')), body.text('title')];
  if (type.startsWith(Posts.SYSTEM_MESSAGE_PREFIX)) throw badRequest('Only the server writes such messages.');
  if (!type && !title.trim() && !message.trim() && file_ids.length === 0) throw badRequest('The message is empty.');
  const post = makePost(world, {
    pending_post_id: pending,
    channel_id: channel.id,
    user_id: me.id,
    root_id,
    type,
    title,
    message,
    file_ids,
    props: body.record('props'),
  });
  if (pending) world.pendingPosts.set(pendingKey, post.id);
  addPost(world, post, call.emit);
  return sendablePost(world, post);
}

const isReadOnly = (world: World) => world.config.ExperimentalDefaultChannelIsReadOnly === 'true';

function fitting(world: World, message: string): string {
  if ([...message].length > Number(world.config.MaxPostSize))
    throw badRequest('This text is too long.', 'local.too_long');
  return message;
}

/** Files go out only with a message of the person who has uploaded them. */
function ownFiles({ world, me }: Call, ids: string[], post?: StoredPost): string[] {
  for (const id of ids) {
    const file = world.files.get(id);
    const free = file && (file.post_id === '' ? file.user_id === me.id : file.post_id === post?.id);
    if (!free) throw badRequest('One of the files does not exist.');
  }
  return ids;
}

function patch(call: Call, id?: string) {
  const { world, body } = call;
  const post = ownPost(call, id);
  const file_ids = body.has('file_ids') ? ownFiles(call, body.textsOf('file_ids'), post) : post.file_ids;
  if (body.has('message')) post.message = fitting(world, body.text('message'));
  if (body.has('title')) post.title = body.text('title');
  if (body.has('props')) post.props = { ...post.props, ...body.record('props') };
  post.file_ids = file_ids;
  for (const fileId of file_ids ?? []) {
    const file = world.files.get(fileId);
    if (file) file.post_id = post.id;
  }
  editPost(world, post, call.emit);
  return sendablePost(world, post);
}

function remove(call: Call, id?: string) {
  const { world } = call;
  const post = ownPost(call, id);
  const root = world.posts.get(post.root_id);
  for (const gone of [post, ...world.repliesTo(post.id).filter((reply) => reply.delete_at === 0)]) {
    world.touch(gone);
    gone.delete_at = gone.update_at;
  }
  if (root) {
    root.reply_count = Math.max(root.reply_count - 1, 0);
    world.touch(root);
  }
  call.emit(postChanged(world, 'post_deleted', post));
  return ok;
}

/** That message and all later ones count as not seen. */
function setUnread(call: Call, _user?: string, id?: string) {
  const { world, me } = call;
  const post = readablePost(call, id);
  const channel = needChannel(world, post.channel_id);
  const member = world.membership(channel.id, me.id);
  if (!member) throw forbidden('You are not in this channel.');
  const later = world.postsIn(channel.id).filter((other) => other.create_at >= post.create_at && counts(other));
  const naming = later.filter((other) => mentionedMembers(world, channel, other, [me.id]).length > 0);
  const unread = {
    msg_count: Math.max(channel.total_msg_count - later.length, 0),
    mention_count: naming.length,
    last_viewed_at: post.create_at - 1,
  };
  Object.assign(member, unread);
  const broadcast = { team_id: channel.team_id, channel_id: channel.id, user_id: me.id };
  call.emit({ event: 'post_unread', data: unread, broadcast, to: [me.id] });
  return { team_id: channel.team_id, channel_id: channel.id, ...unread };
}

// --- Reactions and votes ---

const reactionEvent = (world: World, event: string, reaction: ReactionRecord, post: StoredPost) => ({
  event,
  data: { reaction },
  broadcast: { channel_id: post.channel_id },
  to: world.memberIds(post.channel_id),
});

function react(call: Call): ReactionRecord {
  const { world, me, body, emit } = call;
  const post = readablePost(call, body.text('post_id'));
  const emoji_name = body.text('emoji_name');
  if (emoji_name === '') throw badRequest('An emoji is needed.');
  const reactions = getOrAdd(world.reactions, post.id, () => []);
  const known = reactions.find((reaction) => reaction.user_id === me.id && reaction.emoji_name === emoji_name);
  if (known) return known;
  const reaction = { user_id: me.id, post_id: post.id, emoji_name, create_at: world.now() };
  reactions.push(reaction);
  post.has_reactions = true;
  world.touch(post);
  emit(reactionEvent(world, 'reaction_added', reaction, post));
  if (VOTES.includes(emoji_name)) notifyOfVote(call, post);
  return reaction;
}

function notifyOfVote({ world, me, emit }: Call, post: StoredPost): void {
  const { VOTE_POST, VOTE_POST_COMMENT } = General.NOTIFICATION_TYPE;
  const channel = needChannel(world, post.channel_id);
  const root = world.posts.get(post.root_id) ?? post;
  const [type, title] =
    root === post
      ? [VOTE_POST, `Somebody voted on "${post.title}"`]
      : [VOTE_POST_COMMENT, 'Somebody voted on your comment'];
  notify(world, channel, root, post, { user_id: post.user_id, type, title, by: me.id }, emit);
}

function takeBack(call: Call, userId?: string, postId?: string, name?: string) {
  const { world, me, emit } = call;
  if (userId !== me.id) throw forbidden();
  const post = readablePost(call, postId);
  const reactions = world.reactions.get(post.id) ?? [];
  const reaction = reactions.find((one) => one.user_id === me.id && one.emoji_name === name);
  if (!reaction) return ok;
  reactions.splice(reactions.indexOf(reaction), 1);
  post.has_reactions = reactions.length > 0;
  world.touch(post);
  emit(reactionEvent(world, 'reaction_removed', reaction, post));
  return ok;
}

function flagged(call: Call, userId = '') {
  const { world, me, query } = call;
  if (userId !== me.id) throw forbidden();
  const [channelId, teamId] = [query.get('channel_id') ?? '', query.get('team_id') ?? ''];
  const posts = [...world.preferencesOf(userId).values()]
    .filter(({ category, value }) => category === 'flagged_post' && value === 'true')
    .flatMap(({ name }) => world.posts.get(name) ?? [])
    .filter((post) => post.delete_at === 0 && world.isMember(post.channel_id, userId))
    .filter((post) => channelId === '' || post.channel_id === channelId)
    .filter((post) => ['', teamId].includes(world.channels.get(post.channel_id)?.team_id ?? '') || teamId === '')
    .sort((a, b) => b.create_at - a.create_at);
  return orderedPosts(world, call.cut(posts));
}

export const postRoutes: Routes = {
  'GET /channels/{channel}/posts': page,
  'GET /posts/{post}': (call, id) => sendablePost(call.world, readablePost(call, id)),
  'GET /posts/{post}/thread': (call, id) => {
    const post = readablePost(call, id);
    const root = call.world.posts.get(post.root_id) ?? post;
    const replies = call.world.repliesTo(root.id).filter((reply) => reply.delete_at === 0);
    return orderedPosts(call.world, [root, ...replies].reverse());
  },
  'GET /posts/{post}/reactions': (call, id) => call.world.reactions.get(readablePost(call, id).id) ?? [],
  'GET /posts/{post}/files/info': (call, id) => fileInfos(call.world, readablePost(call, id).file_ids ?? []),
  'POST /posts': create,
  'PUT /posts/{post}/patch': patch,
  'DELETE /posts/{post}': remove,
  'POST /posts/{post}/report': (call, id) => {
    const post = readablePost(call, id);
    const type = call.body.text('type');
    if (!REPORT_REASONS.includes(type)) throw badRequest('Please give a reason for the report.');
    post.reports.push({ user_id: call.me.id, type });
    return ok;
  },
  'POST /users/{user}/posts/{post}/set_unread': setUnread,
  'POST /reactions': react,
  'DELETE /users/{user}/posts/{post}/reactions/:name': takeBack,
  'GET /channels/{channel}/pinned': (call, id) => {
    const posts = call.world.postsIn(readableChannel(call, id).id);
    return orderedPosts(call.world, posts.filter((post) => post.is_pinned && post.delete_at === 0).reverse());
  },
  'GET /users/{user}/posts/flagged': flagged,
  'POST /teams/{team}/posts/search': searchPosts,
  'POST /posts/{post}/actions/:action': (call, id, action = '') => {
    const post = readablePost(call, id);
    const result: Dict<unknown> | undefined = runAction(call, post, action);
    if (!result) throw notFound('This button does nothing any more.');
    return result;
  },
  'POST /opengraph': ({ world, body }) => openGraph(world, body.text('url')),
  'GET /redirect_location': ({ world, query }) => ({ location: redirectOf(world, query.get('url') ?? '') }),
};

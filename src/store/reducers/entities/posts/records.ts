import { ChannelTypes } from '@/client/action-types/channels';
import { PostTypes } from '@/client/action-types/posts';
import { UserTypes } from '@/client/action-types/users';
import { POST_TYPES, Posts } from '@/client/constants/posts';
import type { Dict, OrderedPosts, PostMetadata, PostRecord } from '@/client/records';
import { each, keyReducer, type With } from '@/store/reducers/create';
import { isPostPendingOrFailed } from '@/store/reducers/entities/posts/compare';
import { MapEdit } from '@/store/reducers/maps';

export type PostMap = Dict<PostRecord>;
/** The posts before and after the action, for the slices that follow them. */
export type PostsContext = [before: PostMap, posts: PostMap];
export type PostAction = With<{ data: PostRecord }>;
export type PageAction = With<{ data: Pick<OrderedPosts, 'posts'> }>;
export type ChannelGoneAction = With<{ data: { id: string; viewArchivedChannels?: boolean } }>;

export const channelGoneTypes = [
  ChannelTypes.RECEIVED_CHANNEL_DELETED,
  ChannelTypes.DELETE_CHANNEL_SUCCESS,
  ChannelTypes.LEAVE_CHANNEL,
];

/** The server's own copy of a post that was sent from this device. */
export function isServerCopy(post: PostRecord): boolean {
  return Boolean(post.pending_post_id) && post.pending_post_id !== post.id;
}

/** A notice that only this device shows. */
export function isEphemeral(post: PostRecord): boolean {
  return post.type?.startsWith(POST_TYPES.EPHEMERAL);
}

/** Unsent posts and notices that only this device shows have times of this device. */
export const hasServerTime = (post: PostRecord): boolean => !isPostPendingOrFailed(post) && !isEphemeral(post);

/** The post without what other slices keep: emoji, stickers, files, reactions and the data of link previews. */
export function removeUnneededMetadata(post: PostRecord): PostRecord {
  if (!post.metadata) return post;
  const { emojis, stickers, files, reactions, ...metadata }: PostMetadata = post.metadata;
  let changed = Boolean(emojis || stickers || files || reactions);
  if (metadata.embeds?.some((embed) => embed.type === 'opengraph' && 'data' in embed)) {
    metadata.embeds = metadata.embeds.map((embed) => {
      const { data: _preview, ...rest } = embed;
      return embed.type === 'opengraph' ? rest : embed;
    });
    changed = true;
  }
  return changed ? { ...post, metadata } : post;
}

function asDeleted(post: PostRecord): PostRecord {
  return { ...post, state: Posts.POST_DELETED, file_ids: [], has_reactions: false };
}

function isDeleted(post: PostRecord | undefined): boolean {
  return post?.state === Posts.POST_DELETED;
}

/** Stores a received copy unless the stored one is as new, and lets it replace its pending copy. */
export function applyReceivedPost(posts: MapEdit<PostRecord>, post: PostRecord): void {
  const stored = posts.get(post.id);
  if (!post.id || (stored && stored.update_at >= post.update_at)) return;
  if (!(post.delete_at > 0)) {
    posts.set(post.id, removeUnneededMetadata(post));
  } else if (stored) {
    posts.set(post.id, asDeleted(removeUnneededMetadata(post)));
  }
  if (isServerCopy(post)) posts.remove(post.pending_post_id);
}

/** Changes the root's number of replies, unless its copy is from after the change and knows of it. */
function countReply(posts: MapEdit<PostRecord>, reply: PostRecord, change: 1 | -1, changedAt: number): void {
  const root = reply.root_id ? posts.get(reply.root_id) : undefined;
  if (root && !(changedAt > 0 && root.update_at >= changedAt)) {
    posts.set(root.id, { ...root, reply_count: Math.max(0, (root.reply_count || 0) + change) });
  }
}

/**
 * One post from an answer or an event. A reply counts when it is first stored: its answer and its event both
 * come here, in either order.
 */
function receive(state: PostMap, { type, data: post }: PostAction): PostMap {
  // Posts that come quickly come together, and the store may hold thousands.
  const posts = new MapEdit(state, true);
  const stored = posts.get(post.id);
  if (post.failed && isPostPendingOrFailed(post) && !stored && type === PostTypes.RECEIVED_POST) {
    // The request failed, but the server's copy has come by another way: the post was sent.
    return state;
  }
  const isAnswer = isServerCopy(post) && posts.get(post.pending_post_id) !== undefined;
  const isEvent = type === PostTypes.RECEIVED_NEW_POST && post.pending_post_id !== post.id && !isEphemeral(post);
  if (!stored && !(post.delete_at > 0) && (isAnswer || isEvent)) {
    countReply(posts, post, 1, post.create_at);
  } else if (isDeleted(stored) && !(post.delete_at > 0) && post.update_at > (stored?.update_at ?? 0)) {
    // The server refused the deletion.
    countReply(posts, post, 1, 0);
  }
  applyReceivedPost(posts, post);
  return posts.result();
}

/** The roots that a page tells to be deleted, and that were not so before. Their replies go with them. */
export function getDeletedRoots({ data }: PageAction, before: PostMap): PostRecord[] {
  return Object.values(data.posts).filter(
    (post) => post.delete_at > 0 && !post.root_id && before[post.id] && !isDeleted(before[post.id]),
  );
}

/** The replies that go with their root. One that could not be sent stays: nobody else has its words. */
export const goesWithRoot = (post: PostRecord | undefined, rootId: string): boolean =>
  post?.root_id === rootId && !post.failed;

function removeReplies(posts: MapEdit<PostRecord>, state: PostMap, rootId: string): void {
  for (const id in state) {
    if (goesWithRoot(state[id], rootId)) posts.remove(id);
  }
}

export const handlePosts = keyReducer<PostMap>(
  {},
  {
    ...each<PostMap>([PostTypes.RECEIVED_POST, PostTypes.RECEIVED_NEW_POST], receive),
    [PostTypes.RECEIVED_POSTS]: (state, action) => {
      const posts = new MapEdit(state);
      for (const post of Object.values(action.data.posts)) {
        applyReceivedPost(posts, post);
      }
      for (const root of getDeletedRoots(action, state)) {
        removeReplies(posts, state, root.id);
      }
      return posts.result();
    },
    [PostTypes.POST_DELETED]: (state, { data }) => {
      const stored = state[data.id];
      // The deletion made here comes back as an event.
      if (!stored || isDeleted(stored)) return state;
      const posts = new MapEdit(state);
      // A copy from before the deletion may still come.
      posts.set(data.id, asDeleted({ ...stored, update_at: Math.max(stored.update_at, data.delete_at || 0) }));
      countReply(posts, stored, -1, data.delete_at);
      removeReplies(posts, state, data.id);
      return posts.result();
    },
    [PostTypes.POST_REMOVED]: (state, { data }) => {
      if (!state[data.id]) return state;
      const posts = new MapEdit(state);
      posts.remove(data.id);
      removeReplies(posts, state, data.id);
      return posts.result();
    },
    ...each<PostMap>(channelGoneTypes, (state, { data }: ChannelGoneAction) => {
      const posts = new MapEdit(state);
      for (const id in state) {
        if (!data.viewArchivedChannels && state[id]?.channel_id === data.id) posts.remove(id);
      }
      return posts.result();
    }),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

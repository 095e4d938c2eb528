/*
 * Turns ids of loaded posts into posts that carry what a caller needs to draw them: their place in
 * the thread, whether they continue the post before, and whether they are highlighted. The
 * selectors pick the ids, and decorate joins them with one shared context of posts, threads, user
 * and settings. Ids run newest first throughout, so the previous post is the one at the next
 * index. The searches at the end go through the decorated list of the current channel and take the
 * first match as the newest.
 */
import { createSelector } from 'reselect';
import { Posts } from '@/client/constants/posts';
import { Preferences } from '@/client/constants/preferences';
import type { Dict, PostRecord, UserRecord } from '@/client/records';
import { getCurrentChannelId, getCurrentUser } from '@/entities/base';
import {
  isFromWebhook,
  isPostCommentMention,
  isPostEphemeral,
  isPostOwner,
  isPostPendingOrFailed,
  isSystemMessage,
  shouldFilterJoinLeavePost,
} from '@/entities/posts/helpers';
import {
  getAllPosts,
  getPostIdsInChannel,
  getPostsInThread,
  makeGetPostIdsAroundPost,
} from '@/entities/posts/selectors';
import { get, getShowJoinLeave } from '@/entities/preferences/selectors';
import type { StoreState } from '@/store/state';

// Posts as callers outside the app's own screens may want to draw them.

/** A post with what its neighbours and its thread mean for the way it is drawn. */
export type DecoratedPost = PostRecord & {
  /**
   * True only if the post before it is loaded and belongs to another thread or is the root itself.
   */
  isFirstReply: boolean;
  /**
   * True for a reply when the next newer post is not in the same thread, or when there is none.
   */
  isLastReply: boolean;
  previousPostIsComment: boolean;
  /**
   * The root, given only where a run of replies starts away from it; undefined if the root stands
   * directly before or is not loaded.
   */
  commentedOnPost: PostRecord | undefined;
  consecutivePostByUser: boolean;
  /**
   * Counts the loaded replies of the whole thread without ephemeral ones, also when the post is
   * itself a reply.
   */
  replyCount: number;
  isCommentMention: boolean;
  highlight: boolean;
};

type Context = {
  posts: Dict<PostRecord>;
  postsInThread: Dict<string[]>;
  currentUser: UserRecord | undefined;
  showJoinLeave: boolean;
};

/**
 * Without a saved preference this counts as "true", so join and leave messages are shown.
 */
const getJoinLeave = (state: StoreState): string =>
  get(state, Preferences.CATEGORY_ADVANCED_SETTINGS, Preferences.ADVANCED_FILTER_JOIN_LEAVE, 'true');

/**
 * Gathers the inputs in one memoized object, so that lists are decorated anew only when one of the
 * four has changed.
 */
const getContext = createSelector(
  [getAllPosts, getPostsInThread, getCurrentUser, getShowJoinLeave],
  (posts, postsInThread, currentUser, showJoinLeave): Context => ({ posts, postsInThread, currentUser, showJoinLeave }),
);

/**
 * A gap of exactly the timeout still counts as consecutive. Webhook and system posts on either
 * side break the run, even under the same user id.
 */
function isConsecutive(post: PostRecord, previous: PostRecord | undefined): boolean {
  return (
    previous !== undefined &&
    previous.user_id === post.user_id &&
    post.create_at - previous.create_at <= Posts.POST_COLLAPSE_TIMEOUT &&
    [post, previous].every((each) => !isFromWebhook(each) && !isSystemMessage(each))
  );
}

function describeThread(post: PostRecord, { posts, postsInThread, currentUser }: Context) {
  if (!currentUser) return { replyCount: 0, isCommentMention: false };
  // A post without a root is its own root, so the root and its replies get the same count.
  const rootId = post.root_id || post.id;
  // Replies whose posts are not loaded drop out here, and so are not counted.
  const replies = (postsInThread[rootId] ?? []).flatMap((id) => posts[id] ?? []);
  const threadRepliedToByCurrentUser = replies.some((reply) => isPostOwner(currentUser.id, reply));
  return {
    replyCount: replies.filter((reply) => !isPostEphemeral(reply)).length,
    isCommentMention: isPostCommentMention({
      post,
      currentUser,
      threadRepliedToByCurrentUser,
      rootPost: posts[rootId],
    }),
  };
}

/** The posts of the ids, which come newest first, without the hidden join and leave messages. */
function decorate(ids: readonly string[], context: Context, focusedPostId: string): DecoratedPost[] {
  const { posts, currentUser, showJoinLeave } = context;
  return ids.flatMap((id, index) => {
    const post = posts[id];
    if (!post || shouldFilterJoinLeavePost(post, showJoinLeave, currentUser?.username ?? '')) return [];
    // Neighbours come from the full `ids`, so a hidden join message still counts as one.
    const previous = posts[ids[index + 1] ?? ''];
    // Take the ids r2, r1, x, R, where r1 and r2 reply to R. For r1 the previous post is x, so it
    // is the first reply and gets R as commentedOnPost. For r2 it is r1 with the same root, so it
    // is not first, but with nothing newer it is the last.
    const isFirstReply = Boolean(post.root_id && previous && previous.root_id !== post.root_id);
    return {
      ...post,
      isFirstReply,
      isLastReply: Boolean(post.root_id) && posts[ids[index - 1] ?? '']?.root_id !== post.root_id,
      previousPostIsComment: Boolean(previous?.root_id),
      commentedOnPost: isFirstReply && previous?.id !== post.root_id ? posts[post.root_id] : undefined,
      consecutivePostByUser: isConsecutive(post, previous),
      ...describeThread(post, context),
      highlight: id === focusedPostId,
    };
  });
}

/**
 * reselect hands all arguments to each input selector; this wrapper keeps `numPosts` away from
 * getPostIdsInChannel.
 */
const getNewestIds = (state: StoreState, channelId: string) => getPostIdsInChannel(state, channelId);

/** The newest posts of a channel: a page of them, `numPosts`, or with -1 all that are loaded. */
export const makeGetPostsInChannel = () =>
  createSelector(
    [getNewestIds, getContext, (_: StoreState, __: string, numPosts?: number) => numPosts || Posts.POST_CHUNK_SIZE],
    (ids, context, count): DecoratedPost[] | null =>
      ids && decorate(count === -1 ? ids : ids.slice(0, count), context, ''),
  );

/**
 * One constant object, so that options compared by reference stay equal from call to call.
 */
const AROUND = { postsBeforeCount: -1, postsAfterCount: Posts.POST_CHUNK_SIZE / 2 };

/**
 * Each call makes selectors with a memory of their own, so callers that look at different posts
 * need not share one. The result is null until both the ids and the current user are there.
 */
export const makeGetPostsAroundPost = () => {
  const getIds = makeGetPostIdsAroundPost();
  return createSelector(
    [
      (state: StoreState, postId: string, channelId: string) => getIds(state, postId, channelId, AROUND),
      getContext,
      (_: StoreState, postId: string) => postId,
    ],
    (ids, context, postId): DecoratedPost[] | null =>
      ids && context.currentUser ? decorate(ids, context, postId) : null,
  );
};

/**
 * A single instance shared by all readers of the current channel, so the searches below reuse one
 * decorated list.
 */
const getPostsOfChannel = makeGetPostsInChannel();
export const getPostsInCurrentChannel = (state: StoreState): DecoratedPost[] | null =>
  getPostsOfChannel(state, getCurrentChannelId(state), -1);

/** Here only the value "true" shows join and leave messages. */
export const getMostRecentPostIdInChannel = (state: StoreState, channelId: string): string | undefined => {
  const ids = getPostIdsInChannel(state, channelId);
  // The empty string means that the channel's ids are not loaded, while undefined means that no
  // post fits.
  if (!ids) return '';
  if (getJoinLeave(state) === 'true') return ids[0];
  // With the setting off, all system messages are passed over, not just joins and leaves, and so
  // are ids without a stored post.
  return ids.find((id) => {
    const post = getAllPosts(state)[id];
    return post && !isSystemMessage(post);
  });
};

const isOrdinary = (post: PostRecord): boolean => !isPostEphemeral(post) && !isSystemMessage(post);

export const getLatestReplyablePostId = (state: StoreState): string =>
  getPostsInCurrentChannel(state)?.find(isOrdinary)?.id ?? '';

/** The post that the user would edit next: the newest own one, in a thread when its root is given. */
export const getCurrentUsersLatestPost = (state: StoreState, rootId = ''): DecoratedPost | null =>
  getPostsInCurrentChannel(state)?.find(
    (post) =>
      post.user_id === getCurrentUser(state)?.id &&
      isOrdinary(post) &&
      !isFromWebhook(post) &&
      !isPostPendingOrFailed(post) &&
      (!rootId || post.root_id === rootId || post.id === rootId),
  ) ?? null;

import { PostTypes } from '@/client/action-types/posts';
import type { OrderedPosts, PostRecord } from '@/client/records';

export { EMPTY_POST } from '@/store/reducers/entities/posts/complete';

// How posts get into the store, whoever has received them.

/** A page as the server sends it, or only its posts. */
type Posts = Pick<OrderedPosts, 'posts'>;

export const receivedPost = (post: PostRecord) => ({ type: PostTypes.RECEIVED_POST, data: post });
export const receivedNewPost = (post: PostRecord) => ({ type: PostTypes.RECEIVED_NEW_POST, data: post });
export const receivedPosts = (postList: Posts) => ({ type: PostTypes.RECEIVED_POSTS, data: postList });

export const receivedPostsAfter = (postList: OrderedPosts, channelId: string, afterPostId: string, recent = false) => ({
  type: PostTypes.RECEIVED_POSTS_AFTER,
  channelId,
  data: postList,
  afterPostId,
  recent,
});

export const receivedPostsBefore = (
  postList: OrderedPosts,
  channelId: string,
  beforePostId: string,
  oldest = false,
) => ({ type: PostTypes.RECEIVED_POSTS_BEFORE, channelId, data: postList, beforePostId, oldest });

export const receivedPostsPerPage = (postList: OrderedPosts, channelId: string) => ({
  type: PostTypes.RECEIVED_POSTS_PER_PAGE,
  channelId,
  data: postList,
});

export const receivedPostsSince = (postList: OrderedPosts, channelId: string) => ({
  type: PostTypes.RECEIVED_POSTS_SINCE,
  channelId,
  data: postList,
});

export const receivedPostsInChannel = (postList: OrderedPosts, channelId: string, recent = false, oldest = false) => ({
  type: PostTypes.RECEIVED_POSTS_IN_CHANNEL,
  channelId,
  data: postList,
  recent,
  oldest,
});

export const receivedPostsInThread = (postList: Posts, rootId: string) => ({
  type: PostTypes.RECEIVED_POSTS_IN_THREAD,
  data: postList,
  rootId,
});

/** Leaves a stub in the post's place. */
export const postDeleted = (post: PostRecord) => ({ type: PostTypes.POST_DELETED, data: post });
/** Leaves nothing. */
export const postRemoved = (post: PostRecord) => ({ type: PostTypes.POST_REMOVED, data: post });

/** Puts a board's new post in front of the newest home feed. Only for root posts of boards. */
export const receivedPostOnBulletinDefault = (post: PostRecord) => ({
  type: PostTypes.RECEIVED_POST_IN_DEFAULT_BULLETIN,
  data: post,
});

/** The post that a permalink leads to. */
export const selectFocusedPostId = (postId: string) => ({ type: PostTypes.RECEIVED_FOCUSED_POST, data: postId });

/**
 * A changed copy of a stored post. The store takes a copy only when it is newer, and the server's next one must still
 * count as newer, whatever this device's clock says: so it is newer by the least that there is.
 */
export const changedPost = (stored: PostRecord, changes: Partial<PostRecord>): PostRecord => ({
  ...stored,
  ...changes,
  update_at: stored.update_at + 1,
});

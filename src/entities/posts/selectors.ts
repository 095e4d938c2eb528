import { Posts } from '@/client/constants/posts';
import type { Dict, OpenGraphRecord, PostRecord, ReactionRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentChannelId, getCurrentUser } from '@/entities/base';
import { createRecordSelector } from '@/entities/general/create-record-selector';
import { comparePosts, isPostCommentMention, isPostEphemeral } from '@/entities/posts/helpers';
import { hasServerTime } from '@/store/reducers/entities/posts/records';
import type { PostBlock, StoreState } from '@/store/state';

export const NO_IDS: readonly string[] = [];

export const getAllPosts = (state: StoreState): Dict<PostRecord> => state.entities.posts.posts;
export const getPost = (state: StoreState, postId: string): PostRecord | undefined => getAllPosts(state)[postId];
export const getPostsInThread = (state: StoreState): Dict<string[]> => state.entities.posts.postsInThread;

export const getOpenGraphMetadata = (state: StoreState): Dict<OpenGraphRecord> => state.entities.posts.openGraph;
export const getOpenGraphMetadataForUrl = (state: StoreState, url: string): OpenGraphRecord | undefined =>
  getOpenGraphMetadata(state)[url];
export const getExpandedLink = (state: StoreState, link: string): string | undefined =>
  state.entities.posts.expandedURLs[link];

export const getReactionsForPosts = (state: StoreState): Dict<Dict<ReactionRecord>> => state.entities.posts.reactions;
export const makeGetReactionsForPost =
  () =>
  (state: StoreState, postId: string): Dict<ReactionRecord> | null =>
    getReactionsForPosts(state)[postId] ?? null;

// --- Channels ----------------------------------------------------------------

export const getBlocks = (state: StoreState, channelId: string): PostBlock[] | undefined =>
  state.entities.posts.postsInChannel[channelId];

export const getRecentPostsChunkInChannel = (state: StoreState, channelId: string): PostBlock | undefined =>
  getBlocks(state, channelId)?.find(({ recent }) => recent);

/** The ids of the channel's newest posts, the newest first; null when none have been loaded. */
export const getPostIdsInChannel = (state: StoreState, channelId: string): string[] | null =>
  getRecentPostsChunkInChannel(state, channelId)?.order ?? null;

/** When the newest of the channel's loaded posts was written, by the server's clock. */
export function getNewestPostTime(state: StoreState, channelId: string): number {
  for (const id of getPostIdsInChannel(state, channelId) ?? NO_IDS) {
    const post = getPost(state, id);
    if (post && hasServerTime(post)) return post.create_at;
  }
  return 0;
}

/** The posts written here since the list of that channel or home feed was last loaded, the newest first. */
export const getWrittenPostIds = (state: StoreState, listId: string): readonly string[] =>
  state.entities.posts.writtenPostIds[listId] ?? NO_IDS;

/** The ids for the list on screen. What the user writes before the channel has been loaded shows at once too. */
export const getShownPostIds = (state: StoreState, channelId: string): readonly string[] | null =>
  getPostIdsInChannel(state, channelId) ?? state.entities.posts.writtenPostIds[channelId] ?? null;

export const getPostIdsInCurrentChannel = (state: StoreState): string[] | null =>
  getPostIdsInChannel(state, getCurrentChannelId(state));

/** The newest post of each channel by the channel's id. */
export const getLastPostPerChannel = createRecordSelector(
  [getAllPosts, (state: StoreState) => state.entities.posts.postsInChannel],
  (posts, postsInChannel): Dict<PostRecord> =>
    Object.fromEntries(
      Object.entries(postsInChannel).flatMap(([channelId, blocks]) => {
        const newest = posts[blocks.find(({ recent }) => recent)?.order[0] ?? ''];
        return newest ? [[channelId, newest]] : [];
      }),
    ),
);

// --- Parts of a channel ------------------------------------------------------

export const makeGetPostsChunkAroundPost =
  () =>
  (state: StoreState, postId: string, channelId: string): PostBlock | null | undefined => {
    const blocks = getBlocks(state, channelId);
    return blocks ? blocks.findLast(({ order }) => order.includes(postId)) : null;
  };

/** How many posts to take on each side; -1 takes all that are loaded without a gap. */
export type PostWindow = { postsBeforeCount?: number; postsAfterCount?: number };

const HALF_PAGE = Posts.POST_CHUNK_SIZE / 2;

/** The post with its neighbours, the newest first; null when the post is in no loaded part of the channel. */
export const makeGetPostIdsAroundPost = () => {
  const getChunk = makeGetPostsChunkAroundPost();
  return createIdsSelector(
    [
      (state: StoreState, postId: string, channelId: string, _?: PostWindow) =>
        getChunk(state, postId, channelId)?.order,
      (_: StoreState, postId: string) => postId,
      (_: StoreState, __: string, ___: string, window?: PostWindow) => window?.postsBeforeCount ?? HALF_PAGE,
      (_: StoreState, __: string, ___: string, window?: PostWindow) => window?.postsAfterCount ?? HALF_PAGE,
    ],
    (order, postId, before, after): string[] | null => {
      if (!order) return null;
      const index = order.indexOf(postId);
      const start = after === -1 ? 0 : Math.max(index - after, 0);
      return order.slice(start, before === -1 ? undefined : index + before + 1);
    },
  );
};

// --- Threads and other lists -------------------------------------------------

const getReplyIds = (state: StoreState, rootId: string): readonly string[] => getPostsInThread(state)[rootId] ?? NO_IDS;

/** The loaded posts of a thread in no order, the same list until one of them changes. */
export const makeGetThread = () =>
  createIdsSelector(
    [getAllPosts, getReplyIds, (_: StoreState, rootId: string) => rootId],
    (posts, replyIds, rootId): PostRecord[] => [rootId, ...replyIds].flatMap((id) => posts[id] ?? []),
  );

/** The ids of a thread's posts, unsent posts first, then the newest first. */
export const makeGetPostIdsForThread = () =>
  createIdsSelector([makeGetThread()], (thread) => [...thread].sort(comparePosts).map(({ id }) => id));

/** Counting the few replies is quicker than finding out whether they are still the same. */
export const makeGetCommentCountForPost =
  () =>
  (state: StoreState, { post }: { post: PostRecord | null | undefined }): number => {
    let count = 0;
    for (const id of post ? getReplyIds(state, post.id) : []) {
      const reply = getPost(state, id);
      if (reply && !reply.failed && !isPostEphemeral(reply)) count += 1;
    }
    return count;
  };

/** The posts of the ids in their order, with a gap for each that is not loaded. */
export const makeGetPostsForIds = () =>
  createIdsSelector(
    [getAllPosts, (_: StoreState, postIds: readonly string[] | null | undefined) => postIds ?? NO_IDS],
    (posts, postIds): (PostRecord | undefined)[] => postIds.map((id) => posts[id]),
  );

/** Whether a post is a reply that the user wants to be told of. */
export const makeIsPostCommentMention = () => {
  const getThread = makeGetThread();
  return (state: StoreState, postId: string): boolean => {
    const post = getPost(state, postId);
    const currentUser = getCurrentUser(state);
    if (!post || !currentUser) return false;
    const rootId = post.root_id || post.id;
    const isOwnReply = ({ id, user_id }: PostRecord) => id !== rootId && user_id === currentUser.id;
    return isPostCommentMention({
      post,
      currentUser,
      threadRepliedToByCurrentUser: getThread(state, rootId).some(isOwnReply),
      rootPost: getPost(state, rootId),
    });
  };
};

/*
 * Looks up posts that the store already holds, without loading any. A channel's posts lie in
 * blocks ordered newest first, so the first and last id of a block give its span of time, and the
 * block selectors choose by that span. Threads, search results and the message history are read
 * beside them.
 */
import type { Dict, PostRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { comparePosts } from '@/entities/posts/helpers';
import {
  getAllPosts,
  getBlocks,
  getPost,
  getRecentPostsChunkInChannel,
  makeGetThread,
  NO_IDS,
} from '@/entities/posts/selectors';
import type { PostBlock, StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

export const isPostIdSending = (state: StoreState, pendingPostId: string): boolean =>
  state.entities.posts.pendingPostIds.includes(pendingPostId);

export const getOldestPostsChunkInChannel = (state: StoreState, channelId: string): PostBlock | undefined =>
  getBlocks(state, channelId)?.find(({ oldest }) => oldest);

/**
 * Undefined stands both for an empty block, which has no id to ask for, and for a post that is not
 * stored.
 */
const createAtOf = (state: StoreState, postId: string | undefined): number | undefined =>
  postId === undefined ? undefined : getPost(state, postId)?.create_at;

export const getPostsChunkInChannelAroundTime = (
  state: StoreState,
  channelId: string,
  time: number,
): PostBlock | undefined =>
  getBlocks(state, channelId)?.find(({ order }) => {
    // Both ends count: a block from 100 to 300 matches the times 100, 200 and 300.
    const newest = createAtOf(state, order[0]);
    const oldest = createAtOf(state, order.at(-1));
    return newest !== undefined && oldest !== undefined && newest >= time && oldest <= time;
  });

/** The part of the channel that holds the first post after the last visit. */
export const getUnreadPostsChunk = (
  state: StoreState,
  channelId: string,
  lastViewedAt: number,
): PostBlock | undefined => {
  const recent = getRecentPostsChunkInChannel(state, channelId);
  // The newest block will do if it reaches back to the last visit. With a visit at 500, a block
  // from 400 to 900 is returned, one from 700 to 900 is not. An unknown time counts as Infinity
  // and fails the test.
  if (recent && (!recent.order.length || (createAtOf(state, recent.order.at(-1)) ?? Infinity) <= lastViewedAt)) {
    return recent;
  }
  const oldest = getOldestPostsChunkInChannel(state, channelId);
  // If even the channel's first post is no older than the visit, reading starts there. Here an
  // unknown time becomes -Infinity, which fails as well.
  if (oldest && (createAtOf(state, oldest.order.at(-1)) ?? -Infinity) >= lastViewedAt) return oldest;
  return getPostsChunkInChannelAroundTime(state, channelId, lastViewedAt);
};

export const makeGetPostsForThread = () => {
  // Sorting works in place, so the thread is copied first to leave the array of the inner selector
  // as it was.
  const getSorted = createIdsSelector([makeGetThread()], (thread) => [...thread].sort(comparePosts));
  return (state: StoreState, { rootId }: { rootId: string }): PostRecord[] => getSorted(state, rootId);
};

export const getSearchMatches = (state: StoreState): Dict<string[]> => state.entities.search.matches;

/**
 * Keeps the order of the results; a hit whose post is not stored stays in the list as undefined.
 */
export const getSearchResults = createIdsSelector(
  [getAllPosts, (state: StoreState) => state.entities.search.results],
  (posts, ids): (PostRecord | undefined)[] => (ids ?? NO_IDS).map((id) => posts[id]),
);

/** The text that the user has gone back to in the texts sent earlier. */
export const makeGetMessageInHistoryItem =
  (messageType: 'post' | 'comment') =>
  (state: StoreState): string => {
    const { messages, index } = state.entities.posts.messagesHistory;
    // A missing index becomes -1, and like one past the end it finds no message and gives an empty
    // text.
    return messages[index[messageType] ?? -1] ?? '';
  };

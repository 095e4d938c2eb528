import type { AnyAction } from '@/client/actions/types';
import { keepSame } from '@/store/reducers/create';
import { postsInChannel } from '@/store/reducers/entities/posts/channels';
import {
  currentFocusedPostId,
  expandedURLs,
  handlePendingPosts,
  messagesHistory,
  openGraph,
  reactions,
  selectedPostId,
} from '@/store/reducers/entities/posts/details';
import { lastPostTimes, writtenPostIds } from '@/store/reducers/entities/posts/indexes';
import { handlePosts } from '@/store/reducers/entities/posts/records';
import { postsInThread } from '@/store/reducers/entities/posts/threads';
import type { PostsState } from '@/store/state';

/** The channels' and threads' lists of ids follow the posts, so they see them as they were and as they are now. */
export function posts(state: Partial<PostsState> = {}, action: AnyAction): PostsState {
  const before = state.posts ?? {};
  const records = handlePosts(state.posts, action);
  return keepSame<PostsState>(state, {
    posts: records,
    pendingPostIds: handlePendingPosts(state.pendingPostIds, action),
    postsInChannel: postsInChannel(state.postsInChannel, action, before, records),
    postsInThread: postsInThread(state.postsInThread, action, before, records),
    selectedPostId: selectedPostId(state.selectedPostId, action),
    currentFocusedPostId: currentFocusedPostId(state.currentFocusedPostId, action),
    reactions: reactions(state.reactions, action),
    openGraph: openGraph(state.openGraph, action),
    messagesHistory: messagesHistory(state.messagesHistory, action),
    expandedURLs: expandedURLs(state.expandedURLs, action),
    lastPostTimes: lastPostTimes(state.lastPostTimes, action, before, records),
    writtenPostIds: writtenPostIds(state.writtenPostIds, action, before, records),
  });
}

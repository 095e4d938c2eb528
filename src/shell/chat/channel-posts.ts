import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction, Thunk, ThunkResult } from '@/client/actions/types';
import { HOME_FEEDS } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { OrderedPosts } from '@/client/records';
import { perSession } from '@/common/per-session';
import { getCurrentUserId } from '@/entities/base';
import { getFilesForPost } from '@/entities/files/actions';
import { isPendingPost } from '@/entities/posts/helpers';
import { getPosts, getPostsBefore, getPostsPerPage, getPostsSince, getPostThread } from '@/entities/posts/loading';
import { postDeleted } from '@/entities/posts/received';
import { getPostIdsInChannel, getRecentPostsChunkInChannel } from '@/entities/posts/selectors';
import { getChannelSinceValue } from '@/shell/chat/sidebar';
import { TelemetryRecorder } from '@/shell/reports/telemetry';
import type { StoreState } from '@/store/state';

/** After a failure a load is tried so many times more. */
export const MAX_RETRIES = 3;

const PAGE = ViewTypes.POST_VISIBILITY_CHUNK_SIZE;

// --- The state of the loads, for the lists on screen ---

export function setChannelLoading(loading = true) {
  if (loading) TelemetryRecorder.start(['channel:loading']);
  else TelemetryRecorder.end(['channel:loading']);
  return { type: ViewTypes.SET_CHANNEL_LOADER, loading };
}
export const setChannelRefreshing = (channelId: string, loading = true) => ({
  type: ViewTypes.SET_CHANNEL_REFRESHING,
  channelId,
  loading,
});
export const setChannelRetryFailed = (channelId: string, failed = true) => ({
  type: ViewTypes.SET_CHANNEL_RETRY_FAILED,
  channelId,
  failed,
});
export const setLoadMorePostsVisible = (channelId: string, visible: boolean) => ({
  type: ViewTypes.SET_LOAD_MORE_POSTS_VISIBLE,
  channelId,
  data: visible,
});

/** Runs a load of a channel's posts until it succeeds or has failed too often. */
export const fetchPostActionWithRetry =
  <T>(channelId: string, action: Thunk<T>, maxTries = MAX_RETRIES): PlainThunk<Promise<T | null>> =>
  async (dispatch) => {
    for (let attempt = 0; attempt <= maxTries; attempt++) {
      const { data } = await dispatch(action);
      if (data) return data;
    }
    dispatch(setChannelRetryFailed(channelId));
    return null;
  };

// --- The newest posts ---

/** What the channel's list tells after its newest posts were asked for at that time. */
export const newestPostsLoaded =
  (channelId: string, time: number): PlainThunk =>
  (dispatch, getState) => {
    const actions = [
      { type: ViewTypes.RECEIVED_POSTS_FOR_CHANNEL_AT_TIME, channelId, time },
      setChannelRetryFailed(channelId, false),
      setLoadMorePostsVisible(channelId, !getRecentPostsChunkInChannel(getState(), channelId)?.oldest),
    ];
    dispatch(batchActions(actions, 'BATCH_LOAD_POSTS_IN_CHANNEL'));
  };

/** Loads the first page, or what has changed since the last load where there is a page already. */
export const loadPostsIfNecessaryWithRetry =
  (channelId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const time = Date.now();
    const postIds = getPostIdsInChannel(state, channelId);
    const isFirstPage = !postIds || postIds.length < PAGE || HOME_FEEDS.includes(channelId);
    const load = isFirstPage
      ? getPosts(channelId)
      : getPostsSince(channelId, getChannelSinceValue(state, channelId, postIds));
    if (await dispatch(fetchPostActionWithRetry(channelId, load))) dispatch(newestPostsLoaded(channelId, time));
  };

/** Loads the first page again because the user asks for it. */
export const refreshChannelWithRetry =
  (channelId: string): PlainThunk<Promise<OrderedPosts | null>> =>
  async (dispatch) => {
    dispatch(setChannelRefreshing(channelId));
    const page = await dispatch(fetchPostActionWithRetry(channelId, getPosts(channelId)));
    const actions = [
      setChannelRefreshing(channelId, false),
      ...(page ? [setChannelRetryFailed(channelId, false)] : []),
    ];
    dispatch(batchActions(actions, 'BATCH_REEFRESH_CHANNEL'));
    return page;
  };

// --- Older posts ---

const isLoading = (state: StoreState, channelId: string) => Boolean(state.views.channel.loadingPosts[channelId]);

/** Loads one page more. Answers whether there may be others behind it. */
const loadOlderPosts =
  (channelId: string, load: Thunk<OrderedPosts>): PlainThunk<Promise<boolean>> =>
  async (dispatch) => {
    TelemetryRecorder.reset();
    TelemetryRecorder.start(['posts:loading']);
    dispatch({ type: ViewTypes.LOADING_POSTS, data: true, channelId });

    const page = await dispatch(fetchPostActionWithRetry(channelId, load));

    const hasMore = (page?.order?.length ?? 0) >= PAGE;
    const actions: StoreAction[] = [{ type: ViewTypes.LOADING_POSTS, data: false, channelId }];
    if (page) actions.push(setChannelRetryFailed(channelId, false), setLoadMorePostsVisible(channelId, hasMore));
    dispatch(batchActions(actions, 'BATCH_LOAD_MORE_POSTS'));
    TelemetryRecorder.end(['posts:loading']);
    TelemetryRecorder.save();
    return hasMore;
  };

/** Loads the posts before the oldest one shown. Answers true while there may be more. */
export const increasePostVisibility =
  (channelId: string, postId: string): PlainThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const state = getState();
    if (!postId || isLoading(state, channelId) || isPendingPost(postId, getCurrentUserId(state))) return true;
    return dispatch(loadOlderPosts(channelId, getPostsBefore(channelId, postId, 0, PAGE)));
  };

/** Loads the next numbered page of a board or home feed, whose pages count from 1. */
export const increasePostVisibilityPerPage =
  (channelId: string): PlainThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const state = getState();
    if (isLoading(state, channelId)) return true;
    const list = getRecentPostsChunkInChannel(state, channelId) ?? state.entities.posts.postsInChannel[channelId]?.[0];
    const known = list?.order.length ?? 0;
    // A page that is known in part comes again, so that no post is left out.
    const page = Math.floor(known / PAGE) + 1;
    return dispatch(loadOlderPosts(channelId, getPostsPerPage(channelId, page)));
  };

// --- Single posts and threads ---

export const loadFilesForPostIfNecessary =
  (postId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!getState().entities.files.fileIdsByPostId[postId]?.length) await dispatch(getFilesForPost(postId));
  };

/** When each thread was loaded in this run of the app. */
const threadLoads = perSession(() => new Map<string, number>());
const threadsOnTheirWay = perSession(() => new Map<string, Promise<ThunkResult>>());

/** Loads a thread unless it is in the store and has been kept up to date since it was loaded. */
export const loadThreadIfNecessary =
  (rootId: string): Thunk =>
  async (dispatch, getState) => {
    const { posts, postsInThread } = getState().entities.posts;
    const loadedAt = threadLoads.current.get(rootId);
    const isCurrent = loadedAt !== undefined && loadedAt >= (getState().websocket.lastConnectAt || 0);
    const root = posts[rootId];
    if (isCurrent && root && (postsInThread[rootId] || !root.reply_count)) return { data: true };
    const running = threadsOnTheirWay.current.get(rootId);
    if (running) return running;
    const time = Date.now();
    const load = dispatch(getPostThread(rootId));
    threadsOnTheirWay.current.set(rootId, load);
    const result = await load;
    threadsOnTheirWay.current.delete(rootId);
    if (result.data) threadLoads.current.set(rootId, time);
    // Deleted while the app was closed: what the device still has of it must not show.
    else if (root && result.error?.status_code === 404) dispatch(postDeleted(root));
    return result;
  };

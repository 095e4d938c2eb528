import { PostTypes } from '@/client/action-types/posts';
import { batchActions } from '@/client/actions/batch';
import { requestData } from '@/client/actions/helpers';
import type { Dispatch, GetState, PlainThunk, StoreAction, Thunk, ThunkResult } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import { WebsocketEvents } from '@/client/constants/websocket-events';
import type { Dict, OrderedPosts, PostRecord } from '@/client/records';
import { getMyChannelMember as loadMyChannelMember } from '@/entities/channels/actions';
import { getUserIdFromChannelName } from '@/entities/channels/helpers';
import { markChannelAsRead, markChannelAsUnread, markChannelAsViewed } from '@/entities/channels/read-state';
import { getMyChannelMember, isManuallyUnread } from '@/entities/channels/selectors';
import { getCustomEmojisByName } from '@/entities/emoji/actions';
import { isFromWebhook, isSystemMessage, shouldIgnorePost } from '@/entities/posts/helpers';
import {
  getMissingUsersAndStatuses,
  getNeededAtMentionedUsernames,
  getNeededCustomEmojis,
} from '@/entities/posts/needed';
import {
  receivedNewPost,
  receivedPost,
  receivedPosts,
  receivedPostsAfter,
  receivedPostsBefore,
  receivedPostsInChannel,
  receivedPostsInThread,
  receivedPostsSince,
} from '@/entities/posts/received';
import { getPost as selectPost } from '@/entities/posts/selectors';
import {
  makeDirectChannelVisibleIfNecessary,
  makeGroupMessageVisibleIfNecessary,
} from '@/entities/preferences/actions';
import { request } from '@/entities/request';
import { getProfilesByIds, getProfilesByUsernames, getStatusesByIds } from '@/entities/users/actions';
import { getCurrentChannelId, getCurrentUserId } from '@/entities/users/base';

export { getNeededAtMentionedUsernames, getNeededCustomEmojis };

// --- What posts need to be drawn ---

/** Starts to load the authors, mentioned users and emoji that the store lacks. The promise settles with the last load. */
export function getProfilesAndStatusesForPosts(
  posts: Dict<PostRecord> | readonly PostRecord[] | null | undefined,
  dispatch: Dispatch,
  getState: GetState,
): Promise<unknown> {
  const list: readonly PostRecord[] = Object.values(posts ?? {});
  if (!list.length) return Promise.resolve();

  const state = getState();
  const { userIds, statuses, usernames } = getMissingUsersAndStatuses(state, list);
  const emojis = [...getNeededCustomEmojis(state, list)];

  return Promise.all([
    userIds.length ? dispatch(getProfilesByIds(userIds)) : undefined,
    statuses.length ? dispatch(getStatusesByIds(statuses)) : undefined,
    usernames.length ? dispatch(getProfilesByUsernames(usernames)) : undefined,
    emojis.length ? dispatch(getCustomEmojisByName(emojis)) : undefined,
  ]);
}

// --- Pages ---

/** Loads a page, stores its posts and puts them where `place` says. */
const loadPage = (
  call: (getState: GetState) => Promise<OrderedPosts>,
  place: (page: OrderedPosts) => StoreAction[],
  requestTypes: { onRequest?: string; onFailure?: string } = {},
) =>
  request({
    ...requestTypes,
    call,
    store: (page) => [receivedPosts(page), ...place(page)],
    afterwards: (page, dispatch, getState) => getProfilesAndStatusesForPosts(page.posts, dispatch, getState),
  });

const isNewest = (page: OrderedPosts) => page.next_post_id === '';
const isOldest = (page: OrderedPosts) => page.prev_post_id === '';

export const getPost = (postId: string) =>
  request({
    call: () => Client4.getPost(postId),
    store: (post) => [receivedPost(post), requestData(PostTypes.GET_POSTS_SUCCESS)],
    onFailure: PostTypes.GET_POSTS_FAILURE,
    afterwards: (post, dispatch, getState) => getProfilesAndStatusesForPosts([post], dispatch, getState),
  });

export const getPosts = (channelId: string, page = 0, perPage: number = Posts.POST_CHUNK_SIZE, fetchThreads = true) =>
  loadPage(
    () => Client4.getPosts(channelId, page, perPage, fetchThreads),
    (posts) => [receivedPostsInChannel(posts, channelId, page === 0, isOldest(posts))],
  );

/** The posts around the first unread one. */
export const getPostsUnread = (channelId: string, fetchThreads = true) =>
  loadPage(
    (getState) => Client4.getPostsUnread(channelId, getCurrentUserId(getState()), undefined, undefined, fetchThreads),
    (posts) => [receivedPostsInChannel(posts, channelId, isNewest(posts), isOldest(posts))],
  );

export const getPostsSince = (channelId: string, since: number, fetchThreads = true) =>
  loadPage(
    () => Client4.getPostsSince(channelId, since, fetchThreads),
    (posts) => [receivedPostsSince(posts, channelId), requestData(PostTypes.GET_POSTS_SINCE_SUCCESS)],
  );

export const getPostsBefore = (
  channelId: string,
  postId: string,
  page = 0,
  perPage: number = Posts.POST_CHUNK_SIZE,
  fetchThreads = true,
) =>
  loadPage(
    () => Client4.getPostsBefore(channelId, postId, page, perPage, fetchThreads),
    (posts) => [receivedPostsBefore(posts, channelId, postId, isOldest(posts))],
  );

export const getPostsAfter = (
  channelId: string,
  postId: string,
  page = 0,
  perPage: number = Posts.POST_CHUNK_SIZE,
  fetchThreads = true,
) =>
  loadPage(
    () => Client4.getPostsAfter(channelId, postId, page, perPage, fetchThreads),
    (posts) => [receivedPostsAfter(posts, channelId, postId, isNewest(posts))],
  );

/** One page made of what comes after a post, its thread and what comes before it. */
export async function requestPostsAround(
  channelId: string,
  postId: string,
  perPage: number,
  fetchThreads = true,
): Promise<OrderedPosts> {
  const [after, thread, before] = await Promise.all([
    Client4.getPostsAfter(channelId, postId, 0, perPage, fetchThreads),
    Client4.getPostThread(postId, fetchThreads),
    Client4.getPostsBefore(channelId, postId, 0, perPage, fetchThreads),
  ]);
  return {
    order: [...after.order, postId, ...before.order],
    posts: { ...after.posts, ...thread.posts, ...before.posts },
    next_post_id: after.next_post_id,
    prev_post_id: before.prev_post_id,
  };
}

export const getPostsAround = (
  channelId: string,
  postId: string,
  perPage: number = Posts.POST_CHUNK_SIZE / 2,
  fetchThreads = true,
) =>
  loadPage(
    () => requestPostsAround(channelId, postId, perPage, fetchThreads),
    (posts) => [receivedPostsInChannel(posts, channelId, isNewest(posts), isOldest(posts))],
  );

export const getPostThread = (rootId: string, fetchThreads = true) =>
  loadPage(
    () => Client4.getPostThread(rootId, fetchThreads),
    (posts) => [receivedPostsInThread(posts, rootId), requestData(PostTypes.GET_POST_THREAD_SUCCESS)],
    { onRequest: PostTypes.GET_POST_THREAD_REQUEST, onFailure: PostTypes.GET_POST_THREAD_FAILURE },
  );

/** Loads the threads of replies whose roots are missing. */
export const getThreadsForPosts =
  (
    posts: readonly PostRecord[] | null | undefined,
    fetchThreads = true,
  ): PlainThunk<{ data: true } | Promise<ThunkResult[]>> =>
  (dispatch, getState) => {
    if (!posts?.length) return { data: true };
    const state = getState();
    const missing = posts.filter((post) => post.root_id && !selectPost(state, post.root_id));
    return Promise.all(missing.map((post) => dispatch(getPostThread(post.root_id, fetchThreads))));
  };

// --- New posts ---

type NewPostData = {
  /** The post as JSON. */
  post: string;
  channel_type?: string;
  channel_name?: string;
  team_id?: string;
  /** Ids of the mentioned users, as the server words them. */
  mentions?: string | string[];
};

/** Takes a post that came by the live connection. */
export const handleNewPost =
  (message: { data: NewPostData }): Thunk<true> =>
  async (dispatch, getState) => {
    const { data } = message;
    const post: PostRecord = JSON.parse(data.post);
    const state = getState();
    const member = getMyChannelMember(state, post.channel_id);
    if (member && !Object.keys(member).length) await dispatch(loadMyChannelMember(post.channel_id));

    if (post.root_id && !selectPost(state, post.root_id)) void dispatch(getPostThread(post.root_id));
    void dispatch(lastPostActions(post, data));

    if (data.channel_type === General.DM_CHANNEL) {
      const otherUserId = getUserIdFromChannelName(getCurrentUserId(state), data.channel_name ?? '');
      void dispatch(makeDirectChannelVisibleIfNecessary(otherUserId));
    } else if (data.channel_type === General.GM_CHANNEL) {
      void dispatch(makeGroupMessageVisibleIfNecessary(post.channel_id));
    }
    return { data: true };
  };

/** Stores a new post and marks its channel as read or unread. */
export const lastPostActions =
  (post: PostRecord, data: NewPostData): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const before = getState();
    const stopTyping = { id: post.channel_id + post.root_id, userId: post.user_id, now: Date.now() };
    dispatch(batchActions([receivedNewPost(post), { type: WebsocketEvents.STOP_TYPING, data: stopTyping }]));
    if (shouldIgnorePost(post)) return;

    const isForeign = post.user_id !== getCurrentUserId(before) || isSystemMessage(post) || isFromWebhook(post);
    const isOpen = post.channel_id === getCurrentChannelId(before);
    if (isManuallyUnread(getState(), post.channel_id) || (isForeign && !isOpen)) {
      await dispatch(markChannelAsUnread(data.team_id ?? '', post.channel_id, data.mentions));
      return;
    }
    await dispatch(markChannelAsRead(post.channel_id, undefined, isForeign));
    await dispatch(markChannelAsViewed(post.channel_id));
  };

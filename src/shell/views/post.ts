import { UserTypes } from '@/client/action-types/users';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction, Thunk, ThunkResult } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import { ViewTypes } from '@/client/constants/views';
import type { ChannelMembership, ChannelRecord, OrderedPosts, PostRecord, UserRecord } from '@/client/records';
import { toError } from '@/common/errors';
import { listToMap } from '@/common/list-maps';
import { isArchivedChannel, isUnreadChannel } from '@/entities/channels/helpers';
import { getAllChannels } from '@/entities/channels/selectors';
import {
  doPostAction,
  receivedNewPost,
  receivedPost,
  receivedPosts,
  receivedPostsBefore,
  receivedPostsInChannel,
  receivedPostsInThread,
  receivedPostsPerPage,
  receivedPostsSince,
} from '@/entities/posts/actions';
import { isPostPendingOrFailed } from '@/entities/posts/helpers';
import { requestPostsAround } from '@/entities/posts/loading';
import { getMissingUsersAndStatuses } from '@/entities/posts/needed';
import { EMPTY_POST } from '@/entities/posts/received';
import { getAllPosts, getPostIdsInChannel, getPost as selectPost } from '@/entities/posts/selectors';
import { getCurrentChannelId, getCurrentUserId } from '@/entities/users/base';
import { removeUserFromList } from '@/entities/users/helpers';
import { getEmojisInPosts } from '@/shell/views/emoji';
import { generateId } from '@/shell/views/files';
import { getChannelSinceValue } from '@/shell/views/sidebar';
import type { PostViewState, StoreState } from '@/store/state';

const PAGE: number = Posts.POST_CHUNK_SIZE;
const isNewest = (page: OrderedPosts) => page.next_post_id === '';
const isOldest = (page: OrderedPosts) => page.prev_post_id === '';

// --- What posts need to be drawn ---

/** The list that a request gives for these names; none when it fails, so that only they are missing. */
const listFor = async <T>(names: string[], request: (names: string[]) => Promise<T[]>): Promise<T[]> =>
  names.length ? ((await request(names).catch(() => null)) ?? []) : [];

/** The authors and mentioned users that the store lacks, as actions for the caller's batch. */
export const getPostsAdditionalDataBatch =
  (posts: readonly PostRecord[] = []): PlainThunk<Promise<{ data: StoreAction[] }>> =>
  async (dispatch, getState) => {
    if (!posts.length) return { data: [] };
    void dispatch(getEmojisInPosts(posts));

    const missing = getMissingUsersAndStatuses(getState(), posts);
    const [byId, byName, statuses] = await Promise.all([
      listFor(missing.userIds, Client4.getProfilesByIds),
      listFor(missing.usernames, Client4.getProfilesByUsernames),
      listFor(missing.statuses, Client4.getStatusesByIds),
    ]);
    const currentUserId = getCurrentUserId(getState());
    const data: StoreAction[] = statuses.length ? [{ type: UserTypes.RECEIVED_STATUSES, data: statuses }] : [];
    for (const profiles of [byId, byName]) {
      const others: UserRecord[] = removeUserFromList(currentUserId, profiles);
      if (others.length) data.push({ type: UserTypes.RECEIVED_PROFILES_LIST, data: others });
    }
    return { data };
  };

// --- Pages ---

/**
 * Stores a page with what its posts need, as one update. A failure changes nothing: whoever asked may try again.
 * `place` answers null for a page that is no longer wanted.
 */
const loadPage =
  (
    batch: string,
    request: () => Promise<OrderedPosts>,
    place: (page: OrderedPosts) => StoreAction | StoreAction[] | null,
  ): Thunk<OrderedPosts> =>
  async (dispatch) => {
    try {
      const page = await request();
      const posts = Object.values(page.posts);
      if (posts.length) {
        const additional = await dispatch(getPostsAdditionalDataBatch(posts));
        const placed = place(page);
        if (placed) dispatch(batchActions([receivedPosts(page), ...[placed].flat(), ...additional.data], batch));
      }
      return { data: page };
    } catch (thrown) {
      return { error: toError(thrown) };
    }
  };

let firstPagesAsked = 0;
/** By channel, when the first page that is in the store was asked for. */
const firstPageStored = new Map<string, number>();

/** Answers whether the first page that is asked for now is still the newest one when its answer is there. */
function beginFirstPage(channelId: string): () => boolean {
  const turn = ++firstPagesAsked;
  return () => {
    if ((firstPageStored.get(channelId) ?? 0) > turn) return false;
    firstPageStored.set(channelId, turn);
    return true;
  };
}

/**
 * Posts that were written or arrived while a channel's first page was on its way. The channel had no list yet that could
 * take them, and the page is from before them.
 */
function getMissedPosts(state: StoreState, channelId: string, page: OrderedPosts): PostRecord[] {
  const newest = page.posts[page.order[0] ?? '']?.create_at ?? 0;
  const isBoard = getAllChannels(state)[channelId]?.type === General.BB_CHANNEL;
  return Object.values(getAllPosts(state)).filter(
    (post) =>
      post.channel_id === channelId &&
      !page.posts[post.id] &&
      (post.create_at > newest || isPostPendingOrFailed(post)) &&
      post.state !== Posts.POST_DELETED &&
      !(isBoard && post.root_id),
  );
}

export const getPosts =
  (channelId: string, page = 0, perPage = PAGE): Thunk<OrderedPosts> =>
  async (dispatch, getState) => {
    const isKnown = Boolean(getState().entities.posts.postsInChannel[channelId]);
    const isWanted = page === 0 ? beginFirstPage(channelId) : () => true;
    const place = (posts: OrderedPosts): StoreAction[] => {
      const placed = receivedPostsInChannel(posts, channelId, page === 0, isOldest(posts));
      const missed = page === 0 ? getMissedPosts(getState(), channelId, posts) : [];
      if (!missed.length) return [placed];
      const since = { ...posts, order: missed.map(({ id }) => id), posts: listToMap(missed) };
      return [placed, receivedPostsSince(since, channelId)];
    };
    const load = loadPage(
      'BATCH_GET_POSTS',
      () => Client4.getPosts(channelId, page, perPage),
      (posts) => (isWanted() ? place(posts) : null),
    );
    const result = await dispatch(load);
    // A channel without posts counts as loaded too.
    if (result.data && !isKnown && !Object.keys(result.data.posts).length) {
      dispatch(batchActions(place(result.data), 'BATCH_GET_POSTS'));
    }
    return result;
  };

export const getPostsSince = (channelId: string, since: number) =>
  loadPage(
    'BATCH_GET_POSTS_SINCE',
    () => Client4.getPostsSince(channelId, since),
    (posts) => receivedPostsSince(posts, channelId),
  );

export const getPostsBefore = (channelId: string, postId: string, page = 0, perPage = PAGE) =>
  loadPage(
    'BATCH_GET_POSTS_BEFORE',
    () => Client4.getPostsBefore(channelId, postId, page, perPage),
    (posts) => receivedPostsBefore(posts, channelId, postId, isOldest(posts)),
  );

/** A numbered page, which goes behind the posts that the channel's list has. */
export const getPostsPerPage = (channelId: string, page = 0, perPage = PAGE) =>
  loadPage(
    'BATCH_GET_POSTS_BY_PAGE',
    () => Client4.getPosts(channelId, page, perPage),
    (posts) => receivedPostsPerPage(posts, channelId),
  );

export const getPostsAround = (channelId: string, postId: string, perPage = PAGE / 2) =>
  loadPage(
    'BATCH_GET_POSTS_AROUND',
    () => requestPostsAround(channelId, postId, perPage),
    (posts) => receivedPostsInChannel(posts, channelId, isNewest(posts), isOldest(posts)),
  );

export const getPost =
  (postId: string): Thunk<PostRecord> =>
  async (dispatch) => {
    try {
      const post = await Client4.getPost(postId);
      const additional = await dispatch(getPostsAdditionalDataBatch([post]));
      dispatch(batchActions([receivedPost(post), ...additional.data], 'BATCH_GET_POST'));
      return { data: post };
    } catch (thrown) {
      return { error: toError(thrown) };
    }
  };

/** With `skipDispatch` the answer is the actions that store the thread, for the caller's own batch. */
export function getPostThread(rootId: string, skipDispatch: true): Thunk<StoreAction[]>;
export function getPostThread(rootId: string, skipDispatch?: false): Thunk<OrderedPosts>;
export function getPostThread(rootId: string, skipDispatch = false): Thunk<StoreAction[] | OrderedPosts> {
  return async (dispatch): Promise<ThunkResult<StoreAction[] | OrderedPosts>> => {
    try {
      const thread = await Client4.getPostThread(rootId);
      const posts = Object.values(thread.posts);
      if (!posts.length) return { data: skipDispatch ? [] : thread };
      const additional = await dispatch(getPostsAdditionalDataBatch(posts));
      const actions = [receivedPosts(thread), receivedPostsInThread(thread, rootId), ...additional.data];
      if (skipDispatch) return { data: actions };
      dispatch(batchActions(actions, 'BATCH_GET_POSTS_THREAD'));
      return { data: thread };
    } catch (thrown) {
      return { error: toError(thrown) };
    }
  };
}

// --- New and unread posts ---

/** What stores a post that came by the live connection, with the thread it belongs to. */
export const handleNewPostBatch =
  (message: { data: { post: string } }): PlainThunk<Promise<StoreAction[]>> =>
  async (dispatch, getState) => {
    const post: PostRecord = JSON.parse(message.data.post);
    const actions: StoreAction[] = [receivedNewPost(post)];
    if (post.root_id && !selectPost(getState(), post.root_id)) {
      actions.push(...((await dispatch(getPostThread(post.root_id, true))).data ?? []));
    }
    return [...actions, ...(await dispatch(getPostsAdditionalDataBatch([post]))).data];
  };

/** Loads the posts of all unread channels but the open one, so that they are there when one is opened. */
export const loadUnreadChannelPosts =
  (channels: readonly ChannelRecord[], channelMembers: readonly ChannelMembership[]): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const time = Date.now();
    const currentChannelId = getCurrentChannelId(state);
    const members = Object.fromEntries(channelMembers.map((member) => [member.channel_id, member]));
    const unread = channels.filter(
      (channel) => channel.id !== currentChannelId && !isArchivedChannel(channel) && isUnreadChannel(members, channel),
    );

    const pages = await Promise.all(
      unread.map(async ({ id }) => {
        const known = getPostIdsInChannel(state, id);
        const request = known
          ? Client4.getPostsSince(id, getChannelSinceValue(state, id, known))
          : Client4.getPosts(id);
        const page = await request.catch(() => null);
        if (!page || !Object.keys(page.posts).length) return [];
        const place = known ? receivedPostsSince(page, id) : receivedPostsInChannel(page, id, true, isOldest(page));
        return [{ page, place, loaded: { type: ViewTypes.RECEIVED_POSTS_FOR_CHANNEL_AT_TIME, channelId: id, time } }];
      }),
    );
    const received = pages.flat();
    if (!received.length) return;

    const posts: OrderedPosts['posts'] = {};
    for (const { page } of received) Object.assign(posts, page.posts);
    const additional = await dispatch(getPostsAdditionalDataBatch(Object.values(posts)));
    // The posts come first: their times decide how the pages fit to what is there.
    const placed = received.flatMap(({ place, loaded }): StoreAction[] => [place, loaded]);
    dispatch(batchActions([receivedPosts({ posts }), ...placed, ...additional.data]));
  };

/** Says in the channel or thread that somebody was added to it. Only this device shows it. */
export const sendAddToChannelEphemeralPost =
  (
    user: UserRecord,
    addedUsername: string,
    message: string,
    channelId: string,
    rootId = '',
  ): PlainThunk<Promise<void>> =>
  async (dispatch) => {
    const now = Date.now();
    dispatch(
      receivedNewPost({
        ...EMPTY_POST,
        id: generateId(),
        user_id: user.id,
        channel_id: channelId,
        message,
        type: Posts.POST_TYPES.EPHEMERAL_ADD_TO_CHANNEL,
        create_at: now,
        update_at: now,
        root_id: rootId,
        parent_id: rootId,
        props: { username: user.username, addedUsername },
      }),
    );
  };

// --- Menus and replies ---

/** The menu of a message that the selector screen shows next. */
export const setAutocompleteSelector = (
  dataSource: PostViewState['selectedMenuAction']['dataSource'],
  onSelect: PostViewState['selectedMenuAction']['onSelect'],
  options: PostViewState['selectedMenuAction']['options'],
) => ({ type: ViewTypes.SELECTED_ACTION_MENU, data: { dataSource, onSelect, options } });

export const selectAttachmentMenuAction =
  (postId: string, actionId: string, text: string, value: string): PlainThunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: ViewTypes.SUBMIT_ATTACHMENT_MENU_ACTION, postId, data: { [actionId]: { text, value } } });
    void dispatch(doPostAction(postId, actionId, value));
  };

/** The post that the next message answers; null for none. */
export const replyPostAction =
  (rootId: string | null): PlainThunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: ViewTypes.REPLY_POST_CHANGED, data: rootId });
  };

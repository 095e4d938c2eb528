import { EmojiTypes } from '@/client/action-types/emoji';
import { PostTypes } from '@/client/action-types/posts';
import { UserTypes } from '@/client/action-types/users';
import { batchActions } from '@/client/actions/batch';
import { requestData, requestFailure } from '@/client/actions/helpers';
import type { Dispatch, GetState, PlainThunk, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import type { CustomEmojiRecord, Dict, OrderedPosts, PostRecord } from '@/client/records';
import { toError } from '@/common/errors';
import { listToMap } from '@/common/list-maps';
import { perSession } from '@/common/per-session';
import { getCurrentUserId } from '@/entities/base';
import { getAllChannels } from '@/entities/channels/selectors';
import { isPostPendingOrFailed } from '@/entities/posts/helpers';
import { getMissingUsersAndStatuses, getNeededCustomEmojis } from '@/entities/posts/needed';
import {
  receivedNewPost,
  receivedPost,
  receivedPosts,
  receivedPostsBefore,
  receivedPostsInChannel,
  receivedPostsInThread,
  receivedPostsPerPage,
  receivedPostsSince,
} from '@/entities/posts/received';
import { getAllPosts, getPost as selectPost } from '@/entities/posts/selectors';
import { removeUserFromList } from '@/entities/users/helpers';
import { completePage, completePost } from '@/store/reducers/entities/posts/complete';
import type { StoreState } from '@/store/state';

export const PAGE: number = Posts.POST_CHUNK_SIZE;

// --- What posts need to be drawn ---

const NOT_FOUND = 404;

const fetchCustomEmojiByName = (name: string): Promise<CustomEmojiRecord | typeof NOT_FOUND | null> =>
  Client4.getCustomEmojiByName(name).catch((thrown: unknown) =>
    toError(thrown).status_code === NOT_FOUND ? NOT_FOUND : null,
  );

/** Loads the custom emoji that the posts name. One that the server does not know is not asked for again. */
export const getEmojisInPosts =
  (posts: readonly PostRecord[]): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const names = [...getNeededCustomEmojis(getState(), posts)];
    if (!names.length) return;

    const answers = await Promise.all(names.map(fetchCustomEmojiByName));
    const actions: StoreAction[] = names
      .filter((_, index) => answers[index] === NOT_FOUND)
      .map((name) => ({ type: EmojiTypes.CUSTOM_EMOJI_DOES_NOT_EXIST, data: name }));
    const records = answers.filter((answer) => answer !== null && answer !== NOT_FOUND);
    if (records.length) actions.push({ type: EmojiTypes.RECEIVED_CUSTOM_EMOJIS, data: records });
    if (actions.length) dispatch(batchActions(actions, 'BATCH_GET_EMOJIS_FOR_POSTS'));
  };

/** The list that a request gives for these names; none when it fails, so that only they are missing. */
const listFor = async <T>(names: string[], request: (names: string[]) => Promise<T[]>): Promise<T[]> =>
  names.length ? request(names).catch(() => []) : [];

/** The authors and mentioned users that the store lacks, as actions. */
const getPeopleInPosts =
  (posts: readonly PostRecord[]): PlainThunk<Promise<StoreAction[]>> =>
  async (_dispatch, getState) => {
    const missing = getMissingUsersAndStatuses(getState(), posts);
    const [byId, byName, statuses] = await Promise.all([
      listFor(missing.userIds, Client4.getProfilesByIds),
      listFor(missing.usernames, Client4.getProfilesByUsernames),
      listFor(missing.statuses, Client4.getStatusesByIds),
    ]);
    const currentUserId = getCurrentUserId(getState());
    const actions: StoreAction[] = statuses.length ? [{ type: UserTypes.RECEIVED_STATUSES, data: statuses }] : [];
    for (const profiles of [byId, byName]) {
      const others = removeUserFromList(currentUserId, profiles);
      if (others.length) actions.push({ type: UserTypes.RECEIVED_PROFILES_LIST, data: others });
    }
    return actions;
  };

/** The same for the caller's batch, which does not wait for emoji. */
export const getPostsAdditionalDataBatch =
  (posts: readonly PostRecord[] = []): PlainThunk<Promise<{ data: StoreAction[] }>> =>
  async (dispatch) => {
    if (!posts.length) return { data: [] };
    void dispatch(getEmojisInPosts(posts));
    return { data: await dispatch(getPeopleInPosts(posts)) };
  };

/** Loads all that the posts need, for a list that appears whole. */
export async function getProfilesAndStatusesForPosts(
  posts: Dict<PostRecord> | readonly PostRecord[] | null | undefined,
  dispatch: Dispatch,
): Promise<void> {
  const list = Object.values(posts ?? {});
  const [people] = await Promise.all([dispatch(getPeopleInPosts(list)), dispatch(getEmojisInPosts(list))]);
  if (people.length) dispatch(batchActions(people));
}

// --- Pages ---

export const isNewest = (page: OrderedPosts) => page.next_post_id === '';
export const isOldest = (page: OrderedPosts) => page.prev_post_id === '';

/** Reactions and votes that have changed while the posts were on their way are newer than what these say. */
function withoutOldReactions(page: OrderedPosts, before: StoreState, now: StoreState): OrderedPosts {
  const [asked, held] = [before.entities.posts.reactions, now.entities.posts.reactions];
  if (asked === held) return page;
  const posts = Object.values(page.posts).map((post) =>
    asked[post.id] === held[post.id] ? post : { ...post, metadata: { ...post.metadata, reactions: undefined } },
  );
  return { ...page, posts: listToMap(posts) };
}

/**
 * Stores a page with what its posts need, as one update. A failure changes nothing: whoever asked may try again.
 * `place` answers null for a page that is no longer wanted.
 */
export const loadPage =
  (
    batch: string,
    request: (getState: GetState) => Promise<OrderedPosts>,
    place: (page: OrderedPosts) => StoreAction | StoreAction[] | null,
  ): Thunk<OrderedPosts> =>
  async (dispatch, getState) => {
    const before = getState();
    try {
      const page = completePage(await request(getState));
      const posts = Object.values(page.posts);
      if (posts.length) {
        const additional = await dispatch(getPostsAdditionalDataBatch(posts));
        const placed = place(page);
        const received = receivedPosts(withoutOldReactions(page, before, getState()));
        if (placed) dispatch(batchActions([received, ...[placed].flat(), ...additional.data], batch));
      }
      return { data: page };
    } catch (thrown) {
      return { error: toError(thrown) };
    }
  };

let firstPagesAsked = 0;
/** By channel, when the first page that is in the store was asked for. */
const firstPageStored = perSession(() => new Map<string, number>());

/** Answers whether the first page that is asked for now is still the newest one when its answer is there. */
function beginFirstPage(channelId: string): () => boolean {
  const turn = ++firstPagesAsked;
  return () => {
    if ((firstPageStored.current.get(channelId) ?? 0) > turn) return false;
    firstPageStored.current.set(channelId, turn);
    return true;
  };
}

/**
 * Posts that were written or arrived while a channel's first page was on its way. The channel had no list yet that could
 * take them, and the page is from before them. What was known before and is not in the page has been deleted since.
 */
function getMissedPosts(
  state: StoreState,
  channelId: string,
  page: OrderedPosts,
  known: Dict<PostRecord>,
): PostRecord[] {
  const newest = page.posts[page.order[0] ?? '']?.create_at ?? 0;
  const isBoard = getAllChannels(state)[channelId]?.type === General.BB_CHANNEL;
  return Object.values(getAllPosts(state)).filter(
    (post) =>
      post.channel_id === channelId &&
      !page.posts[post.id] &&
      ((post.create_at > newest && !known[post.id]) || isPostPendingOrFailed(post)) &&
      post.state !== Posts.POST_DELETED &&
      !(isBoard && post.root_id),
  );
}

export const getPosts =
  (channelId: string, page = 0, perPage = PAGE, fetchThreads = true): Thunk<OrderedPosts> =>
  async (dispatch, getState) => {
    const known = getAllPosts(getState());
    const isWanted = page === 0 ? beginFirstPage(channelId) : () => true;
    const place = (posts: OrderedPosts): StoreAction[] => {
      const placed = receivedPostsInChannel(posts, channelId, page === 0, isOldest(posts));
      const missed = page === 0 ? getMissedPosts(getState(), channelId, posts, known) : [];
      if (!missed.length) return [placed];
      const since = { ...posts, order: missed.map(({ id }) => id), posts: listToMap(missed) };
      return [placed, receivedPostsSince(since, channelId)];
    };
    const load = loadPage(
      'BATCH_GET_POSTS',
      () => Client4.getPosts(channelId, page, perPage, fetchThreads),
      (posts) => (isWanted() ? place(posts) : null),
    );
    const result = await dispatch(load);
    // A channel without posts counts as loaded too.
    if (result.data && !Object.keys(result.data.posts).length) {
      dispatch(batchActions(place(result.data), 'BATCH_GET_POSTS'));
    }
    return result;
  };

export const getPostsSince = (channelId: string, since: number, fetchThreads = true) =>
  loadPage(
    'BATCH_GET_POSTS_SINCE',
    () => Client4.getPostsSince(channelId, since, fetchThreads),
    (posts) => receivedPostsSince(posts, channelId),
  );

export const getPostsBefore = (channelId: string, postId: string, page = 0, perPage = PAGE, fetchThreads = true) =>
  loadPage(
    'BATCH_GET_POSTS_BEFORE',
    () => Client4.getPostsBefore(channelId, postId, page, perPage, fetchThreads),
    (posts) => receivedPostsBefore(posts, channelId, postId, isOldest(posts)),
  );

/** A numbered page, which goes behind the posts that the channel's list has. */
export const getPostsPerPage = (channelId: string, page = 0, perPage = PAGE) =>
  loadPage(
    'BATCH_GET_POSTS_BY_PAGE',
    () => Client4.getPosts(channelId, page, perPage),
    (posts) => receivedPostsPerPage(posts, channelId),
  );

/** One page made of what comes after a post, its thread and what comes before it. */
async function requestPostsAround(channelId: string, postId: string, perPage: number, fetchThreads: boolean) {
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

export const getPostsAround = (channelId: string, postId: string, perPage = PAGE / 2, fetchThreads = true) =>
  loadPage(
    'BATCH_GET_POSTS_AROUND',
    () => requestPostsAround(channelId, postId, perPage, fetchThreads),
    (posts) => receivedPostsInChannel(posts, channelId, isNewest(posts), isOldest(posts)),
  );

// --- Single posts and threads ---

export const getPost =
  (postId: string): Thunk<PostRecord> =>
  async (dispatch) => {
    try {
      const post = completePost(await Client4.getPost(postId));
      const additional = await dispatch(getPostsAdditionalDataBatch([post]));
      dispatch(batchActions([receivedPost(post), ...additional.data], 'BATCH_GET_POST'));
      return { data: post };
    } catch (thrown) {
      return { error: toError(thrown) };
    }
  };

/** A thread with the actions that store it, for the caller's batch. Rejects as the request does. */
async function requestThread(
  dispatch: Dispatch,
  getState: GetState,
  rootId: string,
  fetchThreads = true,
): Promise<{ thread: OrderedPosts; actions: StoreAction[] }> {
  const before = getState();
  const thread = completePage(await Client4.getPostThread(rootId, fetchThreads));
  const posts = Object.values(thread.posts);
  if (!posts.length) return { thread, actions: [] };
  const { data } = await dispatch(getPostsAdditionalDataBatch(posts));
  const received = receivedPosts(withoutOldReactions(thread, before, getState()));
  return { thread, actions: [received, receivedPostsInThread(thread, rootId), ...data] };
}

export const getPostThread =
  (rootId: string, fetchThreads = true): Thunk<OrderedPosts> =>
  async (dispatch, getState) => {
    dispatch(requestData(PostTypes.GET_POST_THREAD_REQUEST));
    try {
      const { thread, actions } = await requestThread(dispatch, getState, rootId, fetchThreads);
      const done = requestData(PostTypes.GET_POST_THREAD_SUCCESS);
      dispatch(batchActions([...actions, done], 'BATCH_GET_POSTS_THREAD'));
      return { data: thread };
    } catch (thrown) {
      const error = toError(thrown);
      dispatch(requestFailure(PostTypes.GET_POST_THREAD_FAILURE, error));
      return { error };
    }
  };

/** What stores a post that came by the live connection, with its thread, its author and whom it mentions. */
export const handleNewPostBatch =
  (post: PostRecord): PlainThunk<Promise<StoreAction[]>> =>
  async (dispatch, getState) => {
    const isThreadMissing = post.root_id !== '' && !selectPost(getState(), post.root_id);
    const [thread, additional] = await Promise.all([
      isThreadMissing ? requestThread(dispatch, getState, post.root_id).catch(() => null) : null,
      dispatch(getPostsAdditionalDataBatch([post])),
    ]);
    return [receivedNewPost(post), ...(thread?.actions ?? []), ...additional.data];
  };

/*
 * Pins and flags posts, loads pages and threads, steps through the history of written messages and
 * sends posts. The functions build actions or thunks, and the server is asked only once these are
 * dispatched. A pin waits for the server's word and then alters the stored post through
 * changePost, while a flag is saved as a preference of the user. createPostImmediately puts a
 * pending copy in the store first, then either stores the post under the server's id or takes the
 * pending copy out.
 */
import { PostTypes } from '@/client/action-types/posts';
import { batchActions } from '@/client/actions/batch';
import { logError } from '@/client/actions/errors';
import { forceLogoutIfNecessary, requestFailure } from '@/client/actions/helpers';
import type { PlainThunk, StoreAction, Thunk, ThunkResult } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { Preferences } from '@/client/constants/preferences';
import type { FileInfo, PostRecord } from '@/client/records';
import { toError } from '@/common/errors';
import { getCurrentUserId } from '@/entities/base';
import { readMessageActions } from '@/entities/channels/counts';
import { changePost } from '@/entities/posts/actions';
import { getPostThread, isNewest, isOldest, loadPage, PAGE } from '@/entities/posts/loading';
import {
  changedPost,
  postRemoved,
  receivedNewPost,
  receivedPost,
  receivedPostsAfter,
  receivedPostsInChannel,
} from '@/entities/posts/received';
import { getPost as selectPost } from '@/entities/posts/selectors';
import { buildCopies, type NewPost, newPendingId, receivedFiles } from '@/entities/posts/sending';
import { deletePreferences, savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { storing } from '@/entities/request';
import type { StoreState } from '@/store/state';

// Operations that the app offers to callers outside its own screens.

type MessageType = 'post' | 'comment';

export const addMessageIntoHistory = (message: string) =>
  storing({ type: PostTypes.ADD_MESSAGE_INTO_HISTORY, data: message });

export const resetHistoryIndex = (type: MessageType) => storing({ type: PostTypes.RESET_HISTORY_INDEX, data: type });

export const moveHistoryIndexBack = (type: MessageType) =>
  storing({ type: PostTypes.MOVE_HISTORY_INDEX_BACK, data: type });

export const moveHistoryIndexForward = (type: MessageType) =>
  storing({ type: PostTypes.MOVE_HISTORY_INDEX_FORWARD, data: type });

export const resetCreatePostRequest = () => ({ type: PostTypes.CREATE_POST_RESET_REQUEST });

/**
 * Runs after the server has agreed, on the state of that moment. The server answers with a status
 * and no post, so the change is made on the stored copy; a post that is not stored needs no
 * action.
 */
const setPinned = (postId: string, is_pinned: boolean) => (state: StoreState) => {
  const post = state.entities.posts.posts[postId];
  return post ? [receivedPost(changedPost(post, { is_pinned }))] : [];
};

export const pinPost = (postId: string) => changePost(() => Client4.pinPost(postId), setPinned(postId, true));
export const unpinPost = (postId: string) => changePost(() => Client4.unpinPost(postId), setPinned(postId, false));
/**
 * Saving and deleting must name the same preference, so both build it here.
 */
const flagOf = (userId: string, postId: string) => buildPreference(Preferences.CATEGORY_FLAGGED_POST, userId, postId);

export const flagPost =
  (postId: string): Thunk =>
  async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    return dispatch(savePreferences(userId, [flagOf(userId, postId)]));
  };

export const unflagPost =
  (postId: string): Thunk =>
  async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    return dispatch(deletePreferences(userId, [flagOf(userId, postId)]));
  };

/** The posts around the first unread one. */
export const getPostsUnread = (channelId: string, fetchThreads = true) =>
  loadPage(
    'BATCH_GET_POSTS_UNREAD',
    (getState) => Client4.getPostsUnread(channelId, getCurrentUserId(getState()), undefined, undefined, fetchThreads),
    (posts) => receivedPostsInChannel(posts, channelId, isNewest(posts), isOldest(posts)),
  );

/**
 * The older end of the page is fixed by `postId`, so only the newer end is checked, whereas
 * getPostsUnread checks both.
 */
export const getPostsAfter = (channelId: string, postId: string, page = 0, perPage = PAGE, fetchThreads = true) =>
  loadPage(
    'BATCH_GET_POSTS_AFTER',
    () => Client4.getPostsAfter(channelId, postId, page, perPage, fetchThreads),
    (posts) => receivedPostsAfter(posts, channelId, postId, isNewest(posts)),
  );

/** Loads the threads of replies whose roots are missing. */
export const getThreadsForPosts =
  (
    posts: readonly PostRecord[] | null | undefined,
    fetchThreads = true,
  ): PlainThunk<{ data: true } | Promise<ThunkResult[]>> =>
  (dispatch, getState) => {
    // With no posts the answer comes at once and is not a promise. Otherwise there is one result
    // for each reply whose root is not stored, so two replies to the same missing root give two.
    if (!posts?.length) return { data: true };
    const state = getState();
    const missing = posts.filter((post) => post.root_id && !selectPost(state, post.root_id));
    return Promise.all(missing.map((post) => dispatch(getPostThread(post.root_id, fetchThreads))));
  };

/** Sends a post and answers it. One that fails is gone and has to be written again. */
export const createPostImmediately =
  (post: NewPost, files: FileInfo[] = []): Thunk<PostRecord> =>
  async (dispatch, getState) => {
    const state = getState();
    const now = Date.now();
    // Files that are passed in replace any file_ids of the post; without files, the post's own
    // stand.
    const given = files.length ? { ...post, file_ids: files.map((file) => file.id) } : post;
    // `sent` goes to the server and `pending` to the store, both made from the same state and
    // time.
    const { sent, pending } = buildCopies(state, given, newPendingId(state, now), now);
    // The files are stored before the post that refers to them, so the pending post never shows up
    // without them.
    if (files.length) dispatch(receivedFiles(pending.id, files));
    dispatch(receivedNewPost(pending));

    let created: PostRecord;
    try {
      // Only the id is taken from the answer; everything else stays as in the pending copy.
      created = { ...pending, id: (await Client4.createPost(sent)).id };
    } catch (thrown) {
      const error = toError(thrown);
      forceLogoutIfNecessary(error, dispatch, getState);
      // The failed request and the removal go out in one batch, so the store does not report a
      // failure while the post is still listed. Logging follows and is not waited for.
      dispatch(batchActions([requestFailure(PostTypes.CREATE_POST_FAILURE, error), postRemoved(pending)]));
      void dispatch(logError(error));
      return { error };
    }

    // The files were stored under the pending id and are needed again under the final one. The
    // post, the finished request and the channel's counts travel in the same batch.
    const success: StoreAction[] = [
      receivedPost(created),
      { type: PostTypes.CREATE_POST_SUCCESS },
      ...readMessageActions(post.channel_id, 1),
      receivedFiles(created.id, files),
    ];
    dispatch(batchActions(success));
    return { data: created };
  };

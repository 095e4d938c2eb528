import { ChannelTypes } from '@/client/action-types/channels';
import { IntegrationTypes } from '@/client/action-types/integrations';
import { PostTypes } from '@/client/action-types/posts';
import { batchActions } from '@/client/actions/batch';
import { bindClientFunc, failRequest, requestData } from '@/client/actions/helpers';
import type { ActionOf, StoreAction, Thunk, ThunkResult } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { ChannelUnread, PostRecord, ReactionRecord, StatusOk } from '@/client/records';
import { getCurrentUserId, getMyChannelMemberships } from '@/entities/base';
import { countsHaveChanged } from '@/entities/channels/counts';
import { getCustomEmojiByName, getCustomEmojisByName } from '@/entities/emoji/actions';
import { isKnownEmojiName } from '@/entities/emoji/selectors';
import { done, request, storing } from '@/entities/request';
import type { StoreState } from '@/store/state';

export { deletePost, type PostOrGroup, removePost } from '@/entities/posts/deleting';
export {
  postDeleted,
  postRemoved,
  receivedNewPost,
  receivedPost,
  receivedPostOnBulletinDefault,
  receivedPosts,
  receivedPostsAfter,
  receivedPostsBefore,
  receivedPostsInChannel,
  receivedPostsInThread,
  receivedPostsPerPage,
  receivedPostsSince,
  selectFocusedPostId,
} from '@/entities/posts/received';
export { createPost, type NewPost } from '@/entities/posts/sending';

// --- What the user is looking at and has written ---

/** The post whose thread is open; "" when none is. */
export const selectPost = (postId: string) => storing({ type: PostTypes.RECEIVED_POST_SELECTED, data: postId });

// --- Changes of a post ---

export const editPost = (post: Partial<PostRecord> & { id: string }): Thunk<PostRecord> =>
  bindClientFunc({
    clientFunc: Client4.patchPost,
    onRequest: PostTypes.EDIT_POST_REQUEST,
    onSuccess: [PostTypes.RECEIVED_POST, PostTypes.EDIT_POST_SUCCESS],
    onFailure: PostTypes.EDIT_POST_FAILURE,
    params: [post],
  });

/** A change that only the server can make; `apply` then tells what it changed in the stored copy. */
export const changePost = (call: () => Promise<StatusOk>, apply: (state: StoreState) => StoreAction[] = () => []) =>
  request({
    call,
    onRequest: PostTypes.EDIT_POST_REQUEST,
    store: (_, getState) => [requestData(PostTypes.EDIT_POST_SUCCESS), ...apply(getState())],
    onFailure: PostTypes.EDIT_POST_FAILURE,
  });

/** `reason` is one of the report reasons. */
export const reportPost = (postId: string, reason: string) => changePost(() => Client4.reportPost(postId, reason));

// --- Marking as unread ---

export type UnreadPostData = Required<ActionOf<'POST_UNREAD_SUCCESS'>['data']>;

export function getUnreadPostData(unread: ChannelUnread, state: StoreState): UnreadPostData {
  const member = getMyChannelMemberships(state)[unread.channel_id];
  return {
    teamId: unread.team_id,
    channelId: unread.channel_id,
    msgCount: unread.msg_count,
    mentionCount: unread.mention_count,
    lastViewedAt: unread.last_viewed_at,
    deltaMsgs: member ? member.msg_count - unread.msg_count : unread.msg_count,
    deltaMentions: unread.mention_count - (member?.mention_count ?? 0),
  };
}

/** The post and all after it become unread. */
export const setUnreadPost =
  (userId: string, postId: string): Thunk<UnreadPostData> =>
  async (dispatch, getState) => {
    const { data: unread, error } = await dispatch(request({ call: () => Client4.markPostAsUnread(userId, postId) }));
    if (!unread) return { error };
    const data = getUnreadPostData(unread, getState());
    countsHaveChanged();
    dispatch({ type: ChannelTypes.POST_UNREAD_SUCCESS, data });
    return { data };
  };

// --- Reactions: these only ask the server. Screens use those in shell/chat/emoji, which show them at once. ---

export const addReaction = (postId: string, emojiName: string) =>
  done(
    request({
      call: (getState) => Client4.addReaction(getCurrentUserId(getState()), postId, emojiName),
      store: (data) => ({ type: PostTypes.RECEIVED_REACTION, data }),
    }),
  );

export const removeReaction =
  (postId: string, emojiName: string): Thunk<true> =>
  async (dispatch, getState) => {
    const user_id = getCurrentUserId(getState());
    const data = { user_id, post_id: postId, emoji_name: emojiName };
    const removal = request({
      call: () => Client4.removeReaction(user_id, postId, emojiName),
      store: () => ({ type: PostTypes.REACTION_DELETED, data }),
    });
    return dispatch(done(removal));
  };

/** Answers the list itself, or the error. */
export const getReactionsForPost =
  (postId: string) =>
  async (...[dispatch, getState]: Parameters<Thunk>): Promise<ReactionRecord[] | ThunkResult<never>> => {
    try {
      const reactions = await Client4.getReactionsForPost(postId);
      const state = getState();
      const names = new Set(reactions.map((reaction) => reaction.emoji_name));
      const unknown = [...names].filter((name) => !isKnownEmojiName(state, name));
      if (unknown.length) void dispatch(getCustomEmojisByName(unknown));
      dispatch(batchActions([{ type: PostTypes.RECEIVED_REACTIONS, data: reactions, postId }]));
      return reactions;
    } catch (thrown) {
      return failRequest(thrown, dispatch, getState);
    }
  };

export const getCustomEmojiForReaction =
  (emojiName: string): Thunk =>
  async (dispatch, getState) =>
    isKnownEmojiName(getState(), emojiName) ? { data: true } : dispatch(getCustomEmojiByName(emojiName));

// --- Links and buttons in posts ---

export const getOpenGraphMetadata = (url: string) =>
  request({
    call: () => Client4.getOpenGraphMetadata(url),
    // An empty answer is not kept, so that the page can be asked for again.
    store: (data) =>
      data && (data.url || data.type || data.title || data.description)
        ? { type: PostTypes.RECEIVED_OPEN_GRAPH_METADATA, data, url }
        : [],
  });

/** Presses a button of a post, or chooses an option of its menu. A form that comes in answer opens unless `isLeft`. */
export const doPostActionWithCookie = (
  postId: string,
  actionId: string,
  actionCookie: string,
  selectedOption = '',
  isLeft = () => false,
) =>
  request({
    call: () => Client4.doPostActionWithCookie(postId, actionId, actionCookie, selectedOption),
    store: (data) =>
      data?.trigger_id && !isLeft() ? { type: IntegrationTypes.RECEIVED_DIALOG_TRIGGER_ID, data: data.trigger_id } : [],
  });

export const doPostAction = (postId: string, actionId: string, selectedOption = '', isLeft = () => false) =>
  doPostActionWithCookie(postId, actionId, '', selectedOption, isLeft);

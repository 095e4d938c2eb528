import { PostTypes } from '@/client/action-types/posts';
import type { PlainThunk, Thunk } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import type { ReactionRecord } from '@/client/records';
import { perSession } from '@/common/per-session';
import { getCurrentUserId } from '@/entities/base';
import { VOTE_DOWN, VOTE_UP } from '@/entities/emoji/helpers';
import * as postActions from '@/entities/posts/actions';
import { isPostEphemeral, isPostPendingOrFailed } from '@/entities/posts/helpers';
import {
  getPost,
  getPostIdsInCurrentChannel,
  getReactionsForPosts,
  makeGetPostIdsForThread,
} from '@/entities/posts/selectors';
import { tellRefusal } from '@/shell/tell-refusal';
import type { StoreState } from '@/store/state';

const getPostIdsForThread = makeGetPostIdsForThread();

export const addRecentEmoji = (emojiName: string) => ({ type: ViewTypes.ADD_RECENT_EMOJI, emoji: emojiName });

/** What is wanted of the reactions that the server is being asked for. */
const underway = perSession(() => new Map<string, { isWanted: boolean }>());

type ReactionKey = Pick<ReactionRecord, 'user_id' | 'post_id' | 'emoji_name'>;
const nameOf = ({ user_id, post_id, emoji_name }: ReactionKey) => `${post_id}-${user_id}-${emoji_name}`;

/** Until the server has answered, what the user wants shows, and not what an event tells of an earlier tap. */
export const isReactionUnderway = (reaction: ReactionKey): boolean => underway.current.has(nameOf(reaction));

/**
 * Gives a post the user's reaction, or takes it back. It shows at once. The server is asked for one change after the
 * other, so that the last tap is what holds in the end, and what it refuses is undone and told.
 */
export const setReaction =
  (postId: string, emojiName: string, isWanted: boolean): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const user_id = getCurrentUserId(getState());
    const key = `${user_id}-${emojiName}`;
    const getShown = () => getReactionsForPosts(getState())[postId]?.[key];
    const data = getShown() ?? { user_id, post_id: postId, emoji_name: emojiName, create_at: Date.now() };
    const show = (isShown: boolean) => {
      if (Boolean(getShown()) === isShown) return;
      dispatch({ type: isShown ? PostTypes.RECEIVED_REACTION : PostTypes.REACTION_DELETED, data });
    };

    let isHeld = Boolean(getShown());
    show(isWanted);
    // A vote is no emoji, so it does not join those used lately.
    if (isWanted && emojiName !== VOTE_UP && emojiName !== VOTE_DOWN) dispatch(addRecentEmoji(emojiName));
    const name = nameOf(data);
    const other = underway.current.get(name);
    if (other) {
      other.isWanted = isWanted;
      return;
    }

    const change = { isWanted };
    underway.current.set(name, change);
    while (change.isWanted !== isHeld) {
      const isAdded = change.isWanted;
      const { error } = await dispatch(
        isAdded ? postActions.addReaction(postId, emojiName) : postActions.removeReaction(postId, emojiName),
      );
      // Somebody else may be signed in by now.
      if (getCurrentUserId(getState()) !== user_id) break;
      if (!error) isHeld = isAdded;
      else {
        // A lost answer does not tell what the server holds.
        const list = error.status_code ? null : await dispatch(postActions.getReactionsForPost(postId));
        if (Array.isArray(list)) isHeld = list.some((one) => one.user_id === user_id && one.emoji_name === emojiName);
        if (change.isWanted === isAdded && isHeld !== isAdded) {
          change.isWanted = isHeld;
          dispatch(tellRefusal(error));
        }
      }
      show(change.isWanted);
    }
    underway.current.delete(name);
  };

export const addReaction = (postId: string, emojiName: string) => setReaction(postId, emojiName, true);

/** The newest post of the open thread, or of the channel without one, that the server has. */
function getLatestPostId(state: StoreState, rootId?: string): string | undefined {
  const postIds = (rootId ? getPostIdsForThread(state, rootId) : getPostIdsInCurrentChannel(state)) ?? [];
  return postIds.find((id) => {
    const post = getPost(state, id);
    return post && !isPostPendingOrFailed(post) && !isPostEphemeral(post);
  });
}

/** Whether there is one. */
export const hasPostForReaction =
  (rootId?: string): PlainThunk<boolean> =>
  (_dispatch, getState) =>
    getLatestPostId(getState(), rootId) !== undefined;

/** Reacts to that post. */
export const addReactionToLatestPost =
  (emojiName: string, rootId?: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const newest = getLatestPostId(getState(), rootId);
    if (newest) await dispatch(addReaction(newest, emojiName));
  };

export const incrementEmojiPickerPage = (): Thunk<true> => async (dispatch) => {
  dispatch({ type: ViewTypes.INCREMENT_EMOJI_PICKER_PAGE });
  return { data: true };
};

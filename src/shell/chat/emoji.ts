import type { PlainThunk, Thunk } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import * as postActions from '@/entities/posts/actions';
import { getPostIdsInCurrentChannel, makeGetPostIdsForThread } from '@/entities/posts/selectors';

const getPostIdsForThread = makeGetPostIdsForThread();

export const addRecentEmoji = (emojiName: string) => ({ type: ViewTypes.ADD_RECENT_EMOJI, emoji: emojiName });

export const addReaction =
  (postId: string, emojiName: string): PlainThunk =>
  (dispatch) => {
    void dispatch(postActions.addReaction(postId, emojiName));
    dispatch(addRecentEmoji(emojiName));
  };

/** Reacts to the newest post of the open thread, or of the channel without one. */
export const addReactionToLatestPost =
  (emojiName: string, rootId?: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const [newest] = (rootId ? getPostIdsForThread(state, rootId) : getPostIdsInCurrentChannel(state)) ?? [];
    if (newest) dispatch(addReaction(newest, emojiName));
  };

export const incrementEmojiPickerPage = (): Thunk<true> => async (dispatch) => {
  dispatch({ type: ViewTypes.INCREMENT_EMOJI_PICKER_PAGE });
  return { data: true };
};

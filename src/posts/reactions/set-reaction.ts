import { PostTypes } from '@/client/action-types/posts';
import type { PlainThunk } from '@/client/actions/types';
import { addReaction, removeReaction } from '@/entities/posts/actions';
import { getReactionsForPosts } from '@/entities/posts/selectors';
import { getCurrentUserId } from '@/entities/users/base';
import { tellRefusal } from '@/posts/tell-refusal';
import { addRecentEmoji } from '@/shell/chat/emoji';

/** What is wanted of the reactions that the server is being asked for. */
const underway = new Map<string, { isWanted: boolean }>();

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
    if (isWanted) dispatch(addRecentEmoji(emojiName));
    const name = `${postId}-${key}`;
    const other = underway.get(name);
    if (other) {
      other.isWanted = isWanted;
      return;
    }

    const change = { isWanted };
    underway.set(name, change);
    while (change.isWanted !== isHeld) {
      const isAdded = change.isWanted;
      const { error } = await dispatch(isAdded ? addReaction(postId, emojiName) : removeReaction(postId, emojiName));
      // Somebody else may be signed in by now.
      if (getCurrentUserId(getState()) !== user_id) break;
      if (error) {
        change.isWanted = isHeld;
        dispatch(tellRefusal(error));
      } else {
        isHeld = isAdded;
      }
      show(change.isWanted);
    }
    underway.delete(name);
  };

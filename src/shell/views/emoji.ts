/*
 * Sends reactions, remembers the emoji used for them, and loads the custom emoji that posts need.
 * A reaction to the latest post first finds that post and then takes the same path as one to a
 * given post. Loading asks for each missing name separately and stores all the results in one
 * batch, so that a single failure costs only its own emoji.
 */
import { EmojiTypes } from '@/client/action-types/emoji';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { ViewTypes } from '@/client/constants/views';
import type { CustomEmojiRecord, PostRecord } from '@/client/records';
import { toError } from '@/common/errors';
import * as postActions from '@/entities/posts/actions';
import { getNeededCustomEmojis } from '@/entities/posts/needed';
import { getPostIdsInCurrentChannel, makeGetPostIdsForThread } from '@/entities/posts/selectors';

const getPostIdsForThread = makeGetPostIdsForThread();

export const addRecentEmoji = (emojiName: string) => ({ type: ViewTypes.ADD_RECENT_EMOJI, emoji: emojiName });

export const addReaction =
  (postId: string, emojiName: string): PlainThunk =>
  (dispatch) => {
    // Not awaited: the emoji counts as recent whatever becomes of the request.
    void dispatch(postActions.addReaction(postId, emojiName));
    dispatch(addRecentEmoji(emojiName));
  };

/** Reacts to the newest post of the open thread, or of the channel without one. */
export const addReactionToLatestPost =
  (emojiName: string, rootId?: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    // The lists start with the newest post. A missing or empty list leaves nothing to react to,
    // and the call ends silently.
    const [newest] = (rootId ? getPostIdsForThread(state, rootId) : getPostIdsInCurrentChannel(state)) ?? [];
    if (newest) dispatch(addReaction(newest, emojiName));
  };

export const incrementEmojiPickerPage = (): Thunk<true> => async (dispatch) => {
  dispatch({ type: ViewTypes.INCREMENT_EMOJI_PICKER_PAGE });
  return { data: true };
};

const NOT_FOUND = 404;

/**
 * Never rejects, which keeps one failure from ending the joint wait for all names. Not found stays
 * apart from other failures, which become null.
 */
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
    // Answers stand in the order of the names, so the index connects them. If a, b and c give a
    // record, 404 and null, then b is marked as not existing, a is stored, and c gets no action
    // and can be asked for later.
    const actions: StoreAction[] = names
      .filter((_, index) => answers[index] === NOT_FOUND)
      .map((name) => ({ type: EmojiTypes.CUSTOM_EMOJI_DOES_NOT_EXIST, data: name }));
    const records = answers.filter((answer) => answer !== null && answer !== NOT_FOUND);
    if (records.length) actions.push({ type: EmojiTypes.RECEIVED_CUSTOM_EMOJIS, data: records });
    if (actions.length) dispatch(batchActions(actions, 'BATCH_GET_EMOJIS_FOR_POSTS'));
  };

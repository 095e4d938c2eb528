import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, Thunk } from '@/client/actions/types';
import { POST_TYPES } from '@/client/constants/posts';
import { ViewTypes } from '@/client/constants/views';
import type { ChannelMembership, ChannelRecord, UserRecord } from '@/client/records';
import { generateId } from '@/common/generate-id';
import { perSession } from '@/common/per-session';
import { getCurrentChannelId } from '@/entities/base';
import { isArchivedChannel, isUnreadChannel } from '@/entities/channels/helpers';
import { doPostAction, receivedNewPost } from '@/entities/posts/actions';
import { getPosts, getPostsSince } from '@/entities/posts/loading';
import { EMPTY_POST } from '@/entities/posts/received';
import { getPost, getPostIdsInChannel } from '@/entities/posts/selectors';
import { isOpen } from '@/platform/navigation';
import { moveDraft } from '@/shell/chat/drafts';
import { getChannelSinceValue } from '@/shell/chat/sidebar';
import { notePlace } from '@/shell/navigation/place';
import type { MenuOption, PostViewState } from '@/store/state';

// --- Unread channels ---

/** So many of them load at a time: the browser has few lines to a server, and what the user taps needs them. */
const PRELOADS = 2;

type Waiting = { channelId: string; lastPostAt: number; since: number };
const queue = perSession((): { waiting: Waiting[]; loads: number } => ({ waiting: [], loads: 0 }));

/** Loads one waiting channel after the other, but for those that were opened in the meantime. */
const preload = (): PlainThunk<Promise<void>> => async (dispatch, getState) => {
  const own = queue.current;
  own.loads += 1;
  for (let next = own.waiting.shift(); next && own === queue.current; next = own.waiting.shift()) {
    const { channelId, since } = next;
    const state = getState();
    const isLoaded = (state.views.channel.lastGetPosts[channelId] ?? 0) >= since;
    if (isLoaded || channelId === getCurrentChannelId(state)) continue;
    const time = Date.now();
    const known = getPostIdsInChannel(state, channelId);
    const { data } = await dispatch(
      known ? getPostsSince(channelId, getChannelSinceValue(state, channelId, known)) : getPosts(channelId),
    );
    if (data) dispatch({ type: ViewTypes.RECEIVED_POSTS_FOR_CHANNEL_AT_TIME, channelId, time });
  }
  own.loads -= 1;
};

/**
 * Loads the posts of all unread channels but the open one, so that they are there when one is opened. Those in which
 * somebody wrote last come first.
 */
export const loadUnreadChannelPosts =
  (channels: readonly ChannelRecord[], channelMembers: readonly ChannelMembership[]): PlainThunk<Promise<void>> =>
  async (dispatch) => {
    const own = queue.current;
    const members = Object.fromEntries(channelMembers.map((member) => [member.channel_id, member]));
    const since = Date.now();
    const unread = channels
      .filter((channel) => !isArchivedChannel(channel) && isUnreadChannel(members, channel))
      .map(({ id, last_post_at }) => ({ channelId: id, lastPostAt: last_post_at, since }));
    const ids = new Set(unread.map(({ channelId }) => channelId));
    const others = own.waiting.filter(({ channelId }) => !ids.has(channelId));
    own.waiting = [...others, ...unread].sort((a, b) => b.lastPostAt - a.lastPostAt);
    await Promise.all(Array.from({ length: PRELOADS - own.loads }, () => dispatch(preload())));
  };

// --- Posts of this device ---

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
        type: POST_TYPES.EPHEMERAL_ADD_TO_CHANNEL,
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

/** The choice shows at once, and the earlier one comes back when the integration has not got it. */
export const selectAttachmentMenuAction =
  (postId: string, actionId: string, text: string, value: string): Thunk =>
  async (dispatch, getState) => {
    const getChosen = () => getState().views.post.submittedMenuActions[postId]?.[actionId];
    const show = (option: MenuOption | undefined) =>
      dispatch({ type: ViewTypes.SUBMIT_ATTACHMENT_MENU_ACTION, postId, data: { [actionId]: option } });
    const earlier = getChosen();
    const chosen = { text, value };
    show(chosen);
    const answer = await dispatch(doPostAction(postId, actionId, value, notePlace().isLeft));
    if (answer.error && getChosen() === chosen) show(earlier);
    return answer;
  };

/** The post that the next message answers; null for none. What stands unsent in the text box stays there. */
export const replyPostAction =
  (rootId: string | null): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const earlier = state.views.post.replyPostAction;
    if (earlier === rootId) return;
    const changed = { type: ViewTypes.REPLY_POST_CHANGED, data: rootId };
    const channelId = getPost(state, earlier ?? rootId ?? '')?.channel_id;
    const place = (id: string | null) => ({ channelId: channelId ?? '', rootId: id ?? '' });
    const unsent = channelId ? moveDraft(state, place(earlier), place(rootId)) : [];
    dispatch(unsent.length ? batchActions([...unsent, changed], 'BATCH_ANSWER_CHANGED') : changed);
  };

/**
 * What was to be answered on another screen, or in a page that has been closed since, is not meant in the channel that opens.
 * Its words are.
 */
export const endAnswers =
  (channelId: string): PlainThunk =>
  (dispatch, getState) => {
    void dispatch(replyPostAction(null));
    // Whoever has come from a thread finds their comment there when they go back.
    if (isOpen('BulletinDetail')) return;
    for (const rootId of Object.keys(getState().views.thread.drafts)) {
      const state = getState();
      if (getPost(state, rootId)?.channel_id !== channelId) continue;
      const unsent = moveDraft(state, { channelId, rootId }, { channelId });
      if (unsent.length) dispatch(batchActions(unsent, 'BATCH_ANSWER_CHANGED'));
    }
  };

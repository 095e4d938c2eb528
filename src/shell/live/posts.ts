import { ChannelTypes } from '@/client/action-types/channels';
import { PostTypes } from '@/client/action-types/posts';
import { PreferenceTypes } from '@/client/action-types/preferences';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import { WebsocketEvents } from '@/client/constants/websocket-events';
import type { PostRecord, ReactionRecord, ServerEvent } from '@/client/records';
import { perSession } from '@/common/per-session';
import { getCurrentChannelId, getCurrentUserId } from '@/entities/base';
import { countsHaveChanged, readMessageActions } from '@/entities/channels/counts';
import { getUserIdFromChannelName } from '@/entities/channels/helpers';
import { getAllChannels, getMyChannelMember, isManuallyUnread } from '@/entities/channels/selectors';
import { getCustomEmojiForReaction, getUnreadPostData, receivedNewPost, receivedPost } from '@/entities/posts/actions';
import { isFromWebhook, isPostEphemeral, isSystemMessage, shouldIgnorePost } from '@/entities/posts/helpers';
import { getPosts, getPostsAdditionalDataBatch, handleNewPostBatch } from '@/entities/posts/loading';
import { postDeleted } from '@/entities/posts/received';
import { getPost } from '@/entities/posts/selectors';
import { isReadingBack, markAsViewedAndReadBatch } from '@/shell/chat/channel';
import { NEW_BULLETIN, setDraft } from '@/shell/chat/drafts';
import { isReactionUnderway } from '@/shell/chat/emoji';
import { getDraft, getThreadDraft } from '@/shell/chat/selectors';
import {
  fetchMyChannel,
  fetchMyChannelMember,
  makeDirectChannelVisibleIfNecessary,
  makeGroupMessageVisibleIfNecessary,
  markChannelAsUnread,
} from '@/shell/chat/sidebar';
import { type EventAction, numberOf, recordOf, textOf } from '@/shell/live/frame';
import { completePost } from '@/store/reducers/entities/posts/complete';
import type { DraftEntry, StoreState } from '@/store/state';

/** Answers to requests that began before a deletion may still bring the post for so long. */
const LATE_ANSWERS = 5000;

/** Posts whose events wait for what they need, with the roots of their threads. */
const arriving = perSession(() => new Map<string, string>());

// --- New posts ---

/** What stores the post, with all that it needs to be shown. */
const loadWithContext =
  (post: PostRecord): PlainThunk<Promise<{ actions: StoreAction[]; isNewChannel: boolean }>> =>
  async (dispatch, getState) => {
    const state = getState();
    const { channel_id } = post;
    const [channel, member, stored] = await Promise.all([
      getAllChannels(state)[channel_id] ? null : fetchMyChannel(channel_id),
      getMyChannelMember(state, channel_id) ? null : fetchMyChannelMember(channel_id),
      dispatch(handleNewPostBatch(post)),
    ]);
    return {
      actions: [
        ...(channel?.data ? [{ type: ChannelTypes.RECEIVED_CHANNEL, data: channel.data }] : []),
        ...(member?.data ? [{ type: ChannelTypes.RECEIVED_MY_CHANNEL_MEMBER, data: member.data }] : []),
        ...stored,
      ],
      isNewChannel: Boolean(channel?.data),
    };
  };

async function showConversation(state: StoreState, frame: ServerEvent, channelId: string): Promise<StoreAction[]> {
  const type = textOf(frame, 'channel_type');
  if (type === General.DM_CHANNEL) {
    const otherId = getUserIdFromChannelName(getCurrentUserId(state), textOf(frame, 'channel_name'));
    const shown = makeDirectChannelVisibleIfNecessary(state, otherId);
    return shown ? [shown] : [];
  }
  return type === General.GM_CHANNEL ? ((await makeGroupMessageVisibleIfNecessary(state, channelId)) ?? []) : [];
}

/** A conversation that was hidden shows again, also after it has been read and the app was started anew. */
async function bringBack(state: StoreState, frame: ServerEvent, channelId: string): Promise<StoreAction[]> {
  const actions = await showConversation(state, frame, channelId);
  const choices = actions.flatMap((one) => (one.type === PreferenceTypes.RECEIVED_PREFERENCES ? (one.data ?? []) : []));
  if (choices.length) Client4.savePreferences(getCurrentUserId(state), choices).catch(() => undefined);
  return actions;
}

/** Whether the answer to the request that sent the post counts it, or has counted it. */
function isCountedBySender(state: StoreState, post: PostRecord): boolean {
  const pending = getPost(state, post.pending_post_id);
  return pending ? !pending.failed : Boolean(getPost(state, post.id));
}

const isWrittenBy = (userId: string, post: PostRecord): boolean =>
  post.user_id === userId && !isSystemMessage(post) && !isFromWebhook(post);

/**
 * Posts count as read where the user sees them or has written them, and as unread elsewhere. An own post comes alone, so
 * those that are read are all in one channel.
 */
function countPosts(state: StoreState, arrived: readonly Arrived[]): StoreAction[] {
  const userId = getCurrentUserId(state);
  const actions: StoreAction[] = [];
  let readChannelId = '';
  let amount = 0;
  let isOwn = false;
  let seenUntil = 0;

  for (const { frame, post, isNewChannel } of arrived) {
    if (shouldIgnorePost(post)) continue;
    const { channel_id, create_at } = post;
    // The channel's record is from after the post and has it in its counts.
    const isCounted = (getAllChannels(state)[channel_id]?.last_post_at ?? 0) >= create_at;
    isOwn = isWrittenBy(userId, post);

    const isSeen = channel_id === getCurrentChannelId(state) && !isReadingBack(channel_id);
    if (isManuallyUnread(state, channel_id) || !(isOwn || isSeen)) {
      if (isCounted) continue;
      // What the user writes is not new to them; the rest stays unread.
      if (isOwn) {
        if (!isCountedBySender(state, post)) actions.push(...readMessageActions(channel_id, 1));
        continue;
      }
      const { mentions } = frame.data;
      const named = Array.isArray(mentions) ? mentions.map(String) : textOf(frame, 'mentions');
      // The membership that was just fetched knows of the post, the team's does not.
      actions.push(...markChannelAsUnread(state, textOf(frame, 'team_id'), isNewChannel ? '' : channel_id, named));
      continue;
    }
    readChannelId = channel_id;
    seenUntil = Math.max(seenUntil, create_at);
    const isKnown = isCounted || isNewChannel || isPostEphemeral(post) || (isOwn && isCountedBySender(state, post));
    if (!isKnown) amount += 1;
  }
  if (readChannelId) {
    // An own message brings the user down to all that has come while they were reading further up.
    const tellsServer = !isOwn || isReadingBack(readChannelId);
    actions.push(...markAsViewedAndReadBatch(state, readChannelId, tellsServer, seenUntil));
  }
  if (amount) actions.push(...readMessageActions(readChannelId, amount));
  return actions;
}

/** What the user has just sent from another window is no draft here any more, or it would be sent twice. */
function endDraft(state: StoreState, post: PostRecord): StoreAction[] {
  const isSentHere = getPost(state, post.pending_post_id) ?? getPost(state, post.id);
  if (isSentHere || !isWrittenBy(getCurrentUserId(state), post)) return [];
  const { channel_id: channelId, root_id: rootId, message, file_ids = [] } = post;
  const isSent = ({ draft, files }: Pick<DraftEntry, 'draft' | 'files'>, title = '') =>
    Boolean(draft || title || files.length) &&
    draft.trim() === message.trim() &&
    title.trim() === (post.title ?? '').trim() &&
    files.every(({ id = '' }) => file_ids.includes(id));
  const bulletin = getThreadDraft(state, NEW_BULLETIN);
  if (post.title && isSent(bulletin, bulletin.bulletin?.title)) {
    const emptied = { rootId: NEW_BULLETIN, draft: '' };
    return [
      { type: ViewTypes.SET_COMMENT_DRAFT, ...emptied, files: [] },
      { type: ViewTypes.COMMENT_DRAFT_CHANGED, ...emptied, bulletin: { title: '' } },
    ];
  }
  const place = { channelId, rootId };
  return isSent(getDraft(state, place)) ? [setDraft(place)] : [];
}

function stopTyping(state: StoreState, post: PostRecord): StoreAction[] {
  const id = post.channel_id + post.root_id;
  if (post.channel_id !== getCurrentChannelId(state) || !state.entities.typing[id]) return [];
  return [{ type: WebsocketEvents.STOP_TYPING, data: { id, userId: post.user_id, now: Date.now() } }];
}

const feed = perSession(() => ({ isLoading: false, isOld: false }));

/** Posts of boards come in bursts, and each load brings them all. */
const reloadHomeFeed = (): PlainThunk<Promise<void>> => async (dispatch) => {
  const own = feed.current;
  own.isOld = true;
  if (own.isLoading) return;
  own.isLoading = true;
  while (own.isOld) {
    own.isOld = false;
    await dispatch(getPosts(General.HOME_CHANNEL_ID.DEFAULT));
  }
  own.isLoading = false;
};

// --- Posts that come one after another ---

/** A post whose channel, thread and author are known, with the actions that store it. */
type Arrived = { frame: ServerEvent; post: PostRecord; isNewChannel: boolean; actions: StoreAction[] };

/** The first post of a quiet time shows at once; what comes within so many milliseconds of it follows together. */
const GATHERING = 250;
type Gathered = { posts: Arrived[]; timer?: ReturnType<typeof setTimeout> };
const gathered = perSession((): Gathered => ({ posts: [] }));

/** Stores what has been gathered, as one update. */
export const storeArrivedPosts = (): PlainThunk => (dispatch, getState) => {
  // A post that is no longer expected was deleted in the meantime.
  const posts = gathered.current.posts.filter(({ post }) => arriving.current.delete(post.id));
  gathered.current.posts = [];
  if (!posts.length) return;

  const state = getState();
  const stored = posts.flatMap(({ actions, post }) => [
    ...actions,
    ...stopTyping(state, post),
    ...endDraft(state, post),
  ]);
  dispatch(batchActions([...stored, ...countPosts(state, posts)], 'BATCH_WS_NEW_POST'));
  if (posts.some(({ frame }) => textOf(frame, 'channel_type') === General.BB_CHANNEL)) void dispatch(reloadHomeFeed());
};

const gather =
  (next: Arrived): PlainThunk =>
  (dispatch, getState) => {
    const isOwn = isWrittenBy(getCurrentUserId(getState()), next.post);
    if (isOwn) dispatch(storeArrivedPosts());
    const own = gathered.current;
    own.posts.push(next);
    if (own.timer && !isOwn) return;
    const store = () => {
      if (own !== gathered.current) return;
      own.timer = own.posts.length ? setTimeout(store, GATHERING) : undefined;
      dispatch(storeArrivedPosts());
    };
    clearTimeout(own.timer);
    store();
  };

const postOf = (frame: ServerEvent): PostRecord => completePost(recordOf<PostRecord>(frame, 'post'));

/** Also takes back the user's own posts: they replace the copies that show while they are being sent. */
export const handleNewPost: EventAction = (frame) => async (dispatch, getState) => {
  const post = postOf(frame);
  arriving.current.set(post.id, post.root_id);
  const { actions, isNewChannel } = await dispatch(loadWithContext(post));
  actions.push(...(await bringBack(getState(), frame, post.channel_id)));
  if (arriving.current.has(post.id)) dispatch(gather({ frame, post, isNewChannel, actions }));
};

// --- Changes ---

export const handlePostEdited: EventAction = (frame) => async (dispatch) => {
  const post = postOf(frame);
  const { data } = await dispatch(getPostsAdditionalDataBatch([post]));
  // While the post itself still waits, this copy is the one that is new, and counts as a reply.
  const received = arriving.current.has(post.id) ? receivedNewPost(post) : receivedPost(post);
  dispatch(batchActions([received, ...data], 'BATCH_WS_POST_EDITED'));
};

export const handlePostDeleted: EventAction = (frame) => (dispatch, getState) => {
  const post = postOf(frame);
  for (const [id, rootId] of arriving.current) {
    if (id === post.id || rootId === post.id) arriving.current.delete(id);
  }
  const isKnown = Boolean(getPost(getState(), post.id));
  dispatch(postDeleted(post));
  if (!isKnown) setTimeout(() => dispatch(postDeleted(post)), LATE_ANSWERS);
};

/** The user has marked a post as unread on another device. */
export const handlePostUnread: EventAction = (frame) => (dispatch, getState) => {
  const state = getState();
  const unread = {
    ...frame.broadcast,
    msg_count: numberOf(frame, 'msg_count'),
    mention_count: numberOf(frame, 'mention_count'),
    last_viewed_at: numberOf(frame, 'last_viewed_at'),
  };
  const data = getUnreadPostData(unread, state);
  countsHaveChanged();
  dispatch({ type: ChannelTypes.POST_UNREAD_SUCCESS, data });
  return { data };
};

export const handleReactionAdded: EventAction = (frame) => (dispatch) => {
  const data = recordOf<ReactionRecord>(frame, 'reaction');
  void dispatch(getCustomEmojiForReaction(data.emoji_name));
  if (!isReactionUnderway(data)) dispatch({ type: PostTypes.RECEIVED_REACTION, data });
};

export const handleReactionRemoved: EventAction = (frame) => (dispatch) => {
  const data = recordOf<ReactionRecord>(frame, 'reaction');
  if (!isReactionUnderway(data)) dispatch({ type: PostTypes.REACTION_DELETED, data });
};

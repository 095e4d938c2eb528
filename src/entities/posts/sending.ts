import { FileTypes, PostTypes } from '@/client/action-types/posts';
import { batchActions } from '@/client/actions/batch';
import { forceLogoutIfNecessary, requestFailure } from '@/client/actions/helpers';
import type { StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { FileInfo, PostRecord } from '@/client/records';
import { type ActionError, isRefused, isSessionLost, toError } from '@/common/errors';
import { perSession } from '@/common/per-session';
import { getCurrentUserId } from '@/entities/base';
import { readMessageActions } from '@/entities/channels/counts';
import { forgetPicked } from '@/entities/files/picked';
import {
  EMPTY_POST,
  postRemoved,
  receivedNewPost,
  receivedPost,
  receivedPostOnBulletinDefault,
} from '@/entities/posts/received';
import { afterPainting } from '@/platform/painting';
import type { StoreState } from '@/store/state';

/** A post as its writer gives it. One that failed is sent again with its pending id. */
export type NewPost = Partial<PostRecord> & Pick<PostRecord, 'channel_id'>;

/** Refusals after which it makes no sense to send the post again. */
const FINAL_REFUSALS: readonly (string | undefined)[] = [
  'api.post.create_post.root_id.app_error',
  'api.post.create_post.default_channel_read_only',
  'plugin.message_will_be_posted.dismiss_post',
];

/** Whoever has tried again in vain is told why, and is not left with a post that can only be tried again. */
const isFinal = (error: ActionError, { failed = false }: NewPost): boolean =>
  FINAL_REFUSALS.includes(error.server_error_id) || (failed && isRefused(error) && !isSessionLost(error));

export const receivedFiles = (postId: string, data: FileInfo[]) => ({
  type: FileTypes.RECEIVED_FILES_FOR_POST,
  postId,
  data,
});

function isBoard(state: StoreState, channelId: string): boolean {
  const { channels, subscribedChannels } = state.entities.channels;
  return (channels[channelId] ?? subscribedChannels[channelId])?.type === General.BB_CHANNEL;
}

let lastSentAt = 0;

/** The server takes two posts with one id for the same post, so the time in it never comes twice. */
export function newPendingId(state: StoreState, now: number): string {
  lastSentAt = Math.max(now, lastSentAt + 1);
  return `${getCurrentUserId(state)}:${lastSentAt}`;
}

/** Whether the server has the post already: the answer to an earlier try was lost, but the post itself came back. */
function isSent(state: StoreState, pendingPostId: string): boolean {
  const { posts } = state.entities.posts;
  for (const id in posts) {
    if (id !== pendingPostId && posts[id]?.pending_post_id === pendingPostId) return true;
  }
  return false;
}

/** What is sent, and the copy that shows at once. */
export function buildCopies(state: StoreState, post: NewPost, pendingPostId: string, now: number) {
  const { id, failed: _failed, ...given } = post;
  const sent = {
    ...given,
    // A copy that was taken from the screen has the pending id for its own.
    ...(id && id !== pendingPostId ? { id } : {}),
    pending_post_id: pendingPostId,
    create_at: 0,
    update_at: now,
  };
  const earlier = state.entities.posts.posts[pendingPostId];
  const pending: PostRecord = {
    ...EMPTY_POST,
    user_id: getCurrentUserId(state),
    ...given,
    id: pendingPostId,
    pending_post_id: pendingPostId,
    create_at: now,
    // Newer than the failed copy, whose place it takes.
    update_at: Math.max(now, (earlier?.update_at ?? 0) + 1),
  };
  return { sent, pending };
}

/** So long a post holds up the next one. */
const PATIENCE = 3000;
type Queue = { previous: Promise<void> };
const queue = perSession((): Queue => ({ previous: Promise.resolve() }));

/** On a shaky line requests overtake each other, and what is written in several messages would arrive mixed up. */
async function sendInTurn(post: Partial<PostRecord>, own: Queue): Promise<PostRecord> {
  const turn = own.previous;
  let letNextGo = () => {};
  own.previous = new Promise((resolve) => {
    letNextGo = resolve;
  });
  await turn;
  // Somebody else may be signed in by now. Nor does the answer to a request come that the sign-out has ended.
  if (own !== queue.current) return new Promise<never>(() => {});
  const timer = setTimeout(letNextGo, PATIENCE);
  try {
    return await Client4.createPost(post);
  } finally {
    clearTimeout(timer);
    letNextGo();
  }
}

/**
 * Sends a post. It shows at once under its pending id, until the server's copy takes its place or it is marked as
 * failed; so this answers the same either way. What changes in the store with it, such as the text that it was written
 * in, comes `alongside`: all of it is drawn in one go.
 */
export const createPost =
  (post: NewPost, files: FileInfo[] = [], alongside: StoreAction[] = []): Thunk<true> =>
  async (dispatch, getState) => {
    const state = getState();
    const ownQueue = queue.current;
    const now = Date.now();
    const pendingPostId = post.pending_post_id || newPendingId(state, now);
    if (state.entities.posts.pendingPostIds.includes(pendingPostId)) return { data: true };
    if (post.pending_post_id && isSent(state, pendingPostId)) {
      const copy = state.entities.posts.posts[pendingPostId];
      if (copy) dispatch(postRemoved(copy));
      return { data: true };
    }

    // A post that is sent again knows its files only by their ids, and the server has them even if the store has not.
    const held = state.entities.files.files;
    const attached = files.length ? files : (post.file_ids ?? []).flatMap((id) => held[id] ?? []);
    const given = files.length ? { ...post, file_ids: files.map((file) => file.id) } : post;
    const { sent, pending } = buildCopies(state, given, pendingPostId, now);
    const begin = attached.length ? [receivedFiles(pendingPostId, attached)] : [];
    dispatch(batchActions([...begin, receivedNewPost(pending), ...alongside], 'BATCH_CREATE_POST_INIT'));
    await new Promise<void>(afterPainting);

    let created: PostRecord;
    try {
      created = await sendInTurn(sent, ownQueue);
    } catch (thrown) {
      const error = toError(thrown);
      const failed = { ...pending, failed: true, update_at: Math.max(Date.now(), pending.update_at + 1) };
      const outcome = isFinal(error, post) ? postRemoved(failed) : receivedPost(failed);
      const failure = requestFailure(PostTypes.CREATE_POST_FAILURE, error);
      dispatch(batchActions([failure, outcome], 'BATCH_CREATE_POST_FAILED'));
      forceLogoutIfNecessary(error, dispatch, getState);
      return { data: true };
    }

    const isBulletin = !created.root_id && isBoard(getState(), created.channel_id);
    const success: StoreAction[] = [
      receivedPost(created),
      ...(isBulletin ? [receivedPostOnBulletinDefault(created)] : []),
      { type: PostTypes.CREATE_POST_SUCCESS },
      ...readMessageActions(post.channel_id, 1),
      receivedFiles(created.id, created.metadata?.files ?? attached),
    ];
    dispatch(batchActions(success, 'BATCH_CREATE_POST'));
    if (created.metadata?.files) void forgetPicked(attached);
    return { data: true };
  };

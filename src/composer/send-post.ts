import type { StoreAction, Thunk } from '@/client/actions/types';
import type { FileInfo } from '@/client/records';
import { type ActionError, toError } from '@/common/errors';
import { createPost, type NewPost } from '@/entities/posts/sending';
import { replyPostAction } from '@/shell/chat/post';
import type { StoreState } from '@/store/state';

const isKnown = ({ entities }: StoreState, pendingId: string): boolean =>
  Object.values(entities.posts.posts).some((post) => post?.id === pendingId || post?.pending_post_id === pendingId);

/** Why the server will never take a post, which is gone from the lists then. */
export function getRefusal(state: StoreState, pendingId: string): ActionError | undefined {
  const { status, error } = state.requests.posts.createPost;
  return status === 'failure' && !isKnown(state, pendingId) ? toError(error) : undefined;
}

/**
 * Sends a post, which ends the answer that was being written. One that fails stays in the list to be tried again; one
 * that the server will never take is gone from it, and only then this answers an error.
 */
export const sendPost =
  (post: NewPost, files: FileInfo[], alongside: StoreAction[]): Thunk<true> =>
  async (dispatch, getState) => {
    const before = getState().entities.posts.pendingPostIds;
    const sending = dispatch(createPost(post, files, alongside));
    void dispatch(replyPostAction(null));
    const pendingId = getState().entities.posts.pendingPostIds.find((id) => !before.includes(id));
    await sending;

    const refusal = pendingId && getRefusal(getState(), pendingId);
    return refusal ? { error: refusal } : { data: true };
  };

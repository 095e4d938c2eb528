import type { PlainThunk } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import { showPostOptions } from '@/posts/post-sheets';

/** Opens the options of a bulletin or of a comment on one. */
export const showBulletinOptions =
  (post: PostRecord): PlainThunk =>
  (dispatch, getState) => {
    const isMyPost = post.user_id === getCurrentUserId(getState());
    // A bulletin is deleted by its author only.
    const isDeletable = isMyPost || post.root_id !== '';
    dispatch(showPostOptions(post, { isBulletin: true }, isDeletable));
  };

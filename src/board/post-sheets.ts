import type { PlainThunk } from '@/client/actions/types';
import { NavigationTypes } from '@/client/constants/navigation';
import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { EventEmitter } from '@/common/events';
import { isArchivedChannel } from '@/entities/channels/helpers';
import { getAllChannels, getCurrentChannelId, isChannelReadOnlyById } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { createPost, removePost } from '@/entities/posts/actions';
import { canDeletePost, isPostEphemeral, isSystemMessage } from '@/entities/posts/helpers';
import { isAdmin, isSystemAdmin } from '@/entities/roles/helpers';
import { getCurrentTeamId } from '@/entities/teams/selectors';
import { getCurrentUserId, getCurrentUserRoles } from '@/entities/users/selectors';
import { dismiss } from '@/platform/keyboard';
import { getCachedConfig } from '@/platform/managedConfig';
import { getSendingState } from '@/posts/row/usePostBodyBinding';
import { showModalOverCurrentContext } from '@/shell/navigation';
import type { StoreState } from '@/store/state';

// What can be done with a bulletin or a comment on it.

function mayDelete(state: StoreState, post: PostRecord): boolean {
  const channel = getAllChannels(state)[post.channel_id];
  if (!channel || isArchivedChannel(channel)) return false;
  const roles = getCurrentUserRoles(state);
  return canDeletePost(
    state,
    getConfig(state),
    getCurrentTeamId(state),
    getCurrentChannelId(state),
    getCurrentUserId(state),
    post,
    isAdmin(roles),
    isSystemAdmin(roles),
  );
}

/** Opens the options of a post. One that has not been sent yet has none. `inputs` go to the sheet as they are. */
export const showPostOptions =
  (post: PostRecord, inputs: object = {}): PlainThunk =>
  (_dispatch, getState) => {
    const state = getState();
    const isMyPost = post.user_id === getCurrentUserId(state);
    // A bulletin is deleted by its author only.
    const canDelete = mayDelete(state, post) && (isMyPost || post.root_id !== '');
    const isSystem = isSystemMessage(post);
    const hasBeenDeleted = post.state === Posts.POST_DELETED;
    if (getSendingState(post, Date.now()) !== 'sent' || isPostEphemeral(post)) return;
    if (isSystem && (!canDelete || hasBeenDeleted)) return;

    dismiss();
    requestAnimationFrame(() => {
      void showModalOverCurrentContext('PostOptions', {
        canDelete,
        channelIsReadOnly: isChannelReadOnlyById(state, post.channel_id),
        hasBeenDeleted,
        isSystemMessage: isSystem,
        post,
        isMyPost,
        managedConfig: getCachedConfig(),
        isBulletin: true,
        ...inputs,
      });
    });
  };

const DELETE_COLOR = '#CC3239';

/** Asks what to do with a post that could not be sent: another try, or nothing more. */
export const showRetrySheet =
  (post: PostRecord): PlainThunk =>
  (dispatch) => {
    const closing = (act: () => unknown) => () => {
      EventEmitter.emit(NavigationTypes.NAVIGATION_CLOSE_MODAL);
      act();
    };
    // With its pending id it takes the place of the copy that failed.
    const { id: _id, failed: _failed, ...copy } = post;
    void showModalOverCurrentContext('OptionsModal', {
      title: { id: 'mobile.post.failed_title', defaultMessage: 'Unable to send your message:' },
      items: [
        {
          text: { id: 'mobile.post.failed_retry', defaultMessage: 'Try Again' },
          action: closing(() => dispatch(createPost(copy))),
        },
        {
          text: { id: 'mobile.post.failed_delete', defaultMessage: 'Delete Message' },
          textStyle: { color: DELETE_COLOR },
          action: closing(() => dispatch(removePost(post))),
        },
      ],
    });
  };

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
import type { PostOptionsInputs } from '@/posts/options/shown-options';
import { getSendingState } from '@/posts/row/sending';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { openChannel } from '@/shell/open-channel';
import { replyPostAction } from '@/shell/views/post';
import type { StoreState } from '@/store/state';

/** Nothing can be deleted in an archived channel, nor in one that is not known. */
function mayDelete(state: StoreState, post: PostRecord): boolean {
  const channel = getAllChannels(state)[post.channel_id];
  if (!channel || isArchivedChannel(channel)) return false;
  const roles = getCurrentUserRoles(state);
  return canDeletePost(
    state,
    getConfig(state),
    channel.team_id || getCurrentTeamId(state),
    channel.id,
    getCurrentUserId(state),
    post,
    isAdmin(roles),
    isSystemAdmin(roles),
  );
}

/**
 * Opens the sheet with what can be done with a post. One that has not been sent yet has none. `inputs` go to the sheet
 * as they are; `isDeletable` tells whether this kind of post can be deleted at all.
 */
export const showPostOptions =
  (post: PostRecord, inputs: Partial<PostOptionsInputs> = {}, isDeletable = true): PlainThunk =>
  (_dispatch, getState) => {
    const state = getState();
    const canDelete = isDeletable && mayDelete(state, post);
    const isSystem = isSystemMessage(post);
    // A deleted post counts as ephemeral.
    if (getSendingState(post, Date.now()) !== 'sent' || isPostEphemeral(post) || (isSystem && !canDelete)) return;

    dismiss();
    requestAnimationFrame(() => {
      void showModalOverCurrentContext('PostOptions', {
        canDelete,
        channelIsReadOnly: isChannelReadOnlyById(state, post.channel_id),
        hasBeenDeleted: post.state === Posts.POST_DELETED,
        isSystemMessage: isSystem,
        post,
        managedConfig: getCachedConfig(),
        ...inputs,
      });
    });
  };

/** The `location` of posts that are shown round one that a link leads to. */
export const PERMALINK = 'permalink';

/** Begins an answer from where only the post is shown. */
export const replyInChannel =
  ({ id, channel_id }: PostRecord): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    await dispatch(openChannel(channel_id));
    if (getCurrentChannelId(getState()) === channel_id) await dispatch(replyPostAction(id));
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

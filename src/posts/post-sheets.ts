import type { PlainThunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { Posts } from '@/client/constants/posts';
import type { PostRecord } from '@/client/records';
import { EventEmitter } from '@/common/events';
import { takeBack } from '@/composer/draft-actions';
import { takeBackBulletin } from '@/composer/new-bulletin';
import { getRefusal } from '@/composer/send-post';
import { getCurrentChannelId, getCurrentTeamId, getCurrentUserId } from '@/entities/base';
import { isArchivedChannel } from '@/entities/channels/helpers';
import { getAllChannels, getChannelOrTopic, isChannelReadOnlyById } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { createPost, removePost } from '@/entities/posts/actions';
import { canDeletePost, isPostEphemeral, isSystemMessage } from '@/entities/posts/helpers';
import { isAdmin, isSystemAdmin } from '@/entities/roles/helpers';
import { getCurrentUserRoles } from '@/entities/users/selectors';
import { createIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { getCachedConfig } from '@/platform/managedConfig';
import { afterPainting } from '@/platform/painting';
import type { PostOptionsInputs } from '@/posts/options/shown-options';
import { getSendingState } from '@/posts/row/sending';
import { alertErrorWithFallback } from '@/shell/alerts';
import { replyPostAction } from '@/shell/chat/post';
import { getCurrentLocale } from '@/shell/device/locale';
import { showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { openChannel } from '@/shell/open-channel';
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
    // It becomes the current channel once its messages show.
    await new Promise<void>(afterPainting);
    if (getCurrentChannelId(getState()) === channel_id) await dispatch(replyPostAction(id));
  };

const DELETE_COLOR = '#CC3239';

/** Sends a post once more. If the server will never take it, its text and files come back to where they were written. */
const sendAgain =
  (post: PostRecord): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { channel_id: channelId, file_ids = [], message, pending_post_id, root_id, title = '' } = post;
    const before = getState();
    const files = file_ids.flatMap((id) => before.entities.files.files[id] ?? []);
    // Boards can be read from outside, and are not always known then. A private channel is forgotten by whoever leaves.
    const channel = getChannelOrTopic(before, channelId);
    const isOnBoard = !channel || channel.type === General.BB_CHANNEL;
    // With its pending id it takes the place of the copy that failed.
    await dispatch(createPost(post));

    const state = getState();
    const refusal = getRefusal(state, pending_post_id);
    if (!refusal) return;
    const attached = files.map((file) => ({ localPath: '', ...file, clientId: file.id }));
    if (isOnBoard && !root_id) dispatch(takeBackBulletin(title, message, attached));
    else dispatch(takeBack(isOnBoard ? { channelId, rootId: root_id } : { channelId }, message, attached));
    alertErrorWithFallback(createIntl(getCurrentLocale(state)), refusal, { id: 'mobile.flash_message.oops' });
  };

/** Asks what to do with a post that could not be sent: another try, or nothing more. */
export const showRetrySheet =
  (post: PostRecord): PlainThunk =>
  (dispatch) => {
    const closing = (act: () => unknown) => () => {
      EventEmitter.emit('NAVIGATION_CLOSE_MODAL');
      act();
    };
    void showModalOverCurrentContext('OptionsModal', {
      items: [
        {
          text: { id: 'mobile.post.failed_retry' },
          action: closing(() => dispatch(sendAgain(post))),
        },
        {
          text: { id: 'mobile.post.failed_delete' },
          textStyle: { color: DELETE_COLOR },
          action: closing(() => dispatch(removePost(post))),
        },
      ],
    });
  };

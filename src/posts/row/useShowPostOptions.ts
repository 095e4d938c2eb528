import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { isArchivedChannel } from '@/entities/channels/helpers';
import { getAllChannels, getCurrentChannelId } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { canDeletePost } from '@/entities/posts/helpers';
import { isAdmin, isSystemAdmin } from '@/entities/roles/helpers';
import { getCurrentTeamId } from '@/entities/teams/selectors';
import { getCurrentUserId, getCurrentUserRoles } from '@/entities/users/selectors';
import { dismiss } from '@/platform/keyboard';
import type { PostBodyProps } from '@/posts/row/PostBody';
import type { usePostBodyBinding } from '@/posts/row/usePostBodyBinding';
import { showModalOverCurrentContext } from '@/shell/navigation';
import { replyPostAction } from '@/shell/views/post';
import type { StoreState } from '@/store/state';

/** Nothing can be deleted in an archived channel, nor in one that is not known. */
function mayDelete(state: StoreState, post: PostBodyProps['post']): boolean {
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

/** Opens the sheet with what can be done with a post. One that has not been sent yet has none. */
export function useShowPostOptions(
  { post, channelIsReadOnly, isFlagged, managedConfig, location }: PostBodyProps,
  { isSystem, isEphemeral, hasBeenDeleted, sending }: ReturnType<typeof usePostBodyBinding>,
): () => void {
  const dispatch = useDispatch<Dispatch>();
  return () => {
    const canDelete = dispatch((_: Dispatch, getState: () => StoreState) => mayDelete(getState(), post));
    if (sending !== 'sent' || isEphemeral || (isSystem && !canDelete)) return;
    dismiss();
    requestAnimationFrame(() => {
      void showModalOverCurrentContext('PostOptions', {
        canDelete,
        channelIsReadOnly,
        hasBeenDeleted,
        isFlagged,
        isSystemMessage: isSystem,
        post,
        managedConfig,
        location,
        handleReplyPost: (rootId: string) => dispatch(replyPostAction(rootId)),
      });
    });
  };
}

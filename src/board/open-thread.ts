import type { PlainThunk } from '@/client/actions/types';
import { selectPost } from '@/entities/posts/actions';
import { getPost } from '@/entities/posts/selectors';
import { dismiss } from '@/platform/keyboard';
import { loadThreadIfNecessary } from '@/shell/chat/channel-posts';
import { goToScreen } from '@/shell/navigation/navigation';

/**
 * Opens a bulletin with its comments, at the given one. The screen shows what the store has while the rest is coming.
 */
export const openThread =
  (rootId: string, channelId: string, commentId?: string): PlainThunk =>
  (dispatch, getState) => {
    dismiss();
    // A bulletin that is not there at all is loaded by the screen, which tells whoever waits for it how that ended.
    if (getPost(getState(), rootId)) void dispatch(loadThreadIfNecessary(rootId));
    void dispatch(selectPost(rootId));
    requestAnimationFrame(() => void goToScreen('BulletinDetail', '', { channelId, rootId, commentId }));
  };

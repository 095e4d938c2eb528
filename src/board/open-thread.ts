import type { PlainThunk } from '@/client/actions/types';
import { selectPost } from '@/entities/posts/actions';
import { dismiss } from '@/platform/keyboard';
import { loadThreadIfNecessary } from '@/shell/chat/channel-posts';
import { goToScreen } from '@/shell/navigation/navigation';

/**
 * Opens a bulletin with its comments, at the given one. The screen shows what the store has while the rest is coming.
 */
export const openThread =
  (rootId: string, channelId: string, commentId?: string): PlainThunk =>
  (dispatch) => {
    dismiss();
    // The screen joins this load, and tells how it ended.
    void dispatch(loadThreadIfNecessary(rootId));
    void dispatch(selectPost(rootId));
    requestAnimationFrame(() => void goToScreen('BulletinDetail', '', { channelId, rootId, commentId }));
  };

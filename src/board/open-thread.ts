import type { PlainThunk } from '@/client/actions/types';
import { selectPost } from '@/entities/posts/actions';
import { dismiss } from '@/platform/keyboard';
import { goToScreen } from '@/shell/navigation';
import { loadThreadIfNecessary } from '@/shell/views/channel-posts';

/** Opens a bulletin with its comments. The screen shows what the store has while the rest is coming. */
export const openThread =
  (rootId: string, channelId: string): PlainThunk =>
  (dispatch) => {
    dismiss();
    void dispatch(loadThreadIfNecessary(rootId));
    void dispatch(selectPost(rootId));
    requestAnimationFrame(() => void goToScreen('BulletinDetail', '', { channelId, rootId }));
  };

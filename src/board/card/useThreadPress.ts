import { useDispatch } from 'react-redux';
import { openThread } from '@/board/open-thread';
import type { Dispatch } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { usePreventDoubleTap } from '@/common/timing';
import { isPostPendingOrFailed } from '@/entities/posts/helpers';
import { TelemetryRecorder } from '@/shell/reports/telemetry';

/** Opens a bulletin with its comments, unless it is still on its way. */
export function useThreadPress(post: PostRecord): () => void {
  const dispatch = useDispatch<Dispatch>();
  return usePreventDoubleTap(() => {
    if (isPostPendingOrFailed(post)) return;
    TelemetryRecorder.start(['bulletin_detail_list:thread']);
    dispatch(openThread(post.root_id || post.id, post.channel_id));
  });
}

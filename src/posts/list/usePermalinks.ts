import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { useSteady } from '@/common/useSteady';
import { handlePermalinkPress } from '@/shell/links/links';
import { TelemetryRecorder } from '@/shell/reports/telemetry';

/** What a list gives its rows for links to posts. It is the same function for good, so that no row is drawn again. */
export function usePermalinks(
  onPermalinkPress?: (postId: string, fromList: true) => void,
): (postId: string, teamName: string) => void {
  const dispatch = useDispatch<Dispatch>();
  return useSteady((postId, teamName) => {
    if (!onPermalinkPress) {
      dispatch(handlePermalinkPress(postId, teamName));
      return;
    }
    TelemetryRecorder.start(['post_list:permalink']);
    onPermalinkPress(postId, true);
  });
}

import { useCallback, useEffect, useRef } from 'react';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { handlePermalinkPress } from '@/shell/links/links';
import { TelemetryRecorder } from '@/shell/reports/telemetry';

/** What a list gives its rows for links to posts. It is the same function for good, so that no row is drawn again. */
export function usePermalinks(
  onPermalinkPress?: (postId: string, fromList: true) => void,
): (postId: string, teamName: string) => void {
  const dispatch = useDispatch<Dispatch>();
  const latest = useRef(onPermalinkPress);
  useEffect(() => {
    latest.current = onPermalinkPress;
  });
  return useCallback(
    (postId: string, teamName: string) => {
      if (!latest.current) {
        dispatch(handlePermalinkPress(postId, teamName));
        return;
      }
      TelemetryRecorder.start(['post_list:permalink']);
      latest.current(postId, true);
    },
    [dispatch],
  );
}

import { useEffect, useRef } from 'react';
import { AppState } from 'react-native';
import type { NotifyProps } from '@/client/records';
import { deepEqual } from '@/common/objects';
import { useSteady } from '@/common/useSteady';
import { wasConnected } from '@/platform/connectivity';
import { onPageClosed } from '@/platform/leaving';
import { isAtDesk } from '@/platform/touch/at-desk';
import { inBrowser } from '@/ui/touch/environment';

/** Whoever only looks something up in another tab is back by then. A phone may end the browser meanwhile. */
const LOOKING_UP = 60_000;

/**
 * Hands back what was changed on a page, for when it is left. That may never happen once the app is out of sight, so it is
 * done then, too. With `isWritten` it waits a while at a desk, since the text may be only half written.
 */
export function useHandBack(
  changes: NotifyProps,
  onBack: (changes: NotifyProps) => Promise<boolean>,
  isWritten = false,
): () => void {
  const given = useRef<{ changes: NotifyProps; isSettled: boolean }>(undefined);
  const handBack = useSteady((triesAgain: boolean) => {
    const { current } = given;
    // What could not be saved while the app was out of sight is tried again with a connection, and when the page is left.
    if (current && deepEqual(changes, current.changes) && (current.isSettled || !triesAgain)) return;
    const next = { changes, isSettled: true };
    given.current = next;
    void onBack(changes).then((isSettled) => {
      next.isSettled = isSettled;
    });
  });
  const leave = useSteady(() => handBack(true));
  useEffect(() => {
    let waiting: ReturnType<typeof setTimeout> | undefined;
    const hide = () => handBack(wasConnected());
    const hiding = AppState.addEventListener('change', (state) => {
      clearTimeout(waiting);
      if (state === 'active') return;
      if (isWritten && isAtDesk()) waiting = setTimeout(hide, LOOKING_UP);
      else hide();
    });
    const stop = inBrowser ? onPageClosed(leave) : undefined;
    return () => {
      clearTimeout(waiting);
      hiding.remove();
      stop?.();
    };
  }, [handBack, leave, isWritten]);
  return leave;
}

import { useEffect, useRef } from 'react';
import { AppState } from 'react-native';
import type { NotifyProps } from '@/client/records';
import { deepEqual } from '@/common/objects';
import { useSteady } from '@/common/useSteady';
import { onPageClosed } from '@/platform/leaving';
import { inBrowser } from '@/ui/touch/environment';

/** Whoever only looks something up in another tab is back by then. */
const LOOKING_UP = 60_000;

/**
 * Hands back what was changed on a page, for when it is left. That may never happen once the app is out of sight, so it is
 * done then, too. In the browser it waits a while, since an automatic reply may be only half written.
 */
export function useHandBack(changes: NotifyProps, onBack: (changes: NotifyProps) => Promise<boolean>): () => void {
  const given = useRef<NotifyProps>(undefined);
  const handBack = useSteady(() => {
    if (deepEqual(changes, given.current)) return;
    given.current = changes;
    // What could not be saved while the app was out of sight is tried again when the page is left.
    void onBack(changes).then((isSettled) => {
      if (!isSettled && given.current === changes) given.current = undefined;
    });
  });
  useEffect(() => {
    let waiting: ReturnType<typeof setTimeout> | undefined;
    const hiding = AppState.addEventListener('change', (state) => {
      clearTimeout(waiting);
      if (state === 'active') return;
      if (inBrowser) waiting = setTimeout(handBack, LOOKING_UP);
      else handBack();
    });
    const stop = inBrowser ? onPageClosed(handBack) : undefined;
    return () => {
      clearTimeout(waiting);
      hiding.remove();
      stop?.();
    };
  }, [handBack]);
  return handBack;
}

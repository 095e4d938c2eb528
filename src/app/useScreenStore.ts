import { useLayoutEffect, useState } from 'react';
import type { Store } from 'redux';
import { useIsCovered } from '@/platform/navigation';

/**
 * The store as the views of one screen hear of it: only when something has changed, and not while another screen covers
 * theirs. They catch up before their screen is painted again.
 */
export function useScreenStore(store: Store): Store {
  const isCovered = useIsCovered();
  const [screen] = useState(() => makeScreenStore(store));
  useLayoutEffect(() => screen.setCovered(isCovered), [screen, isCovered]);
  return screen.store;
}

function makeScreenStore(store: Store) {
  const catchUps = new Set<() => void>();
  let isCovered = false;
  return {
    store: {
      ...store,
      subscribe(listener: () => void) {
        let heardOf = store.getState();
        const catchUp = () => {
          const state = store.getState();
          if (isCovered || state === heardOf) return;
          heardOf = state;
          listener();
        };
        const stop = store.subscribe(catchUp);
        catchUps.add(catchUp);
        return () => {
          stop();
          catchUps.delete(catchUp);
        };
      },
    },
    setCovered(next: boolean) {
      isCovered = next;
      for (const catchUp of [...catchUps]) catchUp();
    },
  };
}

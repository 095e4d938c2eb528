import { useMemo, useRef } from 'react';
import type { Store } from 'redux';
import { useScreen } from '@/platform/navigation';

const STEP = 400;

/**
 * The store as one screen hears of it. A covered screen follows in steps, so that the one above it has the processor
 * for itself while a lot changes.
 */
export function useScreenStore(store: Store): Store {
  const isCovered = useRef(false);
  useScreen({
    screenDidAppear: () => {
      isCovered.current = false;
    },
    screenDidDisappear: () => {
      isCovered.current = true;
    },
  });
  return useMemo(
    () => ({
      ...store,
      subscribe(listener) {
        let timer: ReturnType<typeof setTimeout> | undefined;
        const tell = () => {
          clearTimeout(timer);
          timer = undefined;
          listener();
        };
        const stop = store.subscribe(() => {
          if (isCovered.current) timer ??= setTimeout(tell, STEP);
          else tell();
        });
        return () => {
          clearTimeout(timer);
          stop();
        };
      },
    }),
    [store],
  );
}

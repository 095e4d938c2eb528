import { useCallback, useRef } from 'react';

/** The same function at each drawing, which does what the newest handler does. Whoever gets it need not be drawn again. */
export function useSteady<A extends unknown[], R>(handler: (...args: A) => R): (...args: A) => R {
  const newest = useRef(handler);
  newest.current = handler;
  return useCallback((...args: A) => newest.current(...args), []);
}

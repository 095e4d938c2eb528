import { useCallback, useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import type { StoreState } from '@/store/state';

/**
 * Loads once, and after a failure again with the next connection. `load` answers whether it has succeeded. What comes
 * back loads anew, for when there is something new.
 */
export function useLoadOnce(load: () => Promise<boolean>): () => Promise<void> {
  const lastConnectAt = useSelector((state: StoreState) => state.websocket.lastConnectAt);
  const loaded = useRef<typeof load>(undefined);
  const reload = useCallback(async () => {
    loaded.current = undefined;
    if (await load()) loaded.current = load;
  }, [load]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new connection is a reason to try again
  useEffect(() => {
    if (loaded.current !== load) void reload();
  }, [load, reload, lastConnectAt]);
  return reload;
}

import { useEffect, useRef } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { StoreState } from '@/store/state';

/** Loads again what could not be loaded, once there is a new connection. */
export function useRetryWhenConnected(loadPosts: () => void): void {
  const store = useStore<StoreState>();
  const lastConnectAt = useSelector((state: StoreState) => state.websocket.lastConnectAt);
  const lastSeen = useRef(lastConnectAt);
  useEffect(() => {
    if (lastSeen.current === lastConnectAt) return;
    lastSeen.current = lastConnectAt;
    if (store.getState().views.channel.retryFailed) loadPosts();
  }, [store, lastConnectAt, loadPosts]);
}

import { useEffect, useRef } from 'react';
import { useSelector, useStore } from 'react-redux';
import { getListState } from '@/shell/chat/selectors';
import type { StoreState } from '@/store/state';

/** Loads the posts of a list again that could not be loaded, once there is a new connection. */
export function useRetryWhenConnected(channelId: string, loadPosts: () => void): void {
  const store = useStore<StoreState>();
  const lastConnectAt = useSelector((state: StoreState) => state.websocket.lastConnectAt);
  const lastSeen = useRef(lastConnectAt);
  useEffect(() => {
    if (lastSeen.current === lastConnectAt) return;
    lastSeen.current = lastConnectAt;
    if (getListState(store.getState(), channelId).failed) loadPosts();
  }, [store, channelId, lastConnectAt, loadPosts]);
}

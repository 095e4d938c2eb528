import { useCallback, useSyncExternalStore } from 'react';
import { useStore } from 'react-redux';
import { isPendingPost } from '@/entities/posts/helpers';
import { getPostIdsInChannel } from '@/entities/posts/selectors';
import { getCurrentUserId } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

const STEP = 120;

/**
 * The posts of the open channel. When many come at once, the list is drawn in steps, so that whoever is typing does not
 * notice. The user's own message never waits.
 */
export function useCurrentPostIds(channelId: string) {
  const store = useStore<StoreState>();
  const subscribe = useCallback(
    (onChange: () => void) => {
      let told = getPostIdsInChannel(store.getState(), channelId);
      let toldAt = 0;
      let timer: ReturnType<typeof setTimeout> | undefined;
      const tell = () => {
        clearTimeout(timer);
        timer = undefined;
        told = getPostIdsInChannel(store.getState(), channelId);
        toldAt = Date.now();
        onChange();
      };
      const stop = store.subscribe(() => {
        const state = store.getState();
        const postIds = getPostIdsInChannel(state, channelId);
        if (postIds === told) return;
        const wait = toldAt + STEP - Date.now();
        if (wait <= 0 || isPendingPost(postIds?.[0] ?? '', getCurrentUserId(state))) tell();
        else timer ??= setTimeout(tell, wait);
      });
      return () => {
        clearTimeout(timer);
        stop();
      };
    },
    [store, channelId],
  );
  return useSyncExternalStore(subscribe, () => getPostIdsInChannel(store.getState(), channelId));
}

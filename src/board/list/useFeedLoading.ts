import { useCallback, useEffect, useRef } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getRecentPostsChunkInChannel } from '@/entities/posts/selectors';
import { useRetryWhenConnected } from '@/posts/list/useRetryWhenConnected';
import { increasePostVisibilityPerPage, loadPostsIfNecessaryWithRetry } from '@/shell/chat/channel-posts';
import { getListState } from '@/shell/chat/selectors';
import type { StoreState } from '@/store/state';

/** Whether what the store has was loaded over the present connection; what is older may have changed. */
function isUpToDate(state: StoreState, channelId: string): boolean {
  const block = getRecentPostsChunkInChannel(state, channelId);
  const loadedAt = state.views.channel.lastGetPosts[channelId] ?? 0;
  return Boolean(block) && !block?.stored && loadedAt >= (state.websocket.lastConnectAt || 0);
}

/**
 * Loads the posts of a feed when it is shown, and further pages when they are asked for: one at a time and no further
 * than there are any. After a failure the next call tries again.
 */
export function useFeedLoading(channelId: string) {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  // Each feed has a guard of its own, so that a late answer says nothing of the feed that is shown by then.
  const guard = useRef({ channelId, isSet: false });
  if (guard.current.channelId !== channelId) guard.current = { channelId, isSet: false };

  const loadPosts = useCallback(() => void dispatch(loadPostsIfNecessaryWithRetry(channelId)), [dispatch, channelId]);

  useEffect(() => {
    if (channelId && !isUpToDate(store.getState(), channelId)) loadPosts();
  }, [store, channelId, loadPosts]);

  // Whoever is taken out of a topic loses its posts, and can still read it.
  const isLoaded = useSelector((state: StoreState) => Boolean(getRecentPostsChunkInChannel(state, channelId)));
  const loadedId = useRef('');
  useEffect(() => {
    if (isLoaded) loadedId.current = channelId;
    else if (loadedId.current === channelId) loadPosts();
  }, [channelId, loadPosts, isLoaded]);

  useRetryWhenConnected(channelId, loadPosts);

  const loadMorePostsBottom = useCallback(() => {
    const own = guard.current;
    // The page numbers count from a first page that is not there yet.
    if (own.isSet || getRecentPostsChunkInChannel(store.getState(), channelId)?.stored) return;
    own.isSet = true;
    void dispatch(increasePostVisibilityPerPage(channelId)).then((hasMore) => {
      own.isSet = !hasMore && !getListState(store.getState(), channelId).failed;
    });
  }, [dispatch, store, channelId]);

  const handleRefresh = useCallback(() => {
    guard.current = { channelId, isSet: false };
  }, [channelId]);

  return { loadPosts, loadMorePostsBottom, handleRefresh };
}

import { memo, useCallback, useEffect, useRef } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getPostIdsInChannel } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { dismiss } from '@/platform/keyboard';
import { AnnouncementBanner } from '@/posts/banner/AnnouncementBanner';
import { ChannelIntro } from '@/posts/list/ChannelIntro';
import { LoadMorePosts } from '@/posts/list/LoadMorePosts';
import { PostList } from '@/posts/list/PostList';
import { RetryBarIndicator } from '@/posts/list/RetryBarIndicator';
import { SpokenPost } from '@/posts/list/SpokenPost';
import { useFirstPosts } from '@/posts/list/useFirstPosts';
import { useRetryWhenConnected } from '@/posts/list/useRetryWhenConnected';
import { increasePostVisibility, loadPostsIfNecessaryWithRetry } from '@/shell/chat/channel-posts';
import { loadTimeCounters } from '@/shell/reports/telemetry';
import { recordLoadTime } from '@/shell/root-actions';
import type { StoreState } from '@/store/state';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type ChannelPostListProps = {
  channelId: string;
  /** The newest first. */
  postIds?: readonly string[] | null;
  lastViewedAt?: number;
  /** Whether the server may have older posts. */
  loadMorePostsVisible: boolean;
  refreshing: boolean;
  channelRefreshingFailed?: boolean;
  /** Called when an empty list has got posts. */
  updateNativeScrollView?: () => void;
};

const goToThread = () => dismiss();

/** The posts of the open channel, with what loads more of them and what tells of a failure. */
export const ChannelPostList = memo(function ChannelPostList({
  channelId,
  postIds,
  lastViewedAt,
  loadMorePostsVisible,
  refreshing,
  channelRefreshingFailed = false,
  updateNativeScrollView,
}: ChannelPostListProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const hasPosts = Boolean(postIds?.length);
  const { shownIds, showAll } = useFirstPosts(channelId, postIds, lastViewedAt);
  const loadOlderPosts = useLoadOlderPosts(channelId, postIds?.at(-1), loadMorePostsVisible);
  const loadMorePostsTop = showAll ?? loadOlderPosts;
  const mayHaveOlderPosts = loadMorePostsVisible || showAll !== undefined;

  const loadPostsRetry = useCallback(
    () => void dispatch(loadPostsIfNecessaryWithRetry(channelId)),
    [dispatch, channelId],
  );
  useRetryWhenConnected(channelId, loadPostsRetry);
  useSwitchTime(channelId);
  const hadPosts = useRef(hasPosts);
  useEffect(() => {
    if (hasPosts && !hadPosts.current) updateNativeScrollView?.();
    hadPosts.current = hasPosts;
  }, [hasPosts, updateNativeScrollView]);

  const renderFooter = useCallback(
    (isOldestDrawn: boolean) => {
      if (!channelId) return null;
      if (isOldestDrawn && !mayHaveOlderPosts) return <ChannelIntro channelId={channelId} />;
      return <LoadMorePosts channelId={channelId} loadMore={loadMorePostsTop} isAtEnd={isOldestDrawn} />;
    },
    [channelId, mayHaveOlderPosts, loadMorePostsTop],
  );

  return (
    <View style={style.container}>
      <View style={style.separator} />
      <AnnouncementBanner />
      {!hasPosts && channelRefreshingFailed ? (
        <FailedNetworkAction onRetry={loadPostsRetry} theme={theme} />
      ) : (
        <PostList
          postIds={shownIds}
          extraData={hasPosts}
          onLoadMoreUp={loadMorePostsTop}
          onPostPress={goToThread}
          renderReplies
          indicateNewMessages
          lastViewedAt={lastViewedAt}
          mayHaveOlderPosts={mayHaveOlderPosts}
          channelId={channelId}
          renderFooter={renderFooter}
          refreshing={refreshing}
          scrollViewNativeID={channelId}
        />
      )}
      <SpokenPost key={channelId} postIds={postIds} />
      <RetryBarIndicator channelId={channelId} />
    </View>
  );
});

/**
 * Loads the posts before the oldest one, one page at a time and no further than there are any. Another channel does not
 * wait for this one, and after a failure the next call tries again.
 */
function useLoadOlderPosts(channelId: string, oldest: string | undefined, hasMore: boolean): () => void {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const loading = useRef('');
  return useCallback(() => {
    // What is stored already shows first.
    const isAllShown = getPostIdsInChannel(store.getState(), channelId)?.at(-1) === oldest;
    if (!oldest || !isAllShown || !hasMore || loading.current === channelId) return;
    loading.current = channelId;
    void dispatch(increasePostVisibility(channelId, oldest)).then(() => {
      if (loading.current === channelId) loading.current = '';
    });
  }, [dispatch, store, channelId, oldest, hasMore]);
}

/** Reports how long the change to another channel took. */
function useSwitchTime(channelId: string): void {
  const dispatch = useDispatch<Dispatch>();
  const last = useRef(channelId);
  useEffect(() => {
    if (last.current === channelId) return;
    last.current = channelId;
    if (loadTimeCounters.channelSwitch) dispatch(recordLoadTime('Switch Channel', 'channelSwitch'));
  }, [dispatch, channelId]);
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  // The messages of others have the colour of the page.
  container: { backgroundColor: colors.layoutBottom, flex: 1 },
  separator: { backgroundColor: changeOpacity(colors.textDisabled, 0.2), height: 1 },
}));

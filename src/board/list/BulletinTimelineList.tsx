import { useMemo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { BulletinPostList, type BulletinPostListProps } from '@/board/list/BulletinPostList';
import { getUnsentBulletinIds } from '@/board/list/unsent';
import { useFeedLoading } from '@/board/list/useFeedLoading';
import { isSystemMessage } from '@/entities/posts/helpers';
import { getPost, getPostIdsInChannel } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { dismiss } from '@/platform/keyboard';
import { LoadMorePosts } from '@/posts/list/LoadMorePosts';
import { getListState } from '@/shell/chat/selectors';
import type { StoreState } from '@/store/state';
import { ChannelLoader } from '@/ui/placeholders/ChannelLoader';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';

export type BulletinTimelineListProps = Pick<
  BulletinPostListProps,
  'onScroll' | 'renderHeader' | 'showUserProfile' | 'stickyHeaderIndices' | 'ref'
> & {
  /** A board or a home feed; empty while it is not known yet. */
  channelId: string;
  /** Room for what lies over the list. */
  containerStyle?: StyleProp<ViewStyle>;
};

/** The bulletins of a board or home feed. The list loads them itself, page by page. */
export function BulletinTimelineList({ channelId, containerStyle, ...rest }: BulletinTimelineListProps) {
  const theme = useSelector(getTheme);
  const { failed, refreshing, hasMore } = useSelector((state: StoreState) => getListState(state, channelId));
  const loadedIds = useSelector((state: StoreState) => getPostIdsInChannel(state, channelId));
  const unsentIds = useSelector((state: StoreState) => getUnsentBulletinIds(state, channelId));
  const postIds = useMemo(
    () => (unsentIds.length ? [...unsentIds, ...(loadedIds ?? [])] : loadedIds),
    [loadedIds, unsentIds],
  );
  const { loadPosts, loadMorePostsBottom, handleRefresh } = useFeedLoading(channelId);

  const hasPosts = Boolean(postIds?.length);
  // That somebody has joined draws nothing on a board.
  const isBlank = useSelector(
    (state: StoreState) =>
      hasMore === false &&
      postIds?.every((id) => {
        const post = getPost(state, id);
        return post && isSystemMessage(post);
      }),
  );
  if (!hasPosts && failed) {
    return (
      <View style={[{ flex: 1 }, containerStyle]}>
        <FailedNetworkAction onRetry={loadPosts} theme={theme} />
      </View>
    );
  }
  return (
    <BulletinPostList
      {...rest}
      postIds={isBlank ? NO_POSTS : postIds}
      channelId={channelId}
      extraData={hasPosts}
      onLoadMoreUp={loadMorePostsBottom}
      onPostPress={dismiss}
      onRefresh={handleRefresh}
      refreshing={refreshing}
      renderFooter={() =>
        hasPosts && hasMore ? <LoadMorePosts channelId={channelId} loadMore={loadMorePostsBottom} /> : null
      }
      renderEmpty={loadedIds ? renderNothing : renderLoader}
      scrollViewNativeID={channelId}
      contentContainerStyle={containerStyle}
      refreshOffset={Number(StyleSheet.flatten(containerStyle)?.paddingTop ?? 0)}
    />
  );
}

const NO_POSTS: readonly string[] = [];
const renderLoader = () => <ChannelLoader height={400} channelIsLoading />;
const renderNothing = () => <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.BULLETIN} />;

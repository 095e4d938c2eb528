import { type ReactElement, type Ref, useCallback, useEffect, useImperativeHandle, useRef, useState } from 'react';
import type { FlatList, NativeScrollEvent, NativeSyntheticEvent, StyleProp, ViewStyle } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { BulletinPostCard, type BulletinPostCardProps } from '@/board/card/BulletinPostCard';
import type { Dispatch } from '@/client/actions/types';
import { EventEmitter } from '@/common/events';
import { getCurrentUserId } from '@/entities/base';
import { getPost } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { makeExtraData } from '@/posts/list/make-extra-data';
import { isCombinedUserActivityPost, isDateLine, isStartOfNewMessages } from '@/posts/list/row-ids';
import { useFeedScroll } from '@/posts/list/useFeedScroll';
import { useOpeningScroll } from '@/posts/list/useOpeningScroll';
import { usePermalinks } from '@/posts/list/usePermalinks';
import { useWayToNewest } from '@/posts/list/useWayToNewest';
import { refreshChannelWithRetry } from '@/shell/chat/channel-posts';
import type { StoreState } from '@/store/state';
import { readingColumn } from '@/ui/layout/columns';
import { List } from '@/ui/lists/List';

export type BulletinPostListHandle = { scrollToBottom(): void; getItemCount(): number };

export type BulletinPostListProps = Pick<BulletinPostCardProps, 'showUserProfile' | 'onHashtagPress'> & {
  /** The newest first. */
  postIds?: readonly string[] | null;
  /** Without it the list cannot be pulled to load it anew. */
  channelId?: string;
  /** Draws the rows anew when it changes; more posts are asked for while they do not fill the list. */
  extraData?: unknown;
  /** The row to begin with. */
  initialIndex?: number;
  /** Asked to load older posts, also several times in a row. */
  onLoadMoreUp?: () => void;
  onPostPress?: () => void;
  /** In place of opening the post over the screen. The second argument says that the list asks. */
  onPermalinkPress?: (postId: string, fromList: true) => void;
  onRefresh?: () => void;
  onScroll?: (offset: number) => void;
  refreshing?: boolean;
  renderHeader?: () => ReactElement | null;
  renderFooter?: () => ReactElement | null;
  renderEmpty?: () => ReactElement | null;
  scrollViewNativeID?: string;
  stickyHeaderIndices?: number[];
  contentContainerStyle?: StyleProp<ViewStyle>;
  /** The height of what lies over the start of the list. */
  refreshOffset?: number;
  ref?: Ref<BulletinPostListHandle>;
};

const NO_POSTS: readonly string[] = [];
/** Whoever is so near to the newest post follows new ones. */
const KEEP_POSITION = { minIndexForVisible: 0, autoscrollToTopThreshold: 60 };

const keyExtractor = (postId: string): string => postId;
const isPostId = (id: string): boolean =>
  !isStartOfNewMessages(id) && !isDateLine(id) && !isCombinedUserActivityPost(id);

/** Bulletins as cards, the newest at the top. */
export function BulletinPostList(props: BulletinPostListProps) {
  // A list that gets its first posts, or another channel, begins at the newest post.
  return <Cards key={`${props.channelId}-${Boolean(props.postIds?.length)}`} {...props} />;
}

function Cards({
  postIds,
  channelId,
  extraData,
  initialIndex = 0,
  onLoadMoreUp,
  onPostPress,
  onPermalinkPress,
  onRefresh,
  onScroll,
  refreshing = false,
  renderHeader,
  renderFooter,
  renderEmpty,
  scrollViewNativeID,
  stickyHeaderIndices,
  contentContainerStyle,
  refreshOffset,
  showUserProfile,
  onHashtagPress,
  ref,
}: BulletinPostListProps) {
  const ids = postIds ?? NO_POSTS;
  const dispatch = useDispatch<Dispatch>();
  const { colors } = useSelector(getTheme);
  const list = useRef<FlatList<string>>(null);
  const handlePermalinkPress = usePermalinks(onPermalinkPress);
  const opening = useOpeningScroll(list, { rowIds: ids, index: initialIndex });
  const scroll = useFeedScroll(onLoadMoreUp, Boolean(extraData));
  const [getExtraData] = useState(makeExtraData);

  const offset = useRef(0);
  const { goToNewest, showNewest, onScrolledByUser } = useWayToNewest(list, offset);
  useImperativeHandle(ref, () => ({ scrollToBottom: goToNewest, getItemCount: () => ids.length }));
  useShowWritten(ids[0], showNewest);

  const renderItem = useCallback(
    ({ item }: { item: string }) =>
      isPostId(item) ? (
        <BulletinPostCard
          postId={item}
          showUserProfile={showUserProfile}
          onHashtagPress={onHashtagPress}
          onPermalinkPress={handlePermalinkPress}
          onPress={onPostPress}
        />
      ) : null,
    [showUserProfile, onHashtagPress, handlePermalinkPress, onPostPress],
  );

  const handleScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    scroll.onScroll(event);
    offset.current = event.nativeEvent.contentOffset.y;
    onScroll?.(offset.current);
  };
  const handleScrollBeginDrag = () => {
    opening.onScrolledByUser();
    onScrolledByUser();
  };
  const handleRefresh = () => {
    if (channelId) void dispatch(refreshChannelWithRetry(channelId));
    onRefresh?.();
  };

  return (
    <List
      ref={list}
      testID="bulletin-list"
      data={ids}
      extraData={getExtraData(channelId, extraData)}
      keyExtractor={keyExtractor}
      renderItem={renderItem}
      ListHeaderComponent={renderHeader?.()}
      ListFooterComponent={renderFooter?.()}
      ListEmptyComponent={renderEmpty?.()}
      initialNumToRender={15}
      maxToRenderPerBatch={16}
      removeClippedSubviews
      contentContainerStyle={[readingColumn, { flexGrow: 1, backgroundColor: colors.layoutTop }, contentContainerStyle]}
      keyboardDismissMode="interactive"
      keyboardShouldPersistTaps="handled"
      maintainVisibleContentPosition={KEEP_POSITION}
      nativeID={scrollViewNativeID}
      nestedScrollEnabled
      onContentSizeChange={(width, height) => {
        scroll.onContentSizeChange(width, height);
        if (height) opening.onContent();
      }}
      onLayout={scroll.onLayout}
      onScroll={handleScroll}
      onScrollBeginDrag={handleScrollBeginDrag}
      onScrollToIndexFailed={opening.onScrollToIndexFailed}
      scrollEventThrottle={onScroll ? 16 : 60}
      stickyHeaderIndices={stickyHeaderIndices}
      refreshing={refreshing}
      onRefresh={channelId ? handleRefresh : undefined}
      refreshColor={colors.textHighlighted}
      refreshOffset={refreshOffset}
    />
  );
}

/** Goes to the bulletin that was just written once it has its place. Comments and chats leave the list where it is. */
function useShowWritten(newestId: string | undefined, showNewest: () => void): void {
  const store = useStore<StoreState>();
  const isAsked = useRef(false);
  const last = useRef(newestId);
  useEffect(
    () =>
      EventEmitter.on('scroll-to-bottom', () => {
        isAsked.current = true;
      }),
    [],
  );
  useEffect(() => {
    if (last.current === newestId) return;
    last.current = newestId;
    const state = store.getState();
    if (!isAsked.current || getPost(state, newestId ?? '')?.user_id !== getCurrentUserId(state)) return;
    isAsked.current = false;
    showNewest();
  }, [store, newestId, showNewest]);
}

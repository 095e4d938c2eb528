import { type ReactElement, useCallback, useDeferredValue, useMemo, useRef, useState } from 'react';
import type { FlatList, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { isPendingPost } from '@/entities/posts/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { getCurrentUserId } from '@/entities/users/base';
import { makeExtraData } from '@/posts/list/make-extra-data';
import { PostListRow } from '@/posts/list/PostListRow';
import { START_OF_NEW_MESSAGES } from '@/posts/list/row-ids';
import { makePreparePostIdsForPostList } from '@/posts/list/rows';
import { useFeedScroll } from '@/posts/list/useFeedScroll';
import { useOpeningScroll } from '@/posts/list/useOpeningScroll';
import { usePermalinks } from '@/posts/list/usePermalinks';
import { useScrollToBottom } from '@/posts/list/useScrollToBottom';
import type { PostRowProps } from '@/posts/row/PostItem';
import { refreshChannelWithRetry } from '@/shell/chat/channel-posts';
import type { StoreState } from '@/store/state';
import { List } from '@/ui/lists/List';

type HandedOn = Omit<PostRowProps, 'previousPostId' | 'nextPostId' | 'onPress' | 'onPermalinkPress'>;

export type PostListProps = HandedOn & {
  /** The newest first. */
  postIds?: readonly string[] | null;
  channelId?: string;
  /** With `indicateNewMessages`, the line above new messages stands before the first post after this time. */
  lastViewedAt?: number;
  indicateNewMessages?: boolean;
  /** Older new messages may be there that are not loaded yet. */
  mayHaveOlderPosts?: boolean;
  /** Drawn in another colour, and scrolled to when the list opens. */
  highlightPostId?: string;
  onPostPress?: PostRowProps['onPress'];
  /** In place of opening the post over the screen. The second argument says that the list asks. */
  onPermalinkPress?: (postId: string, fromList: true) => void;
  /** Asked to load older posts, also several times in a row. */
  onLoadMoreUp?: () => void;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** Drawn above the oldest post. */
  renderFooter?: () => ReactElement | null;
  /** Draws the rows anew when it changes; older posts are asked for while the rows do not fill the list. */
  extraData?: unknown;
  scrollViewNativeID?: string;
};

/** Whoever is so near to the newest post follows new ones. */
const FOLLOW_DISTANCE = 60;
/** Rows that are drawn before anything shows: a screen full, or as far as the first new message, which is scrolled to. */
const FIRST_ROWS = 8;
const MAX_FIRST_ROWS = 60;
/** In heights of the list, half of it on either side. */
const DRAWN_AROUND = 5;

const KEEP_POSITION = { minIndexForVisible: 0, autoscrollToTopThreshold: FOLLOW_DISTANCE };

/** The posts of a channel or thread, the newest at the bottom. */
export function PostList(props: PostListProps) {
  const { postIds, lastViewedAt, indicateNewMessages = false, channelId } = props;
  const [getRowIds] = useState(makePreparePostIdsForPostList);
  const rowIds = useSelector((state: StoreState) => getRowIds(state, { postIds, lastViewedAt, indicateNewMessages }));
  // A list that gets its first posts, or another channel, begins at the newest post.
  return <Rows key={`${channelId}-${rowIds.length > 0}`} {...props} rowIds={rowIds} />;
}

const keyExtractor = (rowId: string): string => rowId;

/**
 * What others write is drawn between the letters that somebody types, not before them. The own message shows at once,
 * and so does what takes the place of a row that has gone. The list never goes back behind rows that it has shown.
 */
function useCalmRowIds(rowIds: string[], isWritten: (rowId?: string) => boolean): string[] {
  const earlier = useDeferredValue(rowIds);
  const shown = useRef(rowIds);
  const [first = ''] = shown.current;
  if (isWritten(rowIds[0]) || !rowIds.includes(first)) shown.current = rowIds;
  else if (earlier.includes(first)) shown.current = earlier;
  return shown.current;
}

function Rows({
  rowIds: newestRowIds,
  channelId,
  mayHaveOlderPosts = true,
  highlightPostId,
  onPostPress,
  onPermalinkPress,
  onLoadMoreUp,
  onRefresh,
  refreshing = false,
  renderFooter,
  extraData,
  scrollViewNativeID,
  highlightPinnedOrFlagged,
  isSearchResult,
  location,
  renderReplies,
  shouldRenderReplyButton,
  onHashtagPress,
}: PostListProps & { rowIds: string[] }) {
  const userId = useSelector(getCurrentUserId);
  const isWritten = (rowId = '') => isPendingPost(rowId, userId);
  const rowIds = useCalmRowIds(newestRowIds, isWritten);
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const list = useRef<FlatList<string>>(null);
  const handlePermalinkPress = usePermalinks(onPermalinkPress);
  // Whoever has written before the first page came stays with that message.
  const [hasWritten] = useState(isWritten(rowIds[0]));
  const openingIndex = hasWritten ? -1 : rowIds.indexOf(highlightPostId ?? START_OF_NEW_MESSAGES);
  const opening = useOpeningScroll(list, { rowIds, index: openingIndex, isAwaited: highlightPostId !== undefined });
  const [firstRows] = useState(Math.min(Math.max(FIRST_ROWS, openingIndex + 2), MAX_FIRST_ROWS));
  const bottom = useScrollToBottom(list, rowIds.length);
  const { onRow, ...scroll } = useFeedScroll(onLoadMoreUp, Boolean(extraData), newestRowIds.length);

  const rowProps = useMemo(
    () => ({
      highlightPinnedOrFlagged,
      isSearchResult,
      location,
      renderReplies,
      shouldRenderReplyButton,
      onHashtagPress,
      onPermalinkPress: handlePermalinkPress,
      onPress: onPostPress,
    }),
    [
      highlightPinnedOrFlagged,
      isSearchResult,
      location,
      renderReplies,
      shouldRenderReplyButton,
      onHashtagPress,
      handlePermalinkPress,
      onPostPress,
    ],
  );

  const renderItem = useCallback(
    ({ item, index }: { item: string; index: number }) => {
      onRow(index);
      return (
        <PostListRow
          rowId={item}
          previousPostId={rowIds[index + 1] ?? null}
          nextPostId={rowIds[index - 1] ?? null}
          highlight={item === highlightPostId}
          // Only the date stands above it.
          moreMessages={mayHaveOlderPosts && index === rowIds.length - 2}
          rowProps={rowProps}
        />
      );
    },
    [rowIds, highlightPostId, mayHaveOlderPosts, rowProps, onRow],
  );

  const handleContentSizeChange = (width: number, height: number) => {
    scroll.onContentSizeChange(width, height);
    if (height) opening.onContent();
  };

  const handleScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    bottom.onOffset(event.nativeEvent.contentOffset.y);
    scroll.onScroll(event);
  };

  const handleScrollBeginDrag = () => {
    opening.onScrolledByUser();
    bottom.onScrolledByUser();
  };

  const handleRefresh = () => {
    if (channelId) void dispatch(refreshChannelWithRetry(channelId));
    onRefresh?.();
  };

  const [getExtraData] = useState(makeExtraData);
  return (
    <List
      ref={list}
      testID="post-list"
      inverted
      data={rowIds}
      extraData={getExtraData(channelId, highlightPostId, extraData)}
      keyExtractor={keyExtractor}
      renderItem={renderItem}
      ListFooterComponent={renderFooter?.()}
      initialNumToRender={firstRows}
      maxToRenderPerBatch={16}
      windowSize={DRAWN_AROUND}
      removeClippedSubviews
      contentContainerStyle={NEWEST_EDGE}
      keyboardDismissMode="interactive"
      keyboardShouldPersistTaps="handled"
      maintainVisibleContentPosition={KEEP_POSITION}
      nativeID={scrollViewNativeID}
      onContentSizeChange={handleContentSizeChange}
      onLayout={scroll.onLayout}
      onScroll={handleScroll}
      onScrollBeginDrag={handleScrollBeginDrag}
      onScrollToIndexFailed={opening.onScrollToIndexFailed}
      scrollEventThrottle={60}
      refreshing={refreshing}
      onRefresh={channelId ? handleRefresh : undefined}
      refreshColor={theme.colors.textHighlighted}
    />
  );
}

// The list is upside down.
const NEWEST_EDGE = { paddingTop: 5 };

import {
  memo,
  type ReactElement,
  type RefObject,
  useCallback,
  useDeferredValue,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { Dimensions, type FlatList, type NativeScrollEvent, type NativeSyntheticEvent, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { EventEmitter } from '@/common/events';
import { isPostPendingOrFailed } from '@/entities/posts/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { makeExtraData } from '@/posts/list/make-extra-data';
import { PostListRow } from '@/posts/list/PostListRow';
import { getLastPostId, START_OF_NEW_MESSAGES } from '@/posts/list/row-ids';
import { makePreparePostIdsForPostList } from '@/posts/list/rows';
import { useFeedScroll } from '@/posts/list/useFeedScroll';
import { MOST_POSTS } from '@/posts/list/useFirstPosts';
import { useOpeningScroll } from '@/posts/list/useOpeningScroll';
import { usePermalinks } from '@/posts/list/usePermalinks';
import { useScrollToBottom } from '@/posts/list/useScrollToBottom';
import type { PostRowProps } from '@/posts/row/PostItem';
import { endReadingBack, setReadingBack } from '@/shell/chat/channel';
import { refreshChannelWithRetry } from '@/shell/chat/channel-posts';
import type { StoreState } from '@/store/state';
import { readingColumn } from '@/ui/layout/columns';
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
  /** Drawn above the rows; while a list opens, these do not yet reach back to the oldest post. */
  renderFooter?: (isOldestDrawn: boolean) => ReactElement | null;
  /** Draws the rows anew when it changes; older posts are asked for while the rows do not fill the list. */
  extraData?: unknown;
  scrollViewNativeID?: string;
};

/** Whoever is so near to the newest post follows new ones. */
const FOLLOW_DISTANCE = 60;
/**
 * So many rows are drawn at most before anything shows: those that fill the window, or lead to the first new message.
 * In a quiet channel each of the posts that it opens with can have a date of its own.
 */
const MAX_FIRST_ROWS = 2 * MOST_POSTS + 1;
/** So many of them stay for whoever comes back from far up. New ones among them are measured at once. */
const KEPT_ROWS = 10;
/** One line of one's own, with the time below it. */
const LOWEST_ROW = 60;
/** In heights of the list, half of it on either side. */
const DRAWN_AROUND = 5;

/** The posts of a channel or thread, the newest at the bottom. */
export function PostList({ postIds, lastViewedAt, indicateNewMessages = false, ...props }: PostListProps) {
  const [getRowIds] = useState(makePreparePostIdsForPostList);
  const rowIds = useSelector((state: StoreState) => getRowIds(state, { postIds, lastViewedAt, indicateNewMessages }));
  const offset = useRef(0);
  const shownIds = useCalmRowIds(rowIds, offset);
  // A list that gets its first posts, or another channel, begins at the newest post.
  return <Rows key={`${props.channelId}-${shownIds.length > 0}`} {...props} rowIds={shownIds} offset={offset} />;
}

const useIsBeingSent = (postId = ''): boolean =>
  useSelector((state: StoreState) => state.entities.posts.pendingPostIds.includes(postId));

/** Whether the newest posts, for which each opening asks, are still on their way. */
function useIsLoading(channelId = ''): boolean {
  const loadedAt = useSelector((state: StoreState) => state.views.channel.lastGetPosts[channelId]);
  const [before] = useState(loadedAt);
  return channelId !== '' && loadedAt === before;
}

/** So many messages that were not sent stand below all others. What comes takes its place above them. */
const useUnsentCount = (rowIds: readonly string[]): number =>
  useSelector((state: StoreState) => {
    const { posts } = state.entities.posts;
    const sent = rowIds.findIndex((id) => !posts[id] || !isPostPendingOrFailed(posts[id]));
    return Math.max(sent, 0);
  });

const keyExtractor = (rowId: string): string => rowId;

/**
 * What others write is drawn between the letters that somebody types, not before them. The own message shows at once,
 * and so does what takes the place of a row that has gone. The list never goes back behind rows that it has shown.
 */
function useCalmRowIds(rowIds: string[], offset: RefObject<number>): string[] {
  const isWriting = useIsBeingSent(rowIds[0]);
  const earlier = useDeferredValue(rowIds);
  const last = useRef(rowIds);
  const [first = ''] = last.current;
  // Rows that come while somebody reads older ones move their place, which must not be seen half done.
  const isAtOnce = isWriting || !rowIds.includes(first) || offset.current > FOLLOW_DISTANCE;
  const shown = isAtOnce ? rowIds : earlier.includes(first) ? earlier : last.current;
  useEffect(() => {
    last.current = shown;
  }, [shown]);
  return shown;
}

type RowsProps = Omit<PostListProps, 'postIds' | 'lastViewedAt' | 'indicateNewMessages'> & {
  rowIds: string[];
  /** How far the list has been scrolled from its newest post. */
  offset: RefObject<number>;
};

const Rows = memo(function Rows({
  rowIds,
  offset,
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
}: RowsProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const list = useRef<FlatList<string>>(null);
  // Another channel begins at its newest post.
  useEffect(() => {
    offset.current = 0;
  }, [offset]);
  useEffect(() => () => endReadingBack(channelId ?? ''), [channelId]);
  const handlePermalinkPress = usePermalinks(onPermalinkPress);
  // Whoever writes before the first page has come stays with that message.
  const isWriting = useIsBeingSent(rowIds[0]);
  const [hasWritten] = useState(isWriting);
  const openingIndex = hasWritten ? -1 : rowIds.indexOf(highlightPostId ?? START_OF_NEW_MESSAGES);
  const isAwaited = highlightPostId !== undefined;
  // The rows that come with the answer may be drawn a little later.
  const isLoading = useDeferredValue(useIsLoading(channelId));
  const opening = useOpeningScroll(list, { rowIds, index: openingIndex, isAwaited, isLoading });
  const [openingRow] = useState(rowIds[openingIndex]);
  const { openAtRow, onScrolledByUser } = opening;
  // Whoever writes while the newest posts are on their way stays with that message, too.
  useEffect(() => EventEmitter.on('scroll-to-bottom', onScrolledByUser), [onScrolledByUser]);
  const [firstRows] = useState(() => {
    const toFill = Math.ceil(Dimensions.get('window').height / LOWEST_ROW);
    return Math.min(Math.max(toFill, openingIndex + 2), MAX_FIRST_ROWS);
  });
  // The toolkit keeps the first rows for good, which slows down whoever reads far up.
  const [isFarUp, setFarUp] = useState(false);
  const bottom = useScrollToBottom(list, offset, rowIds.length);
  const { onRow, getDrawnRows, ...scroll } = useFeedScroll(onLoadMoreUp, Boolean(extraData), rowIds.length);
  const oldest = getLastPostId(rowIds);
  const [oldestDrawn, setOldestDrawn] = useState('');
  const isOldestDrawn = rowIds.length <= firstRows || oldestDrawn === oldest;
  // Only the date stands above the line then.
  const hasMoreNewAbove = mayHaveOlderPosts && rowIds.at(-2) === START_OF_NEW_MESSAGES;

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
      const row = (
        <PostListRow
          rowId={item}
          previousPostId={rowIds[index + 1] ?? null}
          nextPostId={rowIds[index - 1] ?? null}
          highlight={item === highlightPostId}
          moreMessages={hasMoreNewAbove && item === START_OF_NEW_MESSAGES}
          rowProps={rowProps}
        />
      );
      return item === openingRow ? <View ref={openAtRow}>{row}</View> : row;
    },
    [rowIds, highlightPostId, openingRow, openAtRow, hasMoreNewAbove, rowProps, onRow],
  );

  const handleContentSizeChange = (width: number, height: number) => {
    scroll.onContentSizeChange(width, height);
    if (getDrawnRows() >= rowIds.length) setOldestDrawn(oldest);
    if (height) opening.onContent();
  };

  const handleScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement } = event.nativeEvent;
    offset.current = contentOffset.y;
    if (offset.current > layoutMeasurement.height) setFarUp(true);
    if (channelId) dispatch(setReadingBack(channelId, offset.current > FOLLOW_DISTANCE));
    // The line that tells of more new messages above stays until somebody goes there.
    if (!hasMoreNewAbove || opening.isScrolledByUser()) scroll.onScroll(event);
  };

  const handleScrollBeginDrag = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    onScrolledByUser();
    bottom.onScrolledByUser();
    scroll.onScroll(event);
  };

  const handleRefresh = () => {
    if (channelId) void dispatch(refreshChannelWithRetry(channelId));
    onRefresh?.();
  };

  const [getExtraData] = useState(makeExtraData);
  const unsent = useUnsentCount(rowIds);
  const keepPosition = useMemo(
    () => ({ minIndexForVisible: unsent, autoscrollToTopThreshold: FOLLOW_DISTANCE }),
    [unsent],
  );
  return (
    <List
      ref={list}
      testID="post-list"
      inverted
      data={rowIds}
      extraData={getExtraData(channelId, highlightPostId, extraData)}
      keyExtractor={keyExtractor}
      renderItem={renderItem}
      ListFooterComponent={renderFooter?.(isOldestDrawn)}
      initialNumToRender={isFarUp ? KEPT_ROWS : firstRows}
      maxToRenderPerBatch={16}
      windowSize={DRAWN_AROUND}
      removeClippedSubviews
      contentContainerStyle={CONTENT}
      keyboardDismissMode="interactive"
      keyboardShouldPersistTaps="handled"
      maintainVisibleContentPosition={keepPosition}
      nativeID={scrollViewNativeID}
      onContentSizeChange={handleContentSizeChange}
      onLayout={scroll.onLayout}
      onScroll={handleScroll}
      // A phone leaves out the last steps of a fast way, after which the list would not know that it is at the newest.
      onMomentumScrollEnd={handleScroll}
      onScrollBeginDrag={handleScrollBeginDrag}
      onScrollToIndexFailed={opening.onScrollToIndexFailed}
      scrollEventThrottle={60}
      refreshing={refreshing}
      onRefresh={channelId ? handleRefresh : undefined}
      refreshColor={theme.colors.textHighlighted}
    />
  );
});

// The list is upside down.
const CONTENT = { ...readingColumn, paddingTop: 5 };

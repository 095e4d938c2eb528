import { type ReactElement, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type FlatList, type NativeScrollEvent, type NativeSyntheticEvent, View } from 'react-native';
import { useSelector } from 'react-redux';
import { BulletinPostCard } from '@/board/card/BulletinPostCard';
import { BulletinCommentCard } from '@/board/thread/BulletinCommentCard';
import { EventEmitter } from '@/common/events';
import { getTheme } from '@/entities/preferences/selectors';
import { useOpeningScroll } from '@/posts/list/useOpeningScroll';
import { usePermalinks } from '@/posts/list/usePermalinks';
import { useWayToNewest } from '@/posts/list/useWayToNewest';
import { readingColumn } from '@/ui/layout/columns';
import { List } from '@/ui/lists/List';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';

export type BulletinThreadListProps = {
  rootId: string;
  /** The newest first; the bulletin itself is among them. */
  postIds: readonly string[];
  /** The comment to begin with, in place of the newest. */
  highlightPostId?: string;
  onReplyComment: (name: string) => void;
  /** Stands below the bulletin while comments are missing. */
  missing?: ReactElement | null;
};

const KEEP_POSITION = { minIndexForVisible: 0, autoscrollToTopThreshold: 0 };

const keyExtractor = (postId: string): string => postId;

/** A bulletin in full, and under it the comments, the newest at the bottom. */
export function BulletinThreadList(props: BulletinThreadListProps) {
  const { rootId, postIds, highlightPostId, onReplyComment, missing } = props;
  const { colors } = useSelector(getTheme);
  const list = useRef<FlatList<string>>(null);
  const handlePermalinkPress = usePermalinks();
  const offset = useRef(0);
  const { goToNewest, onScrolledByUser } = useWayToNewest(list, offset);
  useEffect(() => EventEmitter.on('scroll-to-bottom', goToNewest), [goToNewest]);

  const commentIds = useMemo(() => postIds.filter((id) => id !== rootId), [postIds, rootId]);
  const newestId = commentIds[0];
  const index = highlightPostId ? commentIds.indexOf(highlightPostId) : -1;
  const opening = useOpeningScroll(list, { rowIds: commentIds, index, isAwaited: true });
  // Without a comment to begin with, the bulletin is read from its first line.
  const isScrolled = useRef(false);
  const handleContent = (_width: number, height: number) => {
    if (commentIds.length) opening.onContent();
    else if (!isScrolled.current) list.current?.scrollToOffset({ animated: false, offset: height });
  };
  const handleScrollBegin = () => {
    isScrolled.current = true;
    opening.onScrolledByUser();
    onScrolledByUser();
  };
  const handleScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    offset.current = nativeEvent.contentOffset.y;
  };

  // Once, also for whoever scrolls away and comes back.
  const [markedId, setMarkedId] = useState(highlightPostId);
  const handleHighlighted = useCallback(() => setMarkedId(undefined), []);
  const renderItem = useCallback(
    ({ item }: { item: string }) => (
      <BulletinCommentCard
        postId={item}
        isLastPost={item === newestId}
        highlight={item === markedId}
        onHighlighted={handleHighlighted}
        onPermalinkPress={handlePermalinkPress}
        onReplyComment={onReplyComment}
      />
    ),
    [newestId, markedId, handleHighlighted, handlePermalinkPress, onReplyComment],
  );

  const bulletin = (
    <View style={{ backgroundColor: colors.layoutBottom }}>
      <BulletinPostCard postId={rootId} showFullPost isBulletinHeader onPermalinkPress={handlePermalinkPress} />
      {missing ? (
        <View style={{ paddingVertical: 16 }}>{missing}</View>
      ) : (
        !commentIds.length && <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.COMMENT} />
      )}
    </View>
  );

  return (
    <List
      ref={list}
      testID="bulletin-thread"
      // The list is upside down: its footer stands at the top, and what does not fill it begins there.
      inverted
      data={commentIds}
      keyExtractor={keyExtractor}
      renderItem={renderItem}
      ListFooterComponent={bulletin}
      initialNumToRender={15}
      maxToRenderPerBatch={16}
      removeClippedSubviews
      contentContainerStyle={[readingColumn, { flexGrow: 1, justifyContent: 'flex-end', paddingTop: 32 }]}
      keyboardDismissMode="interactive"
      keyboardShouldPersistTaps="handled"
      maintainVisibleContentPosition={KEEP_POSITION}
      nativeID="threadPostList"
      onContentSizeChange={handleContent}
      onScroll={handleScroll}
      onScrollBeginDrag={handleScrollBegin}
      onScrollToIndexFailed={opening.onScrollToIndexFailed}
      scrollEventThrottle={60}
      style={{ backgroundColor: colors.layoutBottom }}
    />
  );
}

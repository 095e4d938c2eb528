import { useCallback, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { openThread } from '@/board/open-thread';
import type { Dispatch, PlainThunk, Thunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { PostRecord } from '@/client/records';
import { useSteady } from '@/common/useSteady';
import { getAllChannels } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { dismiss } from '@/platform/keyboard';
import { useScreen } from '@/platform/navigation';
import { getDateForDateLine, isDateLine } from '@/posts/list/row-ids';
import { NoResultsView, type NoResultsViewProps } from '@/search/posts/NoResultsView';
import { makePreparePostIdsForSearchPosts } from '@/search/posts/rows';
import { SearchResultChannelName } from '@/search/posts/SearchResultChannelName';
import { SearchResultPost, type SearchResultPostProps } from '@/search/posts/SearchResultPost';
import { handlePermalinkPress, showPermalinkView } from '@/shell/links/links';
import { dismissModal, showSearchModal } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { DateSeparator } from '@/ui/dates/DateSeparator';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { List } from '@/ui/lists/List';
import { ChannelLoader } from '@/ui/placeholders/ChannelLoader';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { useLoadOnce } from '@/ui/screens/useLoadOnce';

type FoundPostsProps = Pick<
  SearchResultPostProps,
  'highlightPinnedOrFlagged' | 'skipFlaggedHeader' | 'skipPinnedHeader'
> & {
  /** Fetches the posts into the store. */
  load: () => Thunk;
  postIds: readonly string[] | undefined;
  /** The posts stand in different channels. */
  withChannelNames?: boolean;
  /** What stands in place of an empty list. */
  empty: Omit<NoResultsViewProps, 'theme'>;
};

/** Shows a post among its neighbours. A comment does not stand among those of its board, but below its bulletin. */
const showPost =
  ({ id, root_id, channel_id }: PostRecord): PlainThunk =>
  (dispatch, getState) => {
    const isComment = root_id && getAllChannels(getState())[channel_id]?.type === General.BB_CHANNEL;
    dispatch(isComment ? openThread(root_id, channel_id, id) : showPermalinkView(id, false));
  };

const keyExtractor = (rowId: string): string => rowId;

/** Posts that were brought together from wherever they stand. Each leads to its thread or to its place. */
export function FoundPosts({ load, postIds, withChannelNames = false, empty, ...marks }: FoundPostsProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const [getRowIds] = useState(makePreparePostIdsForSearchPosts);
  const rowIds = useSelector((state: StoreState) => getRowIds(state, postIds));
  const [status, setStatus] = useState<'loading' | 'ready' | 'failed'>('loading');

  const fetch = useLoadOnce(
    useSteady(async () => {
      setStatus('loading');
      const { error } = await dispatch(load());
      // By the time that a first try fails, a second one may have succeeded.
      setStatus((held) => (error && held !== 'ready' ? 'failed' : 'ready'));
      return !error;
    }),
  );
  useScreen({ navigationButtonPressed: ({ buttonId }) => void (buttonId === 'close-settings' && dismissModal()) });

  const previewPost = useCallback(
    (post: PostRecord) => {
      dismiss();
      dispatch(showPost(post));
    },
    [dispatch],
  );
  const followPermalink = useCallback(
    (postId: string, teamName: string) => dispatch(handlePermalinkPress(postId, teamName)),
    [dispatch],
  );

  const renderItem = ({ item }: { item: string }) =>
    isDateLine(item) ? (
      <DateSeparator date={getDateForDateLine(item)} isPostTime />
    ) : (
      <>
        {withChannelNames && <SearchResultChannelName postId={item} />}
        <SearchResultPost
          {...marks}
          postId={item}
          previewPost={previewPost}
          onHashtagPress={searchHashtag}
          onPermalinkPress={followPermalink}
        />
      </>
    );

  return (
    <View style={{ backgroundColor: theme.colors.layoutBottom, flex: 1 }}>
      <ThemedStatusBar />
      {status === 'failed' ? (
        <FailedNetworkAction onRetry={fetch} theme={theme} />
      ) : status === 'loading' ? (
        <ChannelLoader channelIsLoading />
      ) : rowIds.length ? (
        <List
          testID="found-posts"
          data={rowIds}
          keyExtractor={keyExtractor}
          renderItem={renderItem}
          contentContainerStyle={readingColumn}
          keyboardDismissMode="interactive"
          keyboardShouldPersistTaps="always"
        />
      ) : (
        <NoResultsView {...empty} theme={theme} />
      )}
    </View>
  );
}

const searchHashtag = (hashtag: string): void => void showSearchModal(`#${hashtag}`);

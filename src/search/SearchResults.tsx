import { type Ref, useCallback, useImperativeHandle, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, type SectionList, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { openThread } from '@/board/open-thread';
import type { Dispatch } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { debounce } from '@/common/timing';
import { SectionTitle } from '@/companies/discovery/SectionTitle';
import { getCurrentTeamId } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { getMorePostsForSearch, removeSearchTerms } from '@/entities/search/actions';
import type { MessageId } from '@/i18n/formatter';
import { usePermalinks } from '@/posts/list/usePermalinks';
import { CompanyResults, TopicResults } from '@/search/LocalResults';
import { SearchResultPost } from '@/search/posts/SearchResultPost';
import { RecentSearchRow } from '@/search/RecentSearchRow';
import { SpokenResults } from '@/search/SpokenResults';
import { useDiscoveries } from '@/search/useDiscoveries';
import { type PostRow, usePostRows } from '@/search/usePostRows';
import type { LocalResults } from '@/search/useSearch';
import { isLandscape } from '@/shell/device/device';
import type { RecentSearch, StoreState } from '@/store/state';
import { readingColumn } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { SectionedList } from '@/ui/lists/List';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';
import { Loading } from '@/ui/placeholders/Loading';
import { PostListRetry } from '@/ui/placeholders/PostListRetry';

/** So many heights of the list before its end, more posts are asked for. */
const LOAD_MORE_DISTANCE = 6;
const LOAD_MORE_DELAY = 100;
const NO_SEARCHES: readonly RecentSearch[] = [];

type Row = PostRow | { kind: 'recent'; search: RecentSearch } | { kind: 'companies' | 'topics' | 'invitation' };
type Section = { key: string; title?: MessageId; data: readonly Row[] };

function keyOf(row: Row): string {
  if (row.kind === 'post') return row.id;
  return row.kind === 'recent' ? `recent-${row.search.terms}` : row.kind;
}

export type SearchResultsHandle = { scrollToTop(animated: boolean): void };

type SearchResultsProps = {
  /** Empty before the first search. */
  term: string;
  /** The companies and topics; the posts come from the store. */
  found: LocalResults | null;
  /** It has to stay the same, so that typing draws no post anew. */
  onSearch: (terms: string, isOrSearch?: boolean) => void;
  retryCompanies: () => void;
  retryPosts: () => void;
  ref?: Ref<SearchResultsHandle>;
};

/** Earlier searches, and then the companies, topics and bulletins that were found. */
export function SearchResults({ term, found, onSearch, retryCompanies, retryPosts, ref }: SearchResultsProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const { textHighlighted } = theme.colors;
  const inset = paddingHorizontal(useSelector(isLandscape));
  const teamId = useSelector(getCurrentTeamId);
  const recent = useSelector((state: StoreState) => state.entities.search.recent[teamId]) ?? NO_SEARCHES;
  const isGettingMore = useSelector((state: StoreState) => state.entities.search.isSearchGettingMore);
  const postRows = usePostRows(term);
  const onScroll = useMorePosts(term !== '');
  const handlePermalinkPress = usePermalinks();
  useDiscoveries();

  const list = useRef<SectionList<Row, Section>>(null);
  useImperativeHandle(ref, () => ({
    scrollToTop: (animated) =>
      list.current?.scrollToLocation({ animated, sectionIndex: 0, itemIndex: 0, viewOffset: 0 }),
  }));

  const handleHashtagPress = useCallback((hashtag: string) => onSearch(`#${hashtag}`), [onSearch]);
  const goToThread = useCallback(
    (post: PostRecord) => dispatch(openThread(post.root_id || post.id, post.channel_id, post.id)),
    [dispatch],
  );

  const hasOnlyPosts = postRows[0]?.kind === 'post' && found?.companies.length === 0 && found.topicIds.length === 0;
  const renderRow = ({ item }: { item: Row }) => {
    switch (item.kind) {
      case 'recent':
        return (
          <RecentSearchRow
            item={item.search}
            setRecentValue={({ terms, isOrSearch }) => onSearch(terms, isOrSearch)}
            removeSearchTerms={({ terms }) => void dispatch(removeSearchTerms(teamId, terms))}
          />
        );
      case 'companies':
        return (
          <CompanyResults companies={found?.companies} term={term} isBrief={hasOnlyPosts} retry={retryCompanies} />
        );
      case 'topics':
        return <TopicResults topicIds={found?.topicIds} term={term} isBrief={hasOnlyPosts} />;
      case 'searching':
        return (
          <View style={styles.lower}>
            <Loading color={textHighlighted} />
          </View>
        );
      case 'nothing':
        return <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.RESULT} keyword={term} />;
      case 'failed':
        return (
          <View style={styles.lower}>
            <PostListRetry retry={retryPosts} theme={theme} />
          </View>
        );
      case 'invitation':
        return <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.SEARCH} />;
      case 'post':
        return (
          <View style={inset}>
            <SearchResultPost
              postId={item.id}
              previewPost={goToThread}
              onHashtagPress={handleHashtagPress}
              onPermalinkPress={handlePermalinkPress}
              skipPinnedHeader
            />
          </View>
        );
    }
  };

  const hasPosts = postRows.length > 0;
  const sections: Section[] = [
    ...(hasPosts || !recent.length
      ? []
      : [{ key: 'recent', data: recent.map((entry) => ({ kind: 'recent', search: entry }) as const) }]),
    { key: 'companies', title: 'mobile.routes.discovery.companies', data: [{ kind: 'companies' }] },
    { key: 'topics', title: 'mobile.routes.discovery.topics', data: [{ kind: 'topics' }] },
    hasPosts
      ? { key: 'results', title: 'search_header.results', data: postRows }
      : { key: 'placeholder', data: [{ kind: 'invitation' }] },
  ];

  return (
    <>
      <SpokenResults found={found} rows={postRows} />
      <SectionedList
        ref={list}
        testID="search-results"
        sections={sections}
        keyExtractor={keyOf}
        renderItem={renderRow}
        renderSectionHeader={({ section: { title } }) => (title ? <SectionTitle id={title} /> : null)}
        ListFooterComponent={<View style={styles.footer}>{isGettingMore && <Loading color={textHighlighted} />}</View>}
        contentContainerStyle={readingColumn}
        keyboardDismissMode="on-drag"
        keyboardShouldPersistTaps="handled"
        stickySectionHeadersEnabled
        onScroll={onScroll}
        scrollEventThrottle={60}
      />
    </>
  );
}

/** Asks for the next page of posts long before the user has come to the last one. */
function useMorePosts(isSearched: boolean) {
  const dispatch = useDispatch<Dispatch>();
  const lastOffset = useRef(0);
  const [getMoreSearchResults] = useState(() =>
    debounce(() => void dispatch(getMorePostsForSearch()), LOAD_MORE_DELAY),
  );
  return ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const isTowardsEnd = contentOffset.y > lastOffset.current;
    lastOffset.current = contentOffset.y;
    const rest = contentSize.height - contentOffset.y;
    if (isSearched && isTowardsEnd && rest < LOAD_MORE_DISTANCE * layoutMeasurement.height) getMoreSearchResults();
  };
}

const styles = StyleSheet.create({ lower: { marginTop: 64 }, footer: { height: 60 } });

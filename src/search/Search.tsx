import { useCallback, useEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, type SectionList, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { openThread } from '@/board/open-thread';
import type { Dispatch } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { debounce, usePreventDoubleTap } from '@/common/timing';
import { isMinimumServerVersion } from '@/common/versions';
import { SectionTitle } from '@/companies/discovery/SectionTitle';
import { Autocomplete } from '@/composer/suggestions/Autocomplete';
import { getCurrentTeamId } from '@/entities/base';
import { getServerVersion } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { getMorePostsForSearch, removeSearchTerms } from '@/entities/search/actions';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { useScreen } from '@/platform/navigation';
import { usePermalinks } from '@/posts/list/usePermalinks';
import { CompanyResults, TopicResults } from '@/search/LocalResults';
import { SearchResultPost } from '@/search/posts/SearchResultPost';
import { RecentSearchRow } from '@/search/RecentSearchRow';
import { useDiscoveries } from '@/search/useDiscoveries';
import { type PostRow, usePostRows } from '@/search/usePostRows';
import { useSearch } from '@/search/useSearch';
import { isLandscape } from '@/shell/device/device';
import { dismissModal } from '@/shell/navigation/navigation';
import type { RecentSearch, StoreState } from '@/store/state';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { SearchBar, type SearchBarHandle } from '@/ui/forms/SearchBar';
import { AppIcon } from '@/ui/icons/AppIcon';
import { readingColumn } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { KeyboardLayout } from '@/ui/layout/KeyboardLayout';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { SectionedList } from '@/ui/lists/List';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';
import { Loading } from '@/ui/placeholders/Loading';
import { PostListRetry } from '@/ui/placeholders/PostListRetry';
import { getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';
import { isOnButton } from '@/ui/touch/focus';
import { Touchable } from '@/ui/touch/Touchable';

/** What every suggestion begins with. */
const TRIGGER = /[@~:]/;

const BAR_HEIGHT = 46;
/** So many heights of the list before its end, more posts are asked for. */
const LOAD_MORE_DISTANCE = 6;
const LOAD_MORE_DELAY = 100;
const SETTLE_DELAY = 250;
const NO_SEARCHES: readonly RecentSearch[] = [];

export type SearchProps = {
  componentId: string;
  /** Searched for at once. It is given, and may be empty, when the search opens over another screen. */
  initialValue?: string;
};

type Row = PostRow | { kind: 'recent'; search: RecentSearch } | { kind: 'companies' | 'topics' | 'invitation' };
type Section = { key: string; title?: MessageId; data: readonly Row[] };

function keyOf(row: Row): string {
  if (row.kind === 'post') return row.id;
  return row.kind === 'recent' ? `recent-${row.search.terms}` : row.kind;
}

/** Finds companies, topics and bulletins by one text. */
export function Search({ componentId, initialValue }: SearchProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { textHighlighted, textMuted } = theme.colors;
  const isWide = useSelector(isLandscape);
  const inset = paddingHorizontal(isWide);
  const teamId = useSelector(getCurrentTeamId);
  const recent = useSelector((state: StoreState) => state.entities.search.recent[teamId]) ?? NO_SEARCHES;
  const isGettingMore = useSelector((state: StoreState) => state.entities.search.isSearchGettingMore);
  const enableDateSuggestion = isMinimumServerVersion(useSelector(getServerVersion), 5, 3);
  const isOverScreen = initialValue !== undefined;

  const bar = useRef<SearchBarHandle>(null);
  const list = useRef<SectionList<Row, Section>>(null);
  const settling = useRef<ReturnType<typeof setTimeout>>(undefined);
  const scrollToTop = (animated: boolean) =>
    list.current?.scrollToLocation({ animated, sectionIndex: 0, itemIndex: 0, viewOffset: 0 });

  const { value, cursorPosition, setCursorPosition, handleTextChanged, search, searchedTerm, results, ...retry } =
    useSearch(initialValue ?? '', () => {
      settling.current = setTimeout(() => {
        dismiss();
        scrollToTop(true);
      }, SETTLE_DELAY);
    });
  const postRows = usePostRows(searchedTerm);
  const onScroll = useMorePosts(searchedTerm !== '');
  const handlePermalinkPress = usePermalinks();
  useDiscoveries();
  useNavigatorStyles(componentId, theme);
  useScreen({ navigationButtonPressed: ({ buttonId }) => void (buttonId === 'backPress' && dismissModal()) });
  useEffect(() => () => clearTimeout(settling.current), []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the keyboard would hide all when the device is turned
  useEffect(() => bar.current?.blur(), [isWide]);

  const changeText = (text: string, moveCursor?: boolean) => {
    clearTimeout(settling.current);
    handleTextChanged(text, moveCursor);
    if (!text) scrollToTop(false);
  };
  const handleSuggestion = (text: string, moveCursor: boolean) => {
    // A day is a button, and goes away with the calendar.
    if (isOnButton()) bar.current?.focus();
    changeText(text, moveCursor);
  };
  const cancelSearch = usePreventDoubleTap(() => {
    changeText('');
    if (isOverScreen) void dismissModal();
  });
  const searchFor = usePreventDoubleTap((terms: string, isOrSearch?: boolean) => {
    dismiss();
    void search(terms, isOrSearch);
  });
  // The same for good, so that typing draws no post anew.
  const handleHashtagPress = useCallback((hashtag: string) => searchFor(`#${hashtag}`), [searchFor]);
  const goToThread = useCallback(
    (post: PostRecord) => dispatch(openThread(post.root_id || post.id, post.channel_id, post.id)),
    [dispatch],
  );

  const renderRow = ({ item }: { item: Row }) => {
    switch (item.kind) {
      case 'recent':
        return (
          <RecentSearchRow
            item={item.search}
            setRecentValue={({ terms, isOrSearch }) => searchFor(terms, isOrSearch)}
            removeSearchTerms={({ terms }) => void dispatch(removeSearchTerms(teamId, terms))}
          />
        );
      case 'companies':
        return <CompanyResults companies={results?.companies} term={searchedTerm} retry={retry.retryCompanies} />;
      case 'topics':
        return <TopicResults topicIds={results?.topicIds} term={searchedTerm} />;
      case 'searching':
        return (
          <View style={style.lower}>
            <Loading color={textHighlighted} />
          </View>
        );
      case 'nothing':
        return <EmptyStatePlaceholder type={PLACEHOLDER_TYPE.RESULT} keyword={searchedTerm} />;
      case 'failed':
        return (
          <View style={style.lower}>
            <PostListRetry retry={retry.retryPosts} theme={theme} />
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

  const back = isOverScreen ? (
    <Touchable
      testID="close-search"
      accessibilityLabel={intl.formatMessage({ id: 'mobile.rate.back' })}
      onPress={cancelSearch}
      style={style.back}
    >
      <AppIcon type="material" name="arrow-back" size={24} style={{ color: textHighlighted }} />
    </Touchable>
  ) : undefined;

  return (
    <BackgroundContainer>
      <KeyboardLayout>
        <ThemedStatusBar />
        <View style={style.page}>
          <View style={[style.header, inset]}>
            <SearchBar
              ref={bar}
              testID="search-input"
              value={value}
              placeholder={intl.formatMessage({ id: 'search_bar.search.company' })}
              placeholderTextColor={textMuted}
              inputHeight={BAR_HEIGHT}
              inputStyle={style.input}
              selectionColor={textHighlighted}
              tintColorSearch={textHighlighted}
              tintColorDelete={textHighlighted}
              titleCancelColor={textHighlighted}
              leftComponent={back}
              autoCapitalize="none"
              autoFocus={initialValue === ''}
              keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
              onChangeText={changeText}
              onSearchButtonPress={searchFor}
              onCancelButtonPress={cancelSearch}
              onSelectionChange={({ nativeEvent }) => setCursorPosition(nativeEvent.selection.end)}
            />
          </View>
          {/* Over the list, and before it for the Tab key. They would hide what was found. */}
          {!results && TRIGGER.test(value) && (
            <View style={style.suggestions}>
              <Autocomplete
                isSearch
                value={value}
                cursorPosition={cursorPosition}
                enableDateSuggestion={enableDateSuggestion}
                onChangeText={handleSuggestion}
              />
            </View>
          )}
          <SectionedList
            ref={list}
            testID="search-results"
            sections={sections}
            keyExtractor={keyOf}
            renderItem={renderRow}
            renderSectionHeader={({ section: { title } }) => (title ? <SectionTitle id={title} /> : null)}
            ListFooterComponent={
              <View style={style.footer}>{isGettingMore && <Loading color={textHighlighted} />}</View>
            }
            contentContainerStyle={readingColumn}
            keyboardDismissMode="interactive"
            keyboardShouldPersistTaps="handled"
            stickySectionHeadersEnabled
            onScroll={onScroll}
            scrollEventThrottle={60}
          />
        </View>
      </KeyboardLayout>
    </BackgroundContainer>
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

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  page: { flex: 1, marginTop: 16 },
  suggestions: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none', zIndex: 1 },
  header: { ...readingColumn, height: BAR_HEIGHT, paddingHorizontal: 16 },
  back: { width: 40, height: BAR_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  input: { backgroundColor: colors.layoutBottom, color: colors.textHighlighted, fontSize: 16 },
  lower: { marginTop: 64 },
  footer: { height: 60 },
}));

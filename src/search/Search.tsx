import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { useSteady } from '@/common/useSteady';
import { isMinimumServerVersion } from '@/common/versions';
import { Autocomplete } from '@/composer/suggestions/Autocomplete';
import { getServerVersion } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { useIsCovered, useScreen } from '@/platform/navigation';
import { noteBackButton } from '@/platform/navigation/quick-taps';
import { SearchResults, type SearchResultsHandle } from '@/search/SearchResults';
import { useSearch } from '@/search/useSearch';
import { getDimensions, isLandscape } from '@/shell/device/device';
import { dismissModal } from '@/shell/navigation/navigation';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { SearchBar, type SearchBarHandle } from '@/ui/forms/SearchBar';
import { AppIcon } from '@/ui/icons/AppIcon';
import { readingColumn } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { KeyboardLayout } from '@/ui/layout/KeyboardLayout';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { useBackPress } from '@/ui/screens/useBackPress';
import { getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';
import { isOnButton } from '@/ui/touch/focus';
import { Touchable } from '@/ui/touch/Touchable';

/** What every suggestion begins with. */
const TRIGGER = /[@~:]/;

const BAR_HEIGHT = 46;
const SETTLE_DELAY = 250;

export type SearchProps = {
  componentId: string;
  /** Searched for at once. It is given, and may be empty, when the search opens over another screen. */
  initialValue?: string;
};

/** Finds companies, topics and bulletins by one text. */
export function Search({ componentId, initialValue }: SearchProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { textHighlighted, textMuted } = theme.colors;
  const isWide = useSelector(isLandscape);
  const inset = paddingHorizontal(isWide);
  const enableDateSuggestion = isMinimumServerVersion(useSelector(getServerVersion), 5, 3);
  const isOverScreen = initialValue !== undefined;

  const bar = useRef<SearchBarHandle>(null);
  const list = useRef<SearchResultsHandle>(null);
  const settling = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isCovered = useIsCovered();
  const settle = useSteady(() => {
    // Whoever has gone on may be writing there.
    if (isCovered) return;
    dismiss();
    list.current?.scrollToTop(true);
  });
  const {
    value,
    cursorPosition,
    setCursorPosition,
    handleTextChanged,
    search,
    searchedTerm,
    results,
    retryCompanies,
    retryPosts,
  } = useSearch(initialValue ?? '', () => {
    settling.current = setTimeout(settle, SETTLE_DELAY);
  });
  useNavigatorStyles(componentId, theme);
  useScreen({ navigationButtonPressed: ({ buttonId }) => void (buttonId === 'backPress' && dismissModal()) });
  useEffect(() => () => clearTimeout(settling.current), []);
  // The keyboard would hide all when the device is turned. In the browser it leaves a small phone's window wider than high
  // too, but as wide as before.
  const { deviceWidth } = useSelector(getDimensions);
  const before = useRef({ isWide, deviceWidth });
  useEffect(() => {
    const last = before.current;
    before.current = { isWide, deviceWidth };
    if (isWide !== last.isWide && deviceWidth !== last.deviceWidth) bar.current?.blur();
  }, [isWide, deviceWidth]);

  const changeText = (text: string, moveCursor?: boolean) => {
    clearTimeout(settling.current);
    handleTextChanged(text, moveCursor);
    if (!text) list.current?.scrollToTop(false);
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
  // Back leads from what was found to where one searches, and leaves the app only from there.
  useBackPress(componentId, !isOverScreen && searchedTerm !== '', (byKey) => {
    if (byKey) return;
    changeText('');
    // Without results the text has been changed since the search, and is not what was found.
    if (!results) changeText(value);
  });
  const searchFor = usePreventDoubleTap((terms: string, isOrSearch?: boolean) => {
    dismiss();
    void search(terms, isOrSearch);
  });

  const back = isOverScreen ? (
    <Touchable
      ref={noteBackButton}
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
          <SearchResults
            ref={list}
            term={searchedTerm}
            found={results}
            onSearch={searchFor}
            retryCompanies={retryCompanies}
            retryPosts={retryPosts}
          />
        </View>
      </KeyboardLayout>
    </BackgroundContainer>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  page: { flex: 1, marginTop: 16 },
  suggestions: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none', zIndex: 1 },
  header: { ...readingColumn, height: BAR_HEIGHT, paddingHorizontal: 16 },
  back: { width: 40, height: BAR_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  input: { backgroundColor: colors.layoutBottom, color: colors.textHighlighted, fontSize: 16 },
}));

import { type ReactElement, useMemo, useRef } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { ChannelRecord, UserRecord } from '@/client/records';
import { getChannels, searchChannels } from '@/entities/channels/actions';
import { filterChannelsMatchingTerm } from '@/entities/channels/helpers';
import { getTheme } from '@/entities/preferences/selectors';
import { getCurrentTeamId } from '@/entities/teams/base';
import { getProfiles, searchProfiles } from '@/entities/users/actions';
import { filterProfilesMatchingTerm } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { popTopScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { SearchBar } from '@/ui/forms/SearchBar';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { ChannelListRow } from '@/ui/lists/ChannelListRow';
import { type Option, OptionListRow } from '@/ui/lists/OptionListRow';
import { PagedList, type RowProps, type RowRecord, type RowSection, SECTIONLIST } from '@/ui/lists/PagedList';
import { createProfilesSections, loadingText } from '@/ui/lists/profile-sections';
import { UserListRow } from '@/ui/lists/UserListRow';
import { type SelectorSource, useSelectorRows } from '@/ui/screens/useSelectorRows';
import {
  changeOpacity,
  getKeyboardAppearanceFromTheme,
  makeStyleSheetFromTheme,
  useNavigatorStyles,
} from '@/ui/theme/theme';

type ScreenProps = { componentId: string };

/** The picker behind the menus of messages and dialogs. The menu leaves its request in the store. */
export function SelectorScreen({ componentId }: ScreenProps) {
  const { dataSource, options } = useSelector((state: StoreState) => state.views.post.selectedMenuAction);
  if (dataSource === ViewTypes.DATA_SOURCE_USERS) return <UserSelector componentId={componentId} />;
  if (dataSource === ViewTypes.DATA_SOURCE_CHANNELS) return <ChannelSelector componentId={componentId} />;
  return <OptionSelector componentId={componentId} options={dataSource ? [] : (options ?? [])} />;
}

function UserSelector(props: ScreenProps) {
  const dispatch = useDispatch<Dispatch>();
  return (
    <Selector<UserRecord>
      {...props}
      source={{
        loadPage: (page) => dispatch(getProfiles(page, General.PROFILE_CHUNK_SIZE)),
        search: (term) => dispatch(searchProfiles(term)),
        showsSearch: true,
        filter: filterProfilesMatchingTerm,
      }}
      toSections={createProfilesSections}
      loadingText={loadingText}
      renderItem={(row) => <UserListRow {...row} />}
    />
  );
}

function ChannelSelector(props: ScreenProps) {
  const dispatch = useDispatch<Dispatch>();
  const teamId = useSelector(getCurrentTeamId);
  return (
    <Selector<ChannelRecord>
      {...props}
      source={{
        loadPage: (page) => dispatch(getChannels(teamId, page, General.CHANNELS_CHUNK_SIZE)),
        search: (term) => dispatch(searchChannels(teamId, term)),
        filter: filterChannelsMatchingTerm,
      }}
      loadingText={{ id: 'mobile.loading_channels', defaultMessage: 'Loading Channels...' }}
      renderItem={(row) => <ChannelListRow {...row} />}
    />
  );
}

function OptionSelector({ options, ...props }: ScreenProps & { options: Option[] }) {
  return (
    <Selector<Option>
      {...props}
      source={{
        options,
        filter: (rows, term) => rows.filter(({ text }) => text.toLowerCase().startsWith(term)),
      }}
      loadingText={{ id: 'mobile.loading_options', defaultMessage: 'Loading Options...' }}
      renderItem={(row) => <OptionListRow {...row} />}
    />
  );
}

type SelectorProps<T> = ScreenProps & {
  source: SelectorSource<T>;
  toSections?: (rows: readonly T[]) => RowSection<T>[];
  loadingText: { id: string; defaultMessage: string };
  renderItem: (row: RowProps<T>) => ReactElement;
};

function Selector<T extends RowRecord>({ componentId, source, toSections, loadingText, renderItem }: SelectorProps<T>) {
  const theme = useSelector(getTheme);
  const onSelect = useSelector((state: StoreState) => state.views.post.selectedMenuAction.onSelect);
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const { rows, term, loading, hasLoaded, loadMore, search } = useSelectorRows(source);
  const hasChosen = useRef(false);
  useNavigatorStyles(componentId, theme);

  const choose = (_: string, row: T) => {
    if (hasChosen.current) return;
    hasChosen.current = true;
    onSelect?.(row);
    void popTopScreen(componentId);
  };

  const { textHighlighted } = theme.colors;
  const faint = changeOpacity(textHighlighted, 0.5);
  const list = useMemo(
    () => (toSections && !term ? ({ listType: SECTIONLIST, data: toSections(rows) } as const) : { data: rows }),
    [toSections, term, rows],
  );

  return (
    <View style={style.screen}>
      <ThemedStatusBar />
      <View style={style.search}>
        <SearchBar
          value={term}
          placeholder={intl.formatMessage({ id: 'search_bar.search', defaultMessage: 'Search' })}
          backgroundColor="transparent"
          inputHeight={33}
          inputStyle={style.searchInput}
          placeholderTextColor={faint}
          tintColorSearch={faint}
          tintColorDelete={faint}
          titleCancelColor={textHighlighted}
          autoCapitalize="none"
          keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
          onChangeText={search}
          onSearchButtonPress={search}
          onCancelButtonPress={() => search('')}
        />
      </View>
      <PagedList
        key="custom_list"
        {...list}
        theme={theme}
        loading={loading}
        loadingComponent={
          <View style={style.loading}>
            <FormattedText {...loadingText} style={style.loadingText} />
          </View>
        }
        noResults={
          loading || !hasLoaded ? null : (
            <View style={style.noResults}>
              <FormattedText
                id="mobile.custom_list.no_results"
                defaultMessage="No Results"
                style={style.noResultsText}
              />
            </View>
          )
        }
        onLoadMore={loadMore}
        onRowPress={choose}
        renderItem={renderItem}
      />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { absoluteLight, textHighlighted } }) => ({
  screen: { flex: 1, backgroundColor: absoluteLight },
  search: { marginVertical: 5, paddingHorizontal: 8 },
  searchInput: { backgroundColor: changeOpacity(textHighlighted, 0.2), color: textHighlighted, fontSize: 15 },
  loading: { height: 70, alignItems: 'center', justifyContent: 'center', backgroundColor: absoluteLight },
  loadingText: { color: changeOpacity(textHighlighted, 0.6) },
  noResults: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  noResultsText: { fontSize: 26, color: changeOpacity(textHighlighted, 0.5) },
}));

import { type ReactElement, type ReactNode, type Ref, useDeferredValue, useMemo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { useSteady } from '@/common/useSteady';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageDescriptor } from '@/i18n/formatter';
import { FormattedText } from '@/ui/FormattedText';
import type { SearchBarHandle } from '@/ui/forms/SearchBar';
import { ListSearchBar } from '@/ui/lists/ListSearchBar';
import { PagedList, type RowPress, type RowProps, type RowSection, SECTIONLIST } from '@/ui/lists/PagedList';
import { ROW_HEIGHT } from '@/ui/lists/SelectableRow';
import type { PagedSearch } from '@/ui/lists/usePagedSearch';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type SearchableListProps<T> = {
  list: PagedSearch<T>;
  /** For several lists in one place. Each begins at its top. */
  listId?: string;
  /** Groups the rows while nothing is searched for. */
  toSections?: (rows: readonly T[]) => RowSection<T>[];
  loadingText: MessageDescriptor;
  noResultsText?: MessageDescriptor;
  /** Draws a `SelectableRow`. */
  renderItem: (row: RowProps<T>) => ReactElement | null;
  onRowPress?: RowPress<T>;
  /** The rows show whether they are chosen. */
  selectable?: boolean;
  searchBar?: Ref<SearchBarHandle>;
  /** Stands between the search field and the rows. */
  children?: ReactNode;
};

const NO_RESULTS: MessageDescriptor = { id: 'mobile.custom_list.no_results' };

/** A list of people, channels or options with a field to search in it. `usePagedSearch` brings its rows. */
export function SearchableList<T extends { id: string }>(props: SearchableListProps<T>) {
  const { list, onRowPress } = props;
  // Rows are drawn anew only for what they show, not for another way to handle a press.
  const press = useSteady((id: string, item: T) => onRowPress?.(id, item));

  // What is typed shows at once. The rows are drawn after that, and never hold up the next letter.
  const shown = useDeferredValue(props);
  const rows = useMemo(
    () => <Rows key={shown.listId} {...shown} onRowPress={shown.onRowPress && press} />,
    [shown, press],
  );

  return (
    <>
      <ListSearchBar ref={props.searchBar} value={list.term} onChange={list.search} />
      {props.children}
      {rows}
    </>
  );
}

function Rows<T extends { id: string }>(props: SearchableListProps<T>) {
  const { list, toSections, loadingText, noResultsText = NO_RESULTS, renderItem, onRowPress, selectable } = props;
  const { rows, term, status, chosen } = list;
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const shown = useMemo(
    () => (toSections && !term.trim() ? ({ listType: SECTIONLIST, data: toSections(rows) } as const) : { data: rows }),
    [toSections, term, rows],
  );

  const loading = <FormattedText {...loadingText} style={style.loadingText} />;
  const failure = (
    <>
      <FormattedText id="mobile.failed_network_action.title" style={style.loadingText} />
      <Touchable onPress={list.retry} style={style.retry}>
        <FormattedText id="mobile.failed_network_action.retry" style={style.retryText} />
      </Touchable>
    </>
  );
  const noResults = (
    <View style={style.noResults}>
      <FormattedText {...noResultsText} style={style.noResultsText} />
    </View>
  );

  return (
    <PagedList
      {...shown}
      theme={theme}
      loading={status !== 'ready'}
      loadingComponent={<View style={style.loading}>{status === 'failed' ? failure : loading}</View>}
      noResults={status === 'ready' ? noResults : null}
      onLoadMore={list.loadMore}
      onRowPress={onRowPress}
      selectable={selectable}
      rowHeight={ROW_HEIGHT}
      renderItem={(row) => renderItem(selectable ? { ...row, selected: chosen.has(row.id) } : row)}
    />
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { absoluteLight, primaryMain, textHighlighted } }) => ({
  loading: { height: 70, alignItems: 'center', justifyContent: 'center', backgroundColor: absoluteLight },
  loadingText: { color: changeOpacity(textHighlighted, 0.6) },
  retry: { padding: 8 },
  retryText: { color: primaryMain },
  noResults: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  noResultsText: { fontSize: 26, color: changeOpacity(textHighlighted, 0.5) },
}));

import { type ReactElement, useMemo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { Theme } from '@/entities/preferences/theme';
import { select } from '@/platform/device';
import { Text } from '@/platform/text';
import { readingColumn } from '@/ui/layout/columns';
import { paddingLeft } from '@/ui/layout/insets';
import { List, SectionedList } from '@/ui/lists/List';
import { countThings, getPlace, getPlaces, SECTION_TITLE_HEIGHT, SEPARATOR_HEIGHT } from '@/ui/lists/row-places';
import { useLoadMore } from '@/ui/lists/useLoadMore';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export const FLATLIST = 'flat';
export const SECTIONLIST = 'section';

const INITIAL_ROWS = 15;
/** In heights of the list, half of it on either side: each row asks for its picture. */
const DRAWN_AROUND = 9;

/** A row of a list: a user, a channel, or an option with a value. */
export type RowRecord = { id?: string; key?: string; value?: string; selected?: boolean; disableSelect?: boolean };
export type RowSection<T> = { id: string; title?: string; data: readonly T[] };
export type RowPress<T> = (id: string, item: T) => void;

/** What `renderItem` gets, and what the row components take. */
export type RowProps<T> = {
  id: string;
  item: T;
  selected?: boolean;
  selectable?: boolean;
  enabled?: boolean;
  onPress?: RowPress<T>;
};

type SharedProps<T> = {
  loading?: boolean;
  /** Under the rows while `loading`. */
  loadingComponent?: ReactElement | null;
  /** In place of the rows when there are none. */
  noResults?: ReactElement | null;
  onLoadMore?: () => void;
  onRowPress?: RowPress<T>;
  /** Makes a press handler for each row, in place of `onRowPress`. */
  onRowSelect?: (sectionTitle: string | undefined, index: number) => RowPress<T>;
  renderItem: (row: RowProps<T>) => ReactElement | null;
  /** When all rows have the same. A long list then moves more smoothly. */
  rowHeight?: number;
  selectable?: boolean;
  theme: Theme;
  shouldRenderSeparator?: boolean;
  isLandscape?: boolean;
};

export type PagedListProps<T> = SharedProps<T> &
  (
    | {
        listType?: typeof FLATLIST;
        data: readonly T[];
        extraData?: unknown;
        refreshing?: boolean;
        onRefresh?: () => void;
      }
    | { listType: typeof SECTIONLIST; data: readonly RowSection<T>[] }
  );

const keyOf = (row: RowRecord, index: number): string => row.id || row.key || row.value || String(index);

function Separator() {
  return <View style={getStyleSheet(useSelector(getTheme)).separator} />;
}

/** A list whose owner brings page after page. */
export function PagedList<T extends RowRecord>(props: PagedListProps<T>) {
  const { theme, loading, loadingComponent, noResults, onRowPress, onRowSelect, renderItem, selectable } = props;
  const { shouldRenderSeparator = true, isLandscape = false, rowHeight } = props;
  const style = getStyleSheet(theme);

  const renderRow = (item: T, index: number, sectionTitle?: string) =>
    renderItem({
      id: item.id ?? '',
      item,
      selected: item.selected,
      selectable,
      ...('disableSelect' in item && { enabled: !item.disableSelect }),
      onPress: onRowSelect ? onRowSelect(sectionTitle, index) : onRowPress,
    });

  const sections = props.listType === SECTIONLIST ? props.data : undefined;
  const places = useMemo(() => rowHeight && sections && getPlaces(sections, rowHeight), [sections, rowHeight]);

  const shared = {
    ...useLoadMore(props.onLoadMore),
    keyExtractor: keyOf,
    ItemSeparatorComponent: shouldRenderSeparator ? Separator : undefined,
    ListEmptyComponent: noResults,
    ListFooterComponent: loading ? loadingComponent : null,
    // Else people under many letters fill the screen in steps.
    initialNumToRender: sections ? countThings(sections, INITIAL_ROWS) : INITIAL_ROWS,
    maxToRenderPerBatch: INITIAL_ROWS + 1,
    windowSize: DRAWN_AROUND,
    scrollEventThrottle: 60,
    keyboardShouldPersistTaps: 'always',
    keyboardDismissMode: 'on-drag',
    removeClippedSubviews: true,
    style: style.list,
    contentContainerStyle: style.content,
  } as const;

  if (props.listType === SECTIONLIST) {
    return (
      <SectionedList<T, RowSection<T>>
        {...shared}
        sections={props.data}
        getItemLayout={places ? (_, index) => places[index] ?? { length: 0, offset: 0, index } : undefined}
        extraData={loading}
        stickySectionHeadersEnabled={false}
        renderItem={({ item, index, section }) => renderRow(item, index, section.title)}
        renderSectionHeader={({ section }) => (
          <View style={style.sectionBase}>
            <View style={[style.section, paddingLeft(isLandscape)]}>
              <Text accessibilityRole="header" style={style.sectionText}>
                {section.id}
              </Text>
            </View>
          </View>
        )}
      />
    );
  }
  return (
    <List
      {...shared}
      data={props.data}
      getItemLayout={rowHeight ? (_, index) => getPlace(index, rowHeight) : undefined}
      extraData={props.extraData}
      refreshing={props.refreshing}
      onRefresh={props.onRefresh}
      refreshColor={theme.colors.textHighlighted}
      renderItem={({ item, index }) => renderRow(item, index)}
    />
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  list: { flex: 1, backgroundColor: colors.absoluteLight },
  content: { ...readingColumn, flexGrow: 1, ...select({ android: { paddingBottom: 20 } }) },
  separator: { height: SEPARATOR_HEIGHT, backgroundColor: changeOpacity(colors.textHighlighted, 0.1) },
  sectionBase: { backgroundColor: colors.absoluteLight },
  section: {
    height: SECTION_TITLE_HEIGHT,
    justifyContent: 'center',
    backgroundColor: changeOpacity(colors.textHighlighted, 0.07),
    paddingLeft: 10,
  },
  sectionText: { fontWeight: '500', color: colors.textHighlighted },
}));

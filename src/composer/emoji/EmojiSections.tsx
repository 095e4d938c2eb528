import { useMemo, useRef, useState } from 'react';
import {
  ActivityIndicator,
  Dimensions,
  type FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  View,
} from 'react-native';
import { useSelector } from 'react-redux';
import {
  countColumns,
  EMOJI_GUTTER,
  EMOJI_SIZE,
  findSection,
  getEmojisBySection,
  HEADER_HEIGHT,
  layOut,
  type PickerRow,
  ROW_HEIGHT,
  SECTION_LABELS,
  SIDES,
} from '@/composer/emoji/picker-sections';
import { useCustomEmojiPages } from '@/composer/emoji/useCustomEmojiPages';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { arrowKeys, tabBarKeys } from '@/platform/touch/arrow-keys';
import { EmojiRow } from '@/ui/emoji/EmojiRow';
import { AppIcon } from '@/ui/icons/AppIcon';
import { List } from '@/ui/lists/List';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** All emoji by kind, with a bar to jump from one kind to another. */
export function EmojiSections({ onEmojiPress }: { onEmojiPress: (name: string) => void }) {
  const theme = useSelector(getTheme);
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const list = useRef<FlatList<PickerRow>>(null);
  const sections = useSelector(getEmojisBySection);
  // Until it is known how much the phone's own buttons beside the screen leave.
  const [columns, setColumns] = useState(() => countColumns(Dimensions.get('window').width));
  const { rows, starts } = useMemo(() => layOut(sections, columns), [sections, columns]);
  const { missingPages, loadMoreCustomEmojis } = useCustomEmojiPages();
  const [currentSectionIndex, setCurrentSectionIndex] = useState(0);

  function handleSectionIconPress(index: number): void {
    setCurrentSectionIndex(index);
    list.current?.scrollToOffset({ offset: starts[index] ?? 0, animated: false });
    if (sections[index]?.key === 'custom') void loadMoreCustomEmojis();
  }

  function handleScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    const found = findSection(starts, contentOffset.y);
    // The last kinds fill no whole screen, so the list ends above the one that was jumped to.
    const isAtEnd = contentOffset.y + layoutMeasurement.height > contentSize.height - ROW_HEIGHT;
    setCurrentSectionIndex((current) => (isAtEnd ? Math.max(current, found) : found));
  }

  const label = (row: PickerRow['section']) => intl.formatMessage({ id: SECTION_LABELS[row].id });

  return (
    <View onLayout={({ nativeEvent: { layout } }) => setColumns(countColumns(layout.width))} style={style.container}>
      <List
        {...arrowKeys}
        ref={list}
        testID="emoji-list"
        data={rows}
        getItemLayout={(data, index) => {
          const { offset = 0, length = 0 } = data?.[index] ?? {};
          return { index, offset, length };
        }}
        renderItem={({ item: { items, section } }) =>
          items ? (
            <EmojiRow emojiGutter={EMOJI_GUTTER} emojiSize={EMOJI_SIZE} items={items} onEmojiPress={onEmojiPress} />
          ) : (
            <Text style={style.header}>{label(section)}</Text>
          )
        }
        initialNumToRender={20}
        scrollEventThrottle={16}
        onScroll={handleScroll}
        onEndReached={loadMoreCustomEmojis}
        onEndReachedThreshold={1}
        keyboardShouldPersistTaps="always"
        keyboardDismissMode="on-drag"
        ListFooterComponent={missingPages ? <ActivityIndicator color={theme.colors.textHighlighted} /> : null}
        style={style.list}
        contentContainerStyle={style.rows}
      />
      <View {...tabBarKeys} accessibilityRole="tablist" style={style.bar}>
        {sections.map(({ key }, index) => {
          const isCurrent = index === currentSectionIndex;
          return (
            <Touchable
              key={key}
              accessibilityRole="tab"
              accessibilityLabel={label(key)}
              aria-selected={isCurrent}
              onPress={() => handleSectionIconPress(index)}
              style={style.tab}
            >
              <AppIcon
                type="fontawesome"
                name={SECTION_LABELS[key].icon}
                size={17}
                style={isCurrent ? style.currentIcon : style.icon}
              />
            </Touchable>
          );
        })}
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { layoutTop, textHighlighted } }) => ({
  container: { flex: 1 },
  list: { flex: 1 },
  rows: { paddingHorizontal: SIDES / 2 },
  header: {
    height: HEADER_HEIGHT,
    lineHeight: HEADER_HEIGHT,
    fontSize: 15,
    fontWeight: 'bold',
    color: changeOpacity(textHighlighted, 0.2),
  },
  bar: {
    flexDirection: 'row',
    height: 35,
    backgroundColor: layoutTop,
    borderTopWidth: 1,
    borderTopColor: changeOpacity(textHighlighted, 0.3),
  },
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  icon: { color: changeOpacity(textHighlighted, 0.3) },
  currentIcon: { color: textHighlighted },
}));

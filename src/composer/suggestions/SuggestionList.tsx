import { useRef, useState } from 'react';
import { ActivityIndicator, type FlatList, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { Section } from '@/composer/suggestions/section';
import { useListKeys } from '@/composer/suggestions/useListKeys';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { List } from '@/ui/lists/List';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';
import { keepsFocus } from '@/ui/touch/focus';
import { Touchable } from '@/ui/touch/Touchable';

const HEADER_HEIGHT = 26;

/** A row, or without an id the title of a section. */
type Item = { key: string; section: Section; id?: string; offset: number; length: number };

function toItems(sections: readonly Section[]): Item[] {
  const items: Item[] = [];
  let offset = 0;
  const add = (item: Omit<Item, 'offset'>) => {
    items.push({ ...item, offset });
    offset += item.length;
  };
  for (const section of sections) {
    if (section.title) add({ key: section.key, section, length: HEADER_HEIGHT });
    for (const id of section.rows) add({ key: `${section.key}-${id}`, section, id, length: section.rowHeight });
  }
  return items;
}

export type SuggestionListProps = {
  /** What they were found for. */
  text: string;
  sections: readonly Section[];
  maxHeight: number;
  nestedScrollEnabled?: boolean;
  /** Nothing of it was wanted. */
  onClose: () => void;
};

export function SuggestionList({ text, sections, maxHeight, nestedScrollEnabled, onClose }: SuggestionListProps) {
  const theme = useSelector(getTheme);
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const list = useRef<FlatList<Item>>(null);
  const [items, holding] = useHeldItems(text, sections);
  const choose = ({ section, id }: Item) => id !== undefined && section.choose(id);

  const { box, chosen, optionId } = useListKeys({
    rows: items.filter(({ id }) => id !== undefined),
    text,
    onMove: (row) => list.current?.scrollToItem({ item: row, viewPosition: 0.5, animated: false }),
    onChoose: choose,
    onClose,
  });

  function renderItem({ item }: { item: Item }) {
    const { section, id, length } = item;
    if (id === undefined) {
      return (
        <View style={[style.header, { height: length }]}>
          {section.title && <Text style={style.title}>{intl.formatMessage({ id: section.title })}</Text>}
          {section.isLoading && <ActivityIndicator size="small" color={theme.colors.textHighlighted} />}
        </View>
      );
    }
    const isChosen = item.key === chosen;
    return (
      <Touchable
        id={optionId(item.key)}
        role="option"
        aria-selected={isChosen}
        focusable={false}
        testID="suggestion"
        onPress={() => choose(item)}
        style={[style.row, { height: length }, isChosen && style.chosen]}
      >
        <section.Row id={id} />
      </Touchable>
    );
  }

  return (
    <View ref={box} {...keepsFocus} {...holding} {...asListbox} testID="suggestions" style={[style.box, { maxHeight }]}>
      <List
        ref={list}
        data={items}
        extraData={chosen}
        renderItem={renderItem}
        getItemLayout={(data, index) => ({
          index,
          offset: data?.[index]?.offset ?? 0,
          length: data?.[index]?.length ?? 0,
        })}
        initialNumToRender={10}
        keyboardShouldPersistTaps="always"
        nestedScrollEnabled={nestedScrollEnabled}
        style={{ maxHeight }}
      />
    </View>
  );
}

const asListbox: object = inBrowser ? { role: 'listbox' } : {};

/** While a finger or the mouse is on the list its rows stay where they are, whatever the server adds. */
function useHeldItems(text: string, sections: readonly Section[]): [readonly Item[], object] {
  const [heldFor, hold] = useState<string | null>(null);
  const shown = useRef<{ text: string; items: Item[] }>(undefined);
  if (heldFor !== text || shown.current?.text !== text) shown.current = { text, items: toItems(sections) };
  const start = () => hold(text);
  const end = () => hold(null);
  // A mouse that only happens to lie there does not count until it moves.
  const holding = inBrowser
    ? { onMouseMove: start, onMouseLeave: end }
    : { onTouchStart: start, onTouchEnd: end, onTouchCancel: end };
  return [shown.current.items, holding];
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { layoutTop, textHighlighted } }) => {
  const line = changeOpacity(textHighlighted, 0.2);
  return {
    box: { backgroundColor: layoutTop, borderColor: line, borderWidth: 1 },
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      paddingHorizontal: 12,
      backgroundColor: changeOpacity(textHighlighted, 0.06),
      borderTopWidth: 1,
      borderTopColor: line,
    },
    title: { fontSize: 12, color: changeOpacity(textHighlighted, 0.7) },
    row: { borderTopWidth: 1, borderTopColor: line },
    chosen: { backgroundColor: changeOpacity(textHighlighted, 0.1) },
  };
});

import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, type FlatList, View } from 'react-native';
import { useSelector } from 'react-redux';
import { type Row, type Rows, toRows } from '@/composer/suggestions/rows';
import type { Section } from '@/composer/suggestions/section';
import { useListKeys } from '@/composer/suggestions/useListKeys';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { List } from '@/ui/lists/List';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';
import { Touchable } from '@/ui/touch/Touchable';

const LOWEST_ROW = 40;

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
  const list = useRef<FlatList<string>>(null);
  const [rows, holding] = useHeldRows(text, sections);
  const choose = ({ section, id }: Row) => id !== undefined && section.choose(id);

  const { box, chosen, optionId } = useListKeys({
    rows,
    text,
    onChoose: choose,
    onClose,
  });

  const latest = useRef(rows);
  latest.current = rows;
  useEffect(() => {
    const index = latest.current.indexOf(chosen);
    if (index < 0) return;
    const { offset, length } = latest.current.at(index);
    list.current?.scrollToOffset({ offset: Math.max(0, offset - (maxHeight - length) / 2), animated: false });
  }, [chosen, maxHeight]);

  function renderItem({ index }: { index: number }) {
    const row = rows.at(index);
    const { key, section, id, length } = row;
    if (id === undefined) {
      return (
        <View style={[style.header, { height: length }]}>
          {section.title && <Text style={style.title}>{intl.formatMessage({ id: section.title })}</Text>}
          {section.isLoading && <ActivityIndicator size="small" color={theme.colors.textHighlighted} />}
        </View>
      );
    }
    return (
      <Touchable
        id={optionId(key)}
        role="option"
        aria-selected={key === chosen}
        focusable={false}
        testID="suggestion"
        onPress={() => choose(row)}
        style={[style.row, { height: length }, key === chosen && style.chosen]}
      >
        <section.Row id={id} />
      </Touchable>
    );
  }

  return (
    <View ref={box} {...holding} {...asListbox} testID="suggestions" style={[style.box, { maxHeight }]}>
      <List
        ref={list}
        data={rows.ids}
        keyExtractor={(_, index) => rows.at(index).key}
        extraData={chosen}
        renderItem={renderItem}
        getItemLayout={(_, index) => ({ ...rows.at(index), index })}
        // Each key may bring other people with their pictures, so nothing is drawn that nobody sees.
        initialNumToRender={Math.ceil(maxHeight / LOWEST_ROW)}
        windowSize={3}
        keyboardShouldPersistTaps="always"
        nestedScrollEnabled={nestedScrollEnabled}
        style={{ maxHeight }}
      />
    </View>
  );
}

const asListbox: object = inBrowser ? { role: 'listbox' } : {};

/** While a finger or the mouse is on the list its rows stay where they are, whatever the server adds. */
function useHeldRows(text: string, sections: readonly Section[]): [Rows, object] {
  const [heldFor, hold] = useState<string | null>(null);
  const shown = useRef<{ text: string; rows: Rows }>(undefined);
  if (heldFor !== text || shown.current?.text !== text) shown.current = { text, rows: toRows(sections) };
  const start = () => hold(text);
  const end = () => hold(null);
  const holding = {
    onTouchStart: start,
    onTouchEnd: end,
    onTouchCancel: end,
    // A mouse that only happens to lie there does not count until it moves.
    ...(inBrowser && { onMouseMove: start, onMouseLeave: end }),
  };
  return [shown.current.rows, holding];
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

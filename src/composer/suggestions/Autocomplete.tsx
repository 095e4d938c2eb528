import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DateSuggestion } from '@/composer/suggestions/DateSuggestion';
import { SuggestionList } from '@/composer/suggestions/SuggestionList';
import type { Typed } from '@/composer/suggestions/section';
import { getMatchTermForDateMention } from '@/composer/suggestions/triggers';
import { useChannels } from '@/composer/suggestions/useChannels';
import { useCommands } from '@/composer/suggestions/useCommands';
import { useEmojis } from '@/composer/suggestions/useEmojis';
import { useListHeight } from '@/composer/suggestions/useListHeight';
import { usePeople } from '@/composer/suggestions/usePeople';
import { keepsFocus } from '@/ui/touch/focus';

export type AutocompleteProps = {
  /** The whole text, and where the cursor stands in it. */
  value?: string;
  cursorPosition?: number;
  /** Gets the whole new text after a pick. */
  onChangeText: (text: string, fromSuggestion: true) => void;
  /** Where the text is written; without it the channel that is open. */
  channelId?: string;
  rootId?: string;
  /** Under the search bar, with the search's own flags. */
  isSearch?: boolean;
  enableDateSuggestion?: boolean;
  maxHeight?: number;
  nestedScrollEnabled?: boolean;
};

const SEARCH_BAR_HEIGHT = 46;

/** The suggestions for what is being typed, over the text box or under the search bar. */
export function Autocomplete({
  value = '',
  cursorPosition = 0,
  onChangeText,
  channelId,
  rootId,
  isSearch = false,
  enableDateSuggestion = false,
  maxHeight,
  nestedScrollEnabled,
}: AutocompleteProps) {
  // A text that was completed or left as it is gets no suggestions until somebody writes on.
  const [settled, settle] = useState<string>();
  const text = value === settled ? '' : value;
  const before = text.slice(0, cursorPosition);
  const write = (next: string) => {
    settle(next);
    onChangeText(next, true);
  };
  const typed: Typed = { value: text, cursor: cursorPosition, before, isSearch, channelId, rootId, write };
  const sections = [usePeople(typed), useChannels(typed), useEmojis(typed), useCommands(typed)]
    .flat()
    .filter(({ rows }) => rows.length > 0);
  const [height, place] = useListHeight(isSearch, maxHeight);

  const isDate = isSearch && enableDateSuggestion && getMatchTermForDateMention(before) !== null;
  if (!sections.length && !isDate) return null;
  return (
    <View {...place} style={isSearch && styles.underSearchBar}>
      <View {...keepsFocus} style={!isSearch && styles.overTextBox}>
        {isDate ? (
          <DateSuggestion {...typed} />
        ) : (
          <SuggestionList
            text={before}
            sections={sections}
            maxHeight={height}
            nestedScrollEnabled={nestedScrollEnabled}
            onClose={() => settle(value)}
          />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  underSearchBar: { position: 'absolute', top: SEARCH_BAR_HEIGHT, left: 0, right: 0 },
  overTextBox: { position: 'absolute', bottom: 0, left: 0, right: 0 },
});

import { useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { EmojiSearchResults } from '@/composer/emoji/EmojiSearchResults';
import { EmojiSections } from '@/composer/emoji/EmojiSections';
import { useEmojiSearch } from '@/composer/emoji/useEmojiSearch';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { SearchBar } from '@/ui/forms/SearchBar';
import { changeOpacity, getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** Names are also typed as they stand in messages, between colons. */
export const filterEmojiSearchInput = (text: string): string => text.toLowerCase().replace(/^:|:$/g, '');

export type EmojiPickerProps = { onEmojiPress?: (name: string) => void };

/** All emoji there are, by kind or by name. */
export function EmojiPicker({ onEmojiPress = () => {} }: EmojiPickerProps) {
  const theme = useSelector(getTheme);
  const intl = useIntl();
  const style = getStyleSheetFromTheme(theme);
  const [searchTerm, changeSearchTerm] = useState('');
  const { textHighlighted } = theme.colors;
  const term = filterEmojiSearchInput(searchTerm);
  const similar = useEmojiSearch(term);
  return (
    <View style={style.picker}>
      <View style={style.searchBar}>
        <SearchBar
          testID="emoji-search"
          value={searchTerm}
          placeholder={intl.formatMessage({ id: 'search_bar.search' })}
          onChangeText={changeSearchTerm}
          onCancelButtonPress={() => changeSearchTerm('')}
          inputHeight={33}
          inputStyle={style.searchInput}
          backgroundColor="transparent"
          placeholderTextColor={changeOpacity(textHighlighted, 0.5)}
          tintColorSearch={changeOpacity(textHighlighted, 0.8)}
          tintColorDelete={changeOpacity(textHighlighted, 0.5)}
          titleCancelColor={textHighlighted}
          autoCapitalize="none"
          keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
        />
      </View>
      {term ? (
        <EmojiSearchResults term={term} similar={similar} onEmojiPress={onEmojiPress} />
      ) : (
        <EmojiSections onEmojiPress={onEmojiPress} />
      )}
    </View>
  );
}

const getStyleSheetFromTheme = makeStyleSheetFromTheme(({ colors: { absoluteLight, textHighlighted } }) => ({
  picker: { flex: 1 },
  searchBar: { backgroundColor: changeOpacity(textHighlighted, 0.2), paddingVertical: 5, paddingHorizontal: 8 },
  searchInput: { backgroundColor: absoluteLight, color: textHighlighted, fontSize: 13 },
}));

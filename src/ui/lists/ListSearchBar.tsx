import type { Ref } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { SearchBar, type SearchBarHandle } from '@/ui/forms/SearchBar';
import { readingColumn } from '@/ui/layout/columns';
import { changeOpacity, getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme } from '@/ui/theme/theme';

type ListSearchBarProps = {
  value: string;
  placeholder?: MessageId;
  onChange: (text: string) => void;
  ref?: Ref<SearchBarHandle>;
};

/** The search field above a list. */
export function ListSearchBar({ value, placeholder = 'search_bar.search', onChange, ref }: ListSearchBarProps) {
  const theme = useSelector(getTheme);
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const { textHighlighted } = theme.colors;
  const faint = changeOpacity(textHighlighted, 0.5);
  return (
    <View style={style.container}>
      <SearchBar
        ref={ref}
        value={value}
        placeholder={intl.formatMessage({ id: placeholder })}
        backgroundColor="transparent"
        inputHeight={33}
        inputStyle={style.input}
        placeholderTextColor={faint}
        tintColorSearch={faint}
        tintColorDelete={faint}
        titleCancelColor={textHighlighted}
        autoCapitalize="none"
        keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
        onChangeText={onChange}
        onSearchButtonPress={onChange}
        onCancelButtonPress={() => onChange('')}
      />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  container: { ...readingColumn, marginVertical: 5, paddingHorizontal: 8 },
  input: { backgroundColor: changeOpacity(textHighlighted, 0.2), color: textHighlighted, fontSize: 15 },
}));

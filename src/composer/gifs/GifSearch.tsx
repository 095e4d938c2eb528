import { useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { GifImage } from '@/composer/gifs/GifGrid';
import { GifPicker } from '@/composer/gifs/GifPicker';
import { saveSearchScrollPosition, searchIfNeededInitial } from '@/entities/gifs/actions';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import type { IconImage } from '@/platform/icons/types';
import { SearchBar } from '@/ui/forms/SearchBar';
import { readingColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import {
  changeOpacity,
  getKeyboardAppearanceFromTheme,
  makeStyleSheetFromTheme,
  useNavigatorStyles,
} from '@/ui/theme/theme';

export type GifSearchProps = { componentId: string; closeButton?: IconImage; onPressGif?: (gif: GifImage) => void };

/** Looks for GIFs by a word. Each one that is tapped is sent, as from the keyboard below. */
export function GifSearch({ componentId, closeButton, onPressGif }: GifSearchProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const [text, setText] = useState('');
  const { textHighlighted } = theme.colors;
  const faint = changeOpacity(textHighlighted, 0.5);
  useNavigatorStyles(componentId, theme);
  useTopBarButtons(componentId, { left: useCloseButton('close-edit-post', closeButton) });
  return (
    <View style={style.page}>
      <ThemedStatusBar />
      <View style={style.search}>
        <SearchBar
          testID="gif-search-input"
          value={text}
          placeholder={intl.formatMessage({ id: 'search_bar.search' })}
          onChangeText={setText}
          onSearchButtonPress={(typed) => {
            const term = typed.trim();
            if (!term) return;
            void dispatch(saveSearchScrollPosition(0));
            void dispatch(searchIfNeededInitial(term));
          }}
          onCancelButtonPress={() => setText('')}
          inputHeight={33}
          inputStyle={style.searchInput}
          backgroundColor="transparent"
          placeholderTextColor={faint}
          titleCancelColor={textHighlighted}
          autoCapitalize="none"
          autoFocus
          keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
        />
      </View>
      <GifPicker isFullScreen onPressGif={onPressGif} />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { layoutTop, textHighlighted } }) => ({
  page: { flex: 1, backgroundColor: layoutTop },
  search: { ...readingColumn, paddingVertical: 8, paddingHorizontal: 10 },
  searchInput: { backgroundColor: changeOpacity(textHighlighted, 0.1), color: textHighlighted, fontSize: 15 },
}));

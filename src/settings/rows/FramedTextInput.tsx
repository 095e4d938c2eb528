import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import {
  TextInputWithLocalizedPlaceholder,
  type TextInputWithLocalizedPlaceholderProps,
} from '@/ui/forms/TextInputWithLocalizedPlaceholder';
import { changeOpacity, getKeyboardAppearanceFromTheme } from '@/ui/theme/theme';

/** Room for a few lines of text among the rows. */
export function FramedTextInput(props: TextInputWithLocalizedPlaceholderProps) {
  const theme = useSelector(getTheme);
  const { layoutTop, textHighlighted } = theme.colors;
  return (
    <TextInputWithLocalizedPlaceholder
      {...props}
      multiline
      autoCapitalize="none"
      autoCorrect={false}
      returnKeyType="done"
      placeholderTextColor={changeOpacity(textHighlighted, 0.4)}
      keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
      style={{
        height: 150,
        padding: 16,
        fontSize: 15,
        lineHeight: 21,
        textAlignVertical: 'top',
        color: textHighlighted,
        backgroundColor: layoutTop,
        borderTopWidth: 1,
        borderBottomWidth: 1,
        borderColor: changeOpacity(textHighlighted, 0.1),
        // The browser's own ring would cross the edges of the page.
        outlineStyle: 'solid',
        outlineWidth: 0,
      }}
    />
  );
}

import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { blendColors, changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** Stands behind the last word of a message that was changed. */
export function EditedIndicator({ context, style }: { context: readonly string[]; style?: StyleProp<TextStyle> }) {
  const theme = useSelector(getTheme);
  const { usual, onColor } = getStyleSheet(theme);
  // Words as light as the page stand on a colour, where the usual grey cannot be seen.
  const edited = StyleSheet.flatten(style)?.color === theme.colors.absoluteLight ? onColor : usual;
  const text = useIntl().formatMessage({ id: 'post_message_view.edited' });
  return <Text style={[style, edited]}>{context[0] === 'paragraph' ? ` ${text}` : text}</Text>;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  usual: { color: blendColors(colors.absoluteLight, colors.textHighlighted, 0.3) },
  onColor: { color: changeOpacity(colors.absoluteLight, 0.63) },
}));

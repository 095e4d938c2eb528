import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { blendColors, makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** Stands behind the last word of a message that was changed. */
export function EditedIndicator({ context, style }: { context: readonly string[]; style?: StyleProp<TextStyle> }) {
  const { edited } = getStyleSheet(useSelector(getTheme));
  const text = useIntl().formatMessage({ id: 'post_message_view.edited', defaultMessage: '(edited)' });
  return <Text style={[style, edited]}>{context[0] === 'paragraph' ? ` ${text}` : text}</Text>;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  edited: { color: blendColors(colors.absoluteLight, colors.textHighlighted, 0.3) },
}));

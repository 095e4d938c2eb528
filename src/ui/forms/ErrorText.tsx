import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import type { ActionError } from '@/common/errors';
import { getTheme } from '@/entities/preferences/selectors';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

export type ShownError = string | Partial<Pick<ActionError, 'intl' | 'message'>>;

/** The red label of a form. Without an error it takes no room. */
export function ErrorText({ error, textStyle }: { error?: ShownError | null; textStyle?: StyleProp<TextStyle> }) {
  const theme = useSelector(getTheme);
  const intl = useIntl();
  if (!error) return null;
  const style = [
    globalStylesWithTheme(theme).errorLabel,
    { color: theme.colors.stateNegative || '#DA4A4A' },
    textStyle,
  ];
  const announced = { accessibilityRole: 'alert', accessibilityLiveRegion: 'polite', style } as const;
  return <Text {...announced}>{typeof error === 'string' ? error : getErrorText(intl, error)}</Text>;
}

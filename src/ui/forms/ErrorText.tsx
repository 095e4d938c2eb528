import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageValues } from '@/i18n/formatter';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

export type ShownError =
  string | { message?: string; intl?: { id: string; defaultMessage?: string; values?: MessageValues } };

/** The red label of a form. Without an error it takes no room. */
export function ErrorText({ error, textStyle }: { error?: ShownError | null; textStyle?: StyleProp<TextStyle> }) {
  const theme = useSelector(getTheme);
  if (!error) return null;
  const style = [
    globalStylesWithTheme(theme).errorLabel,
    { color: theme.colors.stateNegative || '#DA4A4A' },
    textStyle,
  ];
  const announced = { accessibilityRole: 'alert', accessibilityLiveRegion: 'polite', style } as const;
  if (typeof error === 'string') return <Text {...announced}>{error}</Text>;
  if (error.intl) return <FormattedText {...announced} {...error.intl} />;
  return <Text {...announced}>{error.message}</Text>;
}

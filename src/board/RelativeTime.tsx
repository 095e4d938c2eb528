import { memo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { describeAge } from '@/board/relative-time';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';

export type RelativeTimeProps = {
  value: number;
  theme: Theme;
  textStyle?: StyleProp<TextStyle>;
  isUpperCase?: boolean;
};

/** The age of a post. It is worked out when the text is drawn, and not again while it stands there. */
export const RelativeTime = memo(function RelativeTime({ value, theme, textStyle, isUpperCase }: RelativeTimeProps) {
  const age = describeAge(value, Date.now(), useIntl());
  return (
    <Text numberOfLines={1} style={[{ fontSize: 12, lineHeight: 16, color: theme.colors.textMuted }, textStyle]}>
      {isUpperCase ? age.toUpperCase() : age}
    </Text>
  );
});

import { memo, useSyncExternalStore } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { describeAge } from '@/board/relative-time';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { asTimePasses } from '@/ui/dates/as-time-passes';
import { getMoveToZone } from '@/ui/dates/clock';

export type RelativeTimeProps = {
  value: number;
  theme: Theme;
  textStyle?: StyleProp<TextStyle>;
  isUpperCase?: boolean;
};

/** The age of a post, also when the app stays open all day. */
export const RelativeTime = memo(function RelativeTime({ value, theme, textStyle, isUpperCase }: RelativeTimeProps) {
  const intl = useIntl();
  const moveToZone = useSelector(getMoveToZone);
  const age = useSyncExternalStore(asTimePasses, () => describeAge(value, Date.now(), intl, moveToZone));
  return (
    <Text numberOfLines={1} style={[{ fontSize: 12, lineHeight: 16, color: theme.colors.textMuted }, textStyle]}>
      {isUpperCase ? age.toUpperCase() : age}
    </Text>
  );
});

import { memo, useSyncExternalStore } from 'react';
import { AppState, type StyleProp, type TextStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { describeAge } from '@/board/relative-time';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { getMoveToZone } from '@/ui/dates/clock';

export type RelativeTimeProps = {
  value: number;
  theme: Theme;
  textStyle?: StyleProp<TextStyle>;
  isUpperCase?: boolean;
};

function whenBack(look: () => void): () => void {
  const subscription = AppState.addEventListener('change', look);
  return () => subscription.remove();
}

/** The age of a post. It is worked out when the text is drawn, and when somebody comes back to the app. */
export const RelativeTime = memo(function RelativeTime({ value, theme, textStyle, isUpperCase }: RelativeTimeProps) {
  const intl = useIntl();
  const moveToZone = useSelector(getMoveToZone);
  const age = useSyncExternalStore(whenBack, () => describeAge(value, Date.now(), intl, moveToZone));
  return (
    <Text numberOfLines={1} style={[{ fontSize: 12, lineHeight: 16, color: theme.colors.textMuted }, textStyle]}>
      {isUpperCase ? age.toUpperCase() : age}
    </Text>
  );
});

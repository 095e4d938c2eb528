import type { StyleProp, ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Path, Svg } from '@/platform/svg';
import { Touchable } from '@/ui/touch/Touchable';

export type RetryButtonProps = { size: number; onPress?: () => void; style?: StyleProp<ViewStyle> };

/**
 * Stands beside a post that could not be sent. Its sign is drawn and not loaded as a picture, because it is needed just
 * when there is no connection.
 */
export function RetryButton({ size, onPress, style }: RetryButtonProps) {
  const intl = useIntl();
  const { stateNegative } = useSelector(getTheme).colors;
  return (
    <Touchable
      testID="failed-post"
      accessibilityLabel={intl.formatMessage({ id: 'mobile.post.failed_title' })}
      onPress={onPress}
      style={style}
    >
      <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden>
        <Path
          d="M20.5 4.5v5h-5M20 9.5a8.5 8.5 0 1 0 .2 5"
          fill="none"
          stroke={stateNegative}
          strokeLinecap="round"
          strokeLinejoin="round"
          strokeWidth={2.2}
        />
      </Svg>
    </Touchable>
  );
}

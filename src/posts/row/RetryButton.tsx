import type { StyleProp, ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { RetrySign } from '@/ui/icons/RetrySign';
import { Touchable } from '@/ui/touch/Touchable';

export type RetryButtonProps = { size: number; onPress?: () => void; style?: StyleProp<ViewStyle> };

/** Stands beside a post that could not be sent. */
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
      <RetrySign size={size} color={stateNegative} />
    </Touchable>
  );
}

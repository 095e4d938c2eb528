import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { noteBackButton } from '@/platform/navigation/quick-taps';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Touchable } from '@/ui/touch/Touchable';

/** Leads back to where the conversation was opened from. */
export function ChannelDrawerButton({ onPress }: { onPress: () => void }) {
  const { textMuted } = useSelector(getTheme).colors;
  const goBack = usePreventDoubleTap(onPress);
  const label = useIntl().formatMessage({ id: 'mobile.rate.back' });
  return (
    <Touchable ref={noteBackButton} onPress={goBack} accessibilityLabel={label} testID="back" style={styles.button}>
      <AmbrellIcon name="chevron-down-filled" size={24} color={textMuted} style={styles.icon} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: { height: '100%', justifyContent: 'center', paddingLeft: 16, paddingRight: 8 },
  // It points down for menus, and back when it is turned.
  icon: { transform: [{ rotate: '90deg' }] },
});

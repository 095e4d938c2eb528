import { Image, StyleSheet, View } from 'react-native';
import { useProfileNavigation } from '@/channels/bars/useProfileNavigation';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { UserRecord } from '@/client/records';
import { useIntl } from '@/i18n/IntlProvider';
import { isAndroid } from '@/platform/device';
import { Touchable } from '@/ui/touch/Touchable';

export type TopBarProfileButtonProps = { selectedSegment: number; currentUser?: UserRecord };

const BOARDS: readonly number[] = [General.SEGMENTS.PUBLIC_BOARD, General.SEGMENTS.COMPANY_BOARD];

/** Leads from the boards to the user's own profile. */
export function TopBarProfileButton({ selectedSegment, currentUser }: TopBarProfileButtonProps) {
  const { goToMyProfile } = useProfileNavigation(currentUser);
  const label = useIntl().formatMessage({ id: 'mobile.routes.user_profile' });
  if (!isAndroid || !BOARDS.includes(selectedSegment)) return null;
  return (
    <View style={styles.row}>
      <Touchable onPress={goToMyProfile} accessibilityLabel={label} style={styles.button}>
        <Image source={require('../../../assets/images/profile_icon.png')} style={styles.picture} />
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    height: ViewTypes.ANDROID_TOP_PORTRAIT,
    paddingRight: 16,
    alignItems: 'flex-end',
    justifyContent: 'center',
    zIndex: 10,
  },
  button: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  picture: { width: 24, height: 24 },
});

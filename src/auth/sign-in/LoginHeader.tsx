import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AppConfig } from '@/config';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { resetToSelectServer, resetToWelcome } from '@/shell/navigation/navigation';
import { ManagedConfigHandler } from '@/shell/session/managed-config';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

/** Where the person chooses the server, they also choose between its ways to sign in. */
const goToFirstScreen = () =>
  AppConfig.AutoSelectServerUrl ? resetToWelcome() : resetToSelectServer(ManagedConfigHandler.allowOtherServers);

/** The way back to the first screen, and the way to the other form. */
export function LoginHeader({ canGoBack, rightButton }: { canGoBack: boolean; rightButton: ReactNode }) {
  const { closeIcon } = globalStylesWithTheme(useSelector(getTheme));
  const label = useIntl().formatMessage({ id: 'mobile.rate.back' });
  return (
    <View style={styles.row}>
      {canGoBack ? (
        <Touchable accessibilityLabel={label} onPress={() => void goToFirstScreen()}>
          <AmbrellIcon name="arrow-left" style={closeIcon} />
        </Touchable>
      ) : (
        <View />
      )}
      {rightButton}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    minHeight: 56,
    paddingHorizontal: 8,
  },
});

import { useEffect, useRef, useState } from 'react';
import { Image, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { useUpgradeDownload } from '@/app/useUpgradeDownload';
import { logError } from '@/client/actions/errors';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { UpgradeTypes } from '@/client/constants/views';
import { themes } from '@/entities/preferences/theme';
import { insets } from '@/platform/device';
import {
  checkUpgradeType,
  getClientUpgradeConfig,
  isUpgradeAvailable,
  setLastUpgradeCheck,
  type UpgradeType,
} from '@/shell/device/client-upgrade';
import { dismissOverlay } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

const CHECK_SPACING = 60_000;
const MARGIN = 24;

/** Covers the app when the server has a newer version of it. */
export function ClientUpgradeListener() {
  const dispatch = useDispatch<Dispatch>();
  const { currentVersion, minVersion, latestVersion, pendingPackage, forceUpgrade, lastUpgradeCheck } =
    useSelector(getClientUpgradeConfig);
  const window = useWindowDimensions();
  const checkedAt = useRef(lastUpgradeCheck);
  const [upgradeType, setUpgradeType] = useState<UpgradeType>(UpgradeTypes.NO_UPGRADE);
  const download = useUpgradeDownload(pendingPackage);

  useEffect(() => {
    checkedAt.current = lastUpgradeCheck;
  }, [lastUpgradeCheck]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another waiting package asks for another look
  useEffect(() => {
    if (!forceUpgrade && Date.now() - checkedAt.current <= CHECK_SPACING) return;
    const onError = (message: string) => void dispatch(logError(new Error(message)));
    const type = checkUpgradeType(currentVersion, minVersion, latestVersion, onError);
    setUpgradeType(type);
    if (isUpgradeAvailable(type)) dispatch(setLastUpgradeCheck());
    else void dismissOverlay('ClientUpgradeListener');
  }, [dispatch, forceUpgrade, currentVersion, minVersion, latestVersion, pendingPackage]);

  if (!isUpgradeAvailable(upgradeType)) return null;
  const width = Math.min(window.width - 2 * MARGIN, formColumn.maxWidth);
  return (
    <View
      accessibilityViewIsModal
      style={[styles.panel, { height: window.height, paddingHorizontal: (window.width - width) / 2 }]}
    >
      <ScrollView contentContainerStyle={styles.page}>
        <Image
          source={require('../../assets/images/illustration/client_upgrade.png')}
          resizeMode="contain"
          style={{ width, height: width * General.COMPONENT_LANDSCAPE_RATIO }}
        />
        <FormattedText id="mobile.zarn.upgrade" defaultMessage="Zarn is migrated" style={texts.titleMini} />
        <FormattedText
          id="client_upgrade.title"
          defaultMessage="Download new version of Zarn"
          accessibilityRole="header"
          style={texts.headerV3}
        />
        <FormattedText
          id="client_upgrade.sub_heading"
          defaultMessage="You can continue getting our care with next version. Please download latest version."
          style={texts.description}
        />
      </ScrollView>
      <View style={styles.tip}>
        <AmbrellIcon name="info-circle-regular" size={18} color={themes.default.colors.textMuted} />
        <FormattedText
          id="client_upgrade.title"
          defaultMessage="If you downloaded the new app you can delete this one"
          style={[texts.tip, styles.tipText]}
        />
      </View>
      <Button id="client_upgrade.button" defaultMessage="Download" onPress={download} />
    </View>
  );
}

// The panel is white in every theme.
const texts = globalStylesWithTheme(themes.default);
const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 100,
    paddingTop: insets.top + MARGIN,
    paddingBottom: insets.bottom + MARGIN,
    backgroundColor: 'white',
  },
  page: { flexGrow: 1, justifyContent: 'center', gap: 8 },
  tip: { flexDirection: 'row', alignItems: 'center', marginVertical: 16 },
  tipText: { flex: 1, marginLeft: 8 },
});

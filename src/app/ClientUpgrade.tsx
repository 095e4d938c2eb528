import { useEffect, useState } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { useUpgradeDownload } from '@/app/useUpgradeDownload';
import { logError } from '@/client/actions/errors';
import type { Dispatch, PlainThunk } from '@/client/actions/types';
import { UpgradeTypes } from '@/client/constants/views';
import { getTheme } from '@/entities/preferences/selectors';
import { getPackage } from '@/platform/hotUpdate';
import type { Package } from '@/platform/hotUpdate/types';
import type { IconImage } from '@/platform/icons/types';
import {
  checkUpgradeType,
  getClientUpgradeConfig,
  isUpgradeAvailable,
  setLastUpgradeCheck,
  type UpgradeType,
} from '@/shell/device/client-upgrade';
import { dismissModal, popTopScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { BUTTON_TYPE, Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { useNavigatorStyles } from '@/ui/theme/theme';

const { CAN_UPGRADE, CAN_UPDATE, MUST_UPGRADE, MUST_UPDATE, NO_UPGRADE, IS_BETA } = UpgradeTypes;

/** The check that a person asks for. Nothing can be found without a bound and a place to get the app from. */
const checkForUpgrade = (): PlainThunk<UpgradeType> => (dispatch, getState) => {
  const { currentVersion, minVersion, latestVersion, downloadLink } = getClientUpgradeConfig(getState());
  if (!(latestVersion || minVersion) || !downloadLink) return NO_UPGRADE;
  const onError = (message: string) => void dispatch(logError(new Error(message)));
  const type = checkUpgradeType(currentVersion, minVersion, latestVersion, onError);
  if (type !== NO_UPGRADE) dispatch(setLastUpgradeCheck());
  return type;
};

function getTextsOf(type: string, hasPackage: boolean) {
  if (type === MUST_UPGRADE || type === MUST_UPDATE) return 'mobile.client_upgrade.must_upgrade';
  if (type === CAN_UPGRADE || type === CAN_UPDATE || hasPackage) return 'mobile.client_upgrade.can_upgrade';
  return 'mobile.client_upgrade.no_upgrade';
}

/** A hot update is named by the version that it belongs to and its number. */
const getVersionOf = ({ appVersion, label }: Package): string => `${appVersion}-${(label.match(/\d+/g) ?? []).join()}`;

type ClientUpgradeProps = {
  componentId: string;
  /** The person has asked, so the screen looks for itself. */
  userCheckedForUpgrade?: boolean;
  upgradeType?: string;
  closeAction?: () => void;
  closeButton?: IconImage;
};

export function ClientUpgrade(props: ClientUpgradeProps) {
  const { componentId, userCheckedForUpgrade = false, upgradeType = NO_UPGRADE, closeAction, closeButton } = props;
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const known = useSelector(getClientUpgradeConfig);
  const [found, setFound] = useState<string>(NO_UPGRADE);
  const [latest, setLatest] = useState<Package | null>(null);
  const pendingPackage = known.pendingPackage ?? latest;
  const download = useUpgradeDownload(pendingPackage);
  useNavigatorStyles(componentId, theme);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen opens
  useEffect(() => {
    if (userCheckedForUpgrade) setFound(dispatch(checkForUpgrade()));
    if (known.pendingPackage) return;
    getPackage('latest')
      .then((offered) => offered?.isPending && setLatest(offered))
      .catch((error) => console.warn('The hot updates could not be read', error));
  }, []);
  const left = useCloseButton('close-upgrade', closeButton);
  useTopBarButtons(componentId, { left: closeButton && left });

  const close = () => {
    if (closeAction) closeAction();
    else if (userCheckedForUpgrade) popTopScreen(componentId);
    else void dismissModal();
  };

  const type = userCheckedForUpgrade ? found : upgradeType;
  const texts = getTextsOf(type, pendingPackage !== null);
  const latestVersion = pendingPackage ? getVersionOf(pendingPackage) : known.latestVersion || known.currentVersion;
  const { headerV3, description } = globalStylesWithTheme(theme);
  const line = [description, styles.text];
  return (
    <ScrollView style={{ backgroundColor: theme.colors.layoutTop }} contentContainerStyle={styles.page}>
      <ThemedStatusBar />
      <Image source={require('../../assets/images/logo.png')} style={styles.logo} />
      <FormattedText id={`${texts}_title` as const} accessibilityRole="header" style={[headerV3, styles.text]} />
      <FormattedText id={`${texts}_subtitle` as const} style={line} />
      {type === IS_BETA ? null : (
        <FormattedText id="mobile.client_upgrade.current_version" values={{ version: latestVersion }} style={line} />
      )}
      <FormattedText
        id="mobile.client_upgrade.latest_version"
        values={{ version: known.currentVersion }}
        style={line}
      />
      {pendingPackage || isUpgradeAvailable(type) ? (
        <View style={styles.buttons}>
          <Button id="mobile.client_upgrade.upgrade" theme={theme} onPress={download} />
          {known.forceUpgrade ? null : (
            <Button id="mobile.client_upgrade.close" type={BUTTON_TYPE.SECONDARY} theme={theme} onPress={close} />
          )}
        </View>
      ) : null}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { ...formColumn, flexGrow: 1, justifyContent: 'center', padding: 24 },
  logo: { width: 72, height: 72, alignSelf: 'center', marginBottom: 24 },
  text: { textAlign: 'center', marginBottom: 8 },
  buttons: { marginTop: 24, gap: 16 },
});

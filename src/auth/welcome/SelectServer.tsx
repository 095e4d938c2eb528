import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { normalizeServerUrl } from '@/auth/welcome/connect';
import { usePingServer } from '@/auth/welcome/usePingServer';
import { useRememberServerChoice } from '@/auth/welcome/useRememberServerChoice';
import { Walkthrough } from '@/auth/welcome/Walkthrough';
import type { Dispatch, PlainThunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { UpgradeTypes } from '@/client/constants/views';
import { useOneTask } from '@/common/useOneTask';
import { AppConfig } from '@/config';
import { resetPing } from '@/entities/general/actions';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { themes } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { useScreen } from '@/platform/navigation';
import {
  checkUpgradeType,
  getClientUpgradeConfig,
  isUpgradeAvailable,
  setLastUpgradeCheck,
  type UpgradeType,
} from '@/shell/device/client-upgrade';
import { isJapanLocale } from '@/shell/device/locale';
import { flashMessage, goToScreen } from '@/shell/navigation/navigation';
import { TelemetryRecorder } from '@/shell/reports/telemetry';
import type { StoreState } from '@/store/state';
import { RadioQuestion } from '@/ui/forms/RadioQuestion';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { isValidUrl } from '@/ui/links/urls';

const { ja, en } = General.EMOJI_FLAG;
const lightPage = themes.default.colors.layoutTop;

const REGIONS = [
  { english: `${ja}   Japan`, japanese: `${ja}   日本`, url: AppConfig.JapanServerUrl },
  { english: `${en}   Mongolia`, japanese: `${en}   モンゴル`, url: AppConfig.DefaultServerUrl },
  // Not every build has a server in each.
].filter(({ url }) => url !== '');

type Region = (typeof REGIONS)[number];

const labelOf = ({ english, japanese }: Region): string => (isJapanLocale() ? japanese : english);

/** Whether the app is too old for the server that was just reached. */
const checkUpgrade = (): PlainThunk<UpgradeType> => (dispatch, getState) => {
  dispatch(setLastUpgradeCheck());
  const { currentVersion, minVersion, latestVersion } = getClientUpgradeConfig(getState());
  return checkUpgradeType(currentVersion, minVersion, latestVersion);
};

const offersWebSignIn = (): PlainThunk<boolean> => (_, getState) => {
  const { EnableSaml, EnableSignUpWithGitLab, EnableSignUpWithOffice365 } = getConfig(getState());
  return [EnableSaml, EnableSignUpWithGitLab, EnableSignUpWithOffice365].includes('true');
};

/** The first screen of builds that leave the choice of the region to the person. */
export function SelectServer({ allowOtherServers }: { allowOtherServers?: boolean }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const { serverUrl } = useSelector((state: StoreState) => state.views.selectServer);
  const { layoutTop } = useSelector(getTheme).colors;
  const rememberServerChoice = useRememberServerChoice();
  const pingServer = usePingServer();
  const [connecting, run] = useOneTask();
  const [region, setRegion] = useState<Region | null>(null);
  const [connected, setConnected] = useState(false);
  const [footerHeight, setFooterHeight] = useState(0);

  const handleLoginOptions = () => {
    if (dispatch(offersWebSignIn())) {
      void dispatch(resetPing());
      void goToScreen('LoginOptions', intl.formatMessage({ id: 'mobile.routes.loginOptions' }));
    } else {
      void goToScreen('CreateAccount', '', {}, { topBar: { visible: false } });
    }
  };

  const leadOn = () => {
    const upgradeType = AppConfig.EnableMobileClientUpgrade ? dispatch(checkUpgrade()) : UpgradeTypes.NO_UPGRADE;
    if (!isUpgradeAvailable(upgradeType)) return handleLoginOptions();
    const title = intl.formatMessage({ id: 'mobile.client_upgrade' });
    const passProps = { closeAction: handleLoginOptions, upgradeType };
    void goToScreen('ClientUpgrade', title, passProps, { statusBar: { visible: false } });
  };

  const connect = async (address: string) => {
    const url = normalizeServerUrl(address);
    if (!isValidUrl(url)) {
      const text = 'mobile.flash_message';
      flashMessage(General.FEEDBACK_TYPES.WARN, '', '', `${text}.heyy`, `${text}.url_requirement`);
    } else if (await pingServer(url)) {
      // Only now: a server that does not answer must not keep the person from choosing again.
      rememberServerChoice();
      setConnected(true);
      leadOn();
    }
  };
  // A managed device has its server already, which may only have been out of reach.
  const address = region?.url ?? (allowOtherServers ? '' : serverUrl);
  const handleConnect = () => run(() => connect(address));

  // Whoever comes back may choose again.
  useScreen({ screenDidDisappear: () => setConnected(false) });

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen opens
  useEffect(() => {
    TelemetryRecorder.end(['start:select_server_screen']);
    void TelemetryRecorder.save();
    if (address) void handleConnect();
  }, []);

  const choices = REGIONS.map(labelOf);
  return (
    <View style={[styles.screen, { backgroundColor: layoutTop }]}>
      <ThemedStatusBar />
      <Walkthrough footerHeight={footerHeight} />
      <View style={styles.footer} onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}>
        <View style={[styles.regions, layoutTop !== lightPage && styles.card]}>
          <RadioQuestion
            // The labels change their language with the server, and the choice must stay marked.
            key={choices.join()}
            question={{ title: '', name: 'select_server', choices }}
            activeValue={region && labelOf(region)}
            theme={themes.default}
            suffixCheckmark={false}
            disabled={connecting}
            onItemSelected={(_, label) => setRegion(REGIONS.find((row) => labelOf(row) === label) ?? null)}
          />
        </View>
        <Button
          id="mobile.routes.selectRegion.continue"
          loading={connected || connecting}
          disabled={!address}
          onPress={handleConnect}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  footer: { ...formColumn, paddingHorizontal: 16, paddingTop: 16, paddingBottom: 40 },
  regions: { marginBottom: 16 },
  // The regions keep the light theme's colours, so they need its page colour around them.
  card: { padding: 8, borderRadius: 8, backgroundColor: lightPage },
});

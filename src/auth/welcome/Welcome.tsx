import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { TextLink } from '@/auth/TextLink';
import { useRememberServerChoice } from '@/auth/welcome/useRememberServerChoice';
import { Walkthrough } from '@/auth/welcome/Walkthrough';
import type { Dispatch, PlainThunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { usePreventDoubleTap } from '@/common/timing';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { goToScreen } from '@/shell/navigation/navigation';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { loadServerConfig } from '@/shell/root-actions';
import { handleServerUrlChanged } from '@/shell/session/session';
import { FormattedText } from '@/ui/FormattedText';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

/** Nobody has told the client yet which server it talks to. */
const chooseServer = (): PlainThunk => (dispatch, getState) => {
  const { serverUrl } = getState().views.selectServer;
  const url = serverUrl || AppRuntimeState.currentServerUrl;
  if (url && Client4.getUrl() !== url) Client4.setUrl(url);
  if (url && !serverUrl) dispatch(handleServerUrlChanged(url));
  if (Object.keys(getConfig(getState())).length === 0) void dispatch(loadServerConfig());
};

/** The first screen: what the app is for, and the two ways in. */
export function Welcome() {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const rememberServerChoice = useRememberServerChoice();
  const [footerHeight, setFooterHeight] = useState(100);

  useEffect(() => dispatch(chooseServer()), [dispatch]);

  const leaveFor = (screen: 'CreateAccount' | 'Login') => {
    rememberServerChoice();
    void goToScreen(screen, '', {}, { topBar: { visible: false } });
  };
  const goToRegistration = usePreventDoubleTap(() => leaveFor('CreateAccount'));
  const goToLogin = usePreventDoubleTap(() => leaveFor('Login'));

  return (
    <View style={[styles.screen, { backgroundColor: theme.colors.layoutTop }]}>
      <ThemedStatusBar />
      <Walkthrough footerHeight={footerHeight} />
      <View style={styles.footer} onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}>
        <Button id="mobile.routes.register" onPress={goToRegistration} />
        <FormattedText
          id="mobile.routes.register.already_has_account"
          values={{
            login: (
              <TextLink
                id="mobile.routes.login"
                style={globalStylesWithTheme(theme).primaryTextButton}
                onPress={goToLogin}
              />
            ),
          }}
          style={[globalStylesWithTheme(theme).textWithLink, styles.login]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  footer: { ...formColumn, paddingHorizontal: 16, paddingTop: 16, paddingBottom: 40 },
  login: { textAlign: 'center', marginTop: 16 },
});

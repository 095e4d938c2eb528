import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { parseUrl } from '@/auth/parse-url';
import { handleSuccessfulLogin, scheduleExpiredNotification } from '@/auth/sign-in/completion';
import { getSsoPages, LAYOUT_SCRIPT, needsLayout, readRefusal, SEND_BODY_TEXT } from '@/auth/sign-in/sso-pages';
import type { Dispatch } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { toError } from '@/common/errors';
import { setStoreFromLocalData } from '@/entities/general/actions';
import { getTheme } from '@/entities/preferences/selectors';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import { clearCookies, getCookies } from '@/platform/http';
import { afterInteractions } from '@/platform/navigation';
import { Text } from '@/platform/text';
import { WebView } from '@/platform/webView';
import type { WebViewHandle } from '@/platform/webView/types';
import { isLandscape } from '@/shell/device/device';
import { resetToChannel } from '@/shell/navigation/navigation';
import { loadTimeCounters } from '@/shell/reports/telemetry';
import { getSessionCode, takeHiddenSession } from '@/shell/session/csrf';
import type { StoreState } from '@/store/state';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { Loading } from '@/ui/placeholders/Loading';
import { changeOpacity } from '@/ui/theme/theme';

const SESSION_COOKIE = 'CVAUTHTOKEN';

/** Signs in on the server's own pages and takes the session over from there. */
export function SSO({ ssoType }: { ssoType: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const { serverUrl } = useSelector((state: StoreState) => state.views.selectServer);
  const theme = useSelector(getTheme);
  const inset = paddingHorizontal(useSelector(isLandscape));
  const [{ loginUrl, completionPath }] = useState(() => getSsoPages(serverUrl, ssoType));
  const webView = useRef<WebViewHandle>(null);
  const isSignedIn = useRef(false);
  const codeBefore = useRef('');
  const [error, setError] = useState('');
  const [renderWebView, setRenderWebView] = useState(false);
  const [jsCode, setJsCode] = useState('');
  const [messagingEnabled, setMessagingEnabled] = useState(false);

  const onLoadEndError = (thrown: unknown) => setError(getErrorText(intl, toError(thrown)));

  // A session of before must not sign in whoever comes next.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen opens
  useEffect(() => {
    const prepare = async () => {
      await clearCookies();
      codeBefore.current = await getSessionCode(serverUrl);
      setRenderWebView(true);
    };
    const start = afterInteractions(() => void prepare().catch(onLoadEndError));
    return () => start.remove();
  }, []);

  const goToChannel = () => {
    loadTimeCounters.initialLoad = Date.now();
    dispatch(scheduleExpiredNotification(intl));
    return resetToChannel();
  };

  /** Without a token the session is the browser's cookie. */
  const takeSession = async (token: string) => {
    setRenderWebView(false);
    const url = Client4.getUrl();
    await dispatch(setStoreFromLocalData({ url, token }));
    if (!(await dispatch(handleSuccessfulLogin()))) {
      Client4.setToken('');
      Client4.setCSRF('');
      throw new Error(intl.formatMessage({ id: 'mobile.authentication_error.message' }));
    }
    await goToChannel();
  };

  /** Goes on with the session that the pages have opened, or else does as told. */
  const goOn = async (otherwise: () => void) => {
    if (isSignedIn.current) return;
    try {
      const token = (await getCookies(serverUrl))[SESSION_COOKIE]?.value ?? '';
      const hasSession = token !== '' || (await takeHiddenSession(serverUrl, codeBefore.current));
      if (isSignedIn.current) return;
      isSignedIn.current = hasSession;
      await (hasSession ? takeSession(token) : otherwise());
    } catch (thrown) {
      onLoadEndError(thrown);
    }
  };

  const onLoadEnd = (url: string) => {
    if (!url.includes(completionPath)) return;
    void goOn(() => {
      if (!error) webView.current?.injectJavaScript(SEND_BODY_TEXT);
    });
  };

  const onNavigationStateChange = (address: string) => {
    const url = parseUrl(address);
    const isProvider = needsLayout(url);
    if (isProvider) setJsCode(LAYOUT_SCRIPT);
    setMessagingEnabled(!isProvider && url?.pathname === completionPath);
  };

  const onMessage = (data: string) => {
    const refusal = messagingEnabled && readRefusal(data);
    if (refusal) setError(refusal);
  };

  const content = () => {
    if (error) {
      const color = changeOpacity(theme.colors.textHighlighted, 0.4);
      return (
        <Text accessibilityRole="alert" style={[styles.error, { color }]}>
          {error}
        </Text>
      );
    }
    if (!renderWebView) return <Loading />;
    return (
      <WebView
        ref={webView}
        source={{ uri: loginUrl, headers: { 'X-Mobile-App': 'brevlo' } }}
        injectedJavaScript={jsCode}
        renderLoading={() => <Loading />}
        renderBesideWindow={(open) => (
          <View style={styles.beside}>
            {/* Some services cut their window off from the app, which then does not see when they are done. */}
            <Button id="mobile.routes.selectRegion.continue" theme={theme} onPress={() => void goOn(open)} />
          </View>
        )}
        onNavigationStateChange={({ url }) => onNavigationStateChange(url)}
        onLoadEnd={({ url }) => onLoadEnd(url)}
        onMessage={({ data }) => onMessage(data)}
        style={styles.page}
      />
    );
  };

  return (
    <View style={[styles.page, inset]}>
      <ThemedStatusBar />
      {content()}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  beside: { ...formColumn, flex: 1, justifyContent: 'center', padding: 16 },
  error: { marginTop: 40, paddingHorizontal: 30, textAlign: 'center', fontSize: 16, lineHeight: 23 },
});

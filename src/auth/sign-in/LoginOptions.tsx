import { useEffect, useRef } from 'react';
import { Dimensions, Image, ScrollView, StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import { getLoginOptions, type LoginOption } from '@/auth/sign-in/login-options';
import { usePreventDoubleTap } from '@/common/timing';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import { goToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { formColumn } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { GlobalStyles, globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

export function LoginOptions() {
  const intl = useIntl();
  const config = useSelector(getConfig);
  const theme = useSelector(getTheme);
  const inset = paddingHorizontal(useSelector(isLandscape));
  const { signupButton, signupButtonText, subheader } = globalStylesWithTheme(theme);
  const { textHighlighted, absoluteLight } = theme.colors;
  const scroll = useRef<ScrollView>(null);

  useEffect(() => {
    const orientationDidChange = () => scroll.current?.scrollTo({ x: 0, y: 0, animated: true });
    const listener = Dimensions.addEventListener('change', orientationDidChange);
    return () => listener.remove();
  }, []);

  const open = usePreventDoubleTap(({ ssoType }: LoginOption) => {
    if (ssoType) void goToScreen('SSO', intl.formatMessage({ id: 'mobile.routes.sso' }), { ssoType });
    else void goToScreen('Login', intl.formatMessage({ id: 'mobile.routes.welcomeBack' }), { hasTopBar: true });
  });

  return (
    <ScrollView ref={scroll} style={{ backgroundColor: absoluteLight }} contentContainerStyle={[styles.page, inset]}>
      <ThemedStatusBar />
      <Image source={require('../../../assets/images/logo.png')} style={styles.logo} />
      <Text accessibilityRole="header" style={[GlobalStyles.header, { color: textHighlighted }]}>
        {config.SiteName}
      </Text>
      <FormattedText id="web.root.signup_info" style={subheader} />
      <FormattedText id="mobile.login_options.choose_title" style={[subheader, styles.choose]} />
      {getLoginOptions(config).map((option) => {
        const { key, background, border, color, label, labelId, hasLogo } = option;
        const frame = border ? { borderWidth: 1, borderColor: border } : null;
        return (
          <Touchable
            key={key}
            onPress={() => open(option)}
            style={[signupButton, styles.button, { backgroundColor: background }, frame]}
          >
            {hasLogo ? (
              <Image source={require('../../../assets/images/social/gitlab.png')} style={styles.mark} />
            ) : null}
            <Text style={[signupButtonText, { color }]}>
              {label || (labelId ? intl.formatMessage({ id: labelId }) : '')}
            </Text>
          </Touchable>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { ...formColumn, flexGrow: 1, justifyContent: 'center', alignItems: 'center', padding: 16 },
  logo: { width: 72, height: 72 },
  choose: { fontWeight: '700' },
  button: { alignSelf: 'stretch', flexDirection: 'row', marginTop: 10 },
  mark: { width: 18, height: 18, marginRight: 5 },
});

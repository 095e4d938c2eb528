import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { openApp } from '@/auth/sign-in/completion';
import { EmailField } from '@/auth/sign-in/EmailField';
import { getLoginErrorMessage, isPasswordWrong, isTokenExpected } from '@/auth/sign-in/login-errors';
import { PasswordField } from '@/auth/sign-in/PasswordField';
import { SignInForm } from '@/auth/sign-in/SignInForm';
import { usePingServer } from '@/auth/welcome/usePingServer';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { isEmail } from '@/common/email';
import { usePreventDoubleTap } from '@/common/timing';
import { useOneTask } from '@/common/useOneTask';
import { getConfig } from '@/entities/general/selectors';
import { getTheme, isSkippedSelectServerScreen } from '@/entities/preferences/selectors';
import { login } from '@/entities/users/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss as dismissKeyboard } from '@/platform/keyboard';
import { getConfig as getManagedConfig } from '@/platform/managedConfig';
import { afterInteractions } from '@/platform/navigation';
import { flashMessage, goToScreen, resetToScreen } from '@/shell/navigation/navigation';
import { loadServerConfig } from '@/shell/root-actions';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import type { FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { Button } from '@/ui/kit/Button';
import { useGoOn } from '@/ui/screens/useGoOn';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

const { ERROR, WARN } = General.FEEDBACK_TYPES;

const isLoginRequested = (state: StoreState): boolean => state.requests.users.login.status === 'started';

/** Makes sure that the server can be reached and that its settings are known before the person has typed. */
function usePreparedServer(): void {
  const dispatch = useDispatch<Dispatch>();
  const { serverUrl } = useSelector((state: StoreState) => state.views.selectServer);
  const skippedSelectServerScreen = useSelector(isSkippedSelectServerScreen);
  const hasConfig = Object.keys(useSelector(getConfig)).length > 0;
  const pingServer = usePingServer();

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen opens
  useEffect(() => {
    if (skippedSelectServerScreen && serverUrl) void pingServer(serverUrl);
    else if (!hasConfig) void dispatch(loadServerConfig());
  }, []);
}

export type LoginProps = {
  /** What was typed on the page before. */
  email?: string;
  /** The navigation's own bar has the way back then. */
  hasTopBar?: boolean;
};

export function Login({ email = '', hasTopBar }: LoginProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const config = useSelector(getConfig);
  const loginRef = useRef<FormTextInputHandle>(null);
  const passwordRef = useRef<FormTextInputHandle>(null);
  const [loginId, setLoginId] = useState(email);
  const [password, setPassword] = useState('');
  const [isLoading, run] = useOneTask();
  const goOn = useGoOn();
  const busy = useSelector(isLoginRequested) || isLoading;
  usePreparedServer();

  useEffect(() => {
    getManagedConfig()
      .then(({ username }) => {
        if (username) loginRef.current?.setText(username);
      })
      .catch((error) => console.warn('The managed configuration could not be read', error));
  }, []);

  const signIn = async () => {
    const id = loginId.toLowerCase();
    const { error } = await dispatch(login(id, password));
    if (!error) {
      await dispatch(openApp());
    } else if (isTokenExpected(error)) {
      const title = intl.formatMessage({ id: 'mobile.routes.mfa' });
      goOn(() => void goToScreen('MFA', title, { loginId: id, password }));
    } else {
      flashMessage(ERROR, '', getLoginErrorMessage(intl, error), 'mobile.flash_message.oops');
      if (isPasswordWrong(error)) passwordRef.current?.focus();
    }
  };

  const preSignIn = () =>
    run(async () => {
      dismissKeyboard();
      await new Promise<void>((resolve) => afterInteractions(resolve));
      const missing = (!loginId && 'login.noEmail') || (!password && 'login.noPassword');
      if (missing) flashMessage(WARN, '', '', 'mobile.flash_message.heyy', missing);
      else await signIn();
    });
  // It may be a user name, which these pages have no field for.
  const typedEmail = isEmail(loginId) ? loginId : '';
  const goToCreateAccountScreen = usePreventDoubleTap(() => resetToScreen('CreateAccount', { email: typedEmail }));
  const handlePasswordReset = (newEmail: string, newPassword: string) => {
    // A sign-in that waits for its second factor was one with the old password.
    goOn(() => {});
    loginRef.current?.setText(newEmail);
    passwordRef.current?.setText(newPassword);
  };
  const forgotPassword = usePreventDoubleTap(
    () => void goToScreen('ForgotPassword', '', { email: typedEmail, onReset: handlePasswordReset }),
  );

  // A company's directory has names of its own, and some servers take no addresses at all.
  const takesNames = config.EnableLdap === 'true' || config.EnableSignInWithEmail === 'false';
  const isComplete = takesNames ? loginId !== '' : isEmail(loginId);
  const canResetPassword = config.EnableSignInWithEmail === 'true' || config.EnableSignInWithUsername === 'true';

  return (
    <SignInForm
      titleId="mobile.routes.login"
      otherId="mobile.routes.register"
      onOther={goToCreateAccountScreen}
      busy={busy}
      hasTopBar={hasTopBar}
    >
      <EmailField
        inputRef={loginRef}
        defaultValue={email}
        onChangeText={setLoginId}
        onNext={() => passwordRef.current?.focus()}
      />
      <PasswordField
        inputRef={passwordRef}
        onChangeText={setPassword}
        autoComplete="current-password"
        onSubmit={preSignIn}
      />
      {canResetPassword ? (
        <Touchable accessibilityRole="link" onPress={forgotPassword} style={styles.forgot}>
          <FormattedText id="login.forgot" style={globalStylesWithTheme(theme).primaryTextButton} />
        </Touchable>
      ) : null}
      <View style={styles.button}>
        <Button
          id="mobile.routes.login.log_me_in"
          theme={theme}
          disabled={!isComplete || !password}
          loading={busy}
          onPress={preSignIn}
        />
      </View>
    </SignInForm>
  );
}

const styles = StyleSheet.create({ forgot: { alignSelf: 'flex-start', padding: 8 }, button: { margin: 8 } });

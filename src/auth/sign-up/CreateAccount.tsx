import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { EmailField } from '@/auth/sign-in/EmailField';
import { PasswordField } from '@/auth/sign-in/PasswordField';
import { SignInForm } from '@/auth/sign-in/SignInForm';
import { TextLink } from '@/auth/TextLink';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { isEmail } from '@/common/email';
import { usePreventDoubleTap } from '@/common/timing';
import { useOneTask } from '@/common/useOneTask';
import { AppConfig } from '@/config';
import { getTheme } from '@/entities/preferences/selectors';
import { sendVerificationEmail } from '@/entities/users/actions';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { openOutside } from '@/shell/links/web-page';
import { flashMessage, goToScreen, resetToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import type { FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { Button } from '@/ui/kit/Button';
import { useGoOn } from '@/ui/screens/useGoOn';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

type CreateAccountProps = {
  /** What was typed on the page before. */
  email?: string;
};

/** The first step of signing up. The account itself is made once the address is confirmed. */
export function CreateAccount({ email: typedEmail = '' }: CreateAccountProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const { textWithLink, linkSecondary } = globalStylesWithTheme(theme);
  const passwordRef = useRef<FormTextInputHandle>(null);
  const [email, setEmail] = useState(typedEmail);
  const [password, setPassword] = useState('');
  const [loading, run] = useOneTask();
  const goOn = useGoOn();

  const requestVerifyEmail = async () => {
    const { error } = await dispatch(sendVerificationEmail(email));
    if (error) showError(error);
    else goOn(() => void goToScreen('VerifyEmailCodeEntry', '', { email, password, fromVerification: true }));
  };
  const handleSubmitEmail = () => {
    // The keyboard's key goes on too, and an account without a password could not be signed in to again.
    if (password) void run(requestVerifyEmail);
    else flashMessage(General.FEEDBACK_TYPES.WARN, '', '', 'mobile.flash_message.heyy', 'login.noPassword');
  };
  const goToLoginScreen = usePreventDoubleTap(() => resetToScreen('Login', { email }));
  const openPage = usePreventDoubleTap((id: MessageId, url: string) => {
    if (!openOutside(url)) void goToScreen('Webview', intl.formatMessage({ id }), { url });
  });
  // Where the build names no such page, the sentence stays without a link.
  const link = (id: MessageId, url: string) =>
    url ? <TextLink id={id} style={linkSecondary} onPress={() => openPage(id, url)} /> : intl.formatMessage({ id });

  return (
    <SignInForm
      titleId="mobile.route.create_an_account"
      otherId="mobile.routes.login"
      onOther={goToLoginScreen}
      busy={loading}
      backgroundColor={theme.colors.absoluteLight}
    >
      <EmailField defaultValue={typedEmail} onChangeText={setEmail} onNext={() => passwordRef.current?.focus()} />
      <PasswordField
        inputRef={passwordRef}
        onChangeText={setPassword}
        autoComplete="new-password"
        onSubmit={handleSubmitEmail}
      />
      <FormattedText
        id="mobile.routes.register.tip"
        values={{
          terms: link('mobile.tos_link', AppConfig.TermConditionLink),
          policy: link('mobile.privacy_link', AppConfig.PrivacyPolicyLink),
        }}
        style={[textWithLink, styles.tip]}
      />
      <View style={styles.button}>
        <Button
          id="mobile.routes.selectRegion.continue"
          theme={theme}
          disabled={!isEmail(email) || !password}
          loading={loading}
          onPress={handleSubmitEmail}
        />
      </View>
    </SignInForm>
  );
}

const styles = StyleSheet.create({ tip: { margin: 8 }, button: { margin: 8 } });

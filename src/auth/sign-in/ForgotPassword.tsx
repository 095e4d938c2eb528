import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { StepPage } from '@/auth/StepPage';
import { EmailField } from '@/auth/sign-in/EmailField';
import { PasswordField } from '@/auth/sign-in/PasswordField';
import { CodeField } from '@/auth/verification/CodeField';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { isEmail } from '@/common/email';
import { useIsMounted } from '@/common/useIsMounted';
import { useOneTask } from '@/common/useOneTask';
import { getTheme } from '@/entities/preferences/selectors';
import { resetUserPassword, sendPasswordResetEmail } from '@/entities/users/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss as dismissKeyboard } from '@/platform/keyboard';
import { useClose } from '@/platform/navigation';
import type { CodeCellInputHandle } from '@/platform/widgets/types';
import { flashMessage } from '@/shell/navigation/navigation';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import type { FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { Button } from '@/ui/kit/Button';
import { useKeepChanges } from '@/ui/screens/useKeepChanges';
import { useNavigatorStyles } from '@/ui/theme/theme';

const { ERROR, SUCCESS } = General.FEEDBACK_TYPES;

type ForgotPasswordProps = {
  componentId: string;
  /** What was typed on the page before. */
  email?: string;
  /** Gets what signs the person in from now on. */
  onReset?: (email: string, password: string) => void;
};

/** Lets somebody who cannot sign in choose a new password, with a code that is sent to their address. */
export function ForgotPassword({ componentId, email: typedEmail = '', onReset }: ForgotPasswordProps) {
  const [email, setEmail] = useState('');
  const close = useClose();
  useNavigatorStyles(componentId, useSelector(getTheme));
  // The code that is on its way can be entered here only.
  useKeepChanges(componentId, email !== '');
  if (!email) return <PasswordResetEmailStep typedEmail={typedEmail} onSent={setEmail} />;
  const leave = (password: string) => {
    onReset?.(email, password);
    close();
  };
  return <PasswordResetCodeStep email={email} onReset={leave} />;
}

type PasswordResetEmailStepProps = { typedEmail: string; onSent: (email: string) => void };

function PasswordResetEmailStep({ typedEmail, onSent }: PasswordResetEmailStepProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const showError = useErrorFlash();
  const [email, setEmail] = useState(typedEmail);
  const [loading, run] = useOneTask();

  const submit = () => {
    if (!isEmail(email)) {
      flashMessage(ERROR, '', '', 'mobile.flash_message.oops', 'password_send.error');
      return;
    }
    dismissKeyboard();
    void run(async () => {
      const { error } = await dispatch(sendPasswordResetEmail(email));
      if (error) return showError(error);
      const text = intl.formatMessage({ id: 'mobile.flash_message.verification_sent_to' }, { email });
      flashMessage(SUCCESS, '', text, 'mobile.flash_message.verification_sent');
      onSent(email);
    });
  };

  return (
    <StepPage
      titleId="mobile.routes.forgot_password.enter_email"
      descriptionId="mobile.routes.forgot_password.enter_email_description"
      busy={loading}
      button={
        <Button
          id="mobile.routes.selectRegion.continue"
          theme={useSelector(getTheme)}
          disabled={!isEmail(email)}
          loading={loading}
          onPress={submit}
        />
      }
    >
      <EmailField
        autoFocus
        defaultValue={typedEmail}
        placeholder={intl.formatMessage({ id: 'mobile.routes.register.sample_email' })}
        onChangeText={setEmail}
        onNext={submit}
      />
    </StepPage>
  );
}

function PasswordResetCodeStep({ email, onReset }: { email: string; onReset: (password: string) => void }) {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const codeField = useRef<CodeCellInputHandle>(null);
  const passwordField = useRef<FormTextInputHandle>(null);
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('');
  const [loading, run] = useOneTask();
  const isOpen = useIsMounted();
  useEffect(() => codeField.current?.focus(), []);

  const submit = () => {
    if (!code) return codeField.current?.focus();
    if (!password) return passwordField.current?.focus();
    dismissKeyboard();
    void run(async () => {
      const { error } = await dispatch(resetUserPassword(code, password, email));
      if (error) return showError(error);
      flashMessage(SUCCESS, '', '', 'mobile.flash_message.yess', 'mobile.flash_message.changed_password');
      if (isOpen()) onReset(password);
    });
  };

  return (
    <StepPage
      titleId="mobile.flash_message.verification_sent_to"
      descriptionId="password_send.verification_sent"
      values={{ email }}
      busy={loading}
      button={
        <Button id="user.settings.change.password" theme={useSelector(getTheme)} loading={loading} onPress={submit} />
      }
    >
      <CodeField
        inputRef={codeField}
        value={code}
        onChange={setCode}
        onFilled={() => passwordField.current?.focus()}
        editable={!loading}
      />
      <PasswordField
        inputRef={passwordField}
        placeholderId="mobile.routes.forgot_password.new_password"
        autoComplete="new-password"
        returnKeyType="done"
        onChangeText={setPassword}
        onSubmit={submit}
      />
    </StepPage>
  );
}

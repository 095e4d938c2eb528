import { useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { StepPage } from '@/auth/StepPage';
import { handleSuccessfulLogin } from '@/auth/sign-in/completion';
import { useFocusLater } from '@/auth/useFocusLater';
import { CODE_LENGTH, CodeField } from '@/auth/verification/CodeField';
import { ResendLink } from '@/auth/verification/ResendLink';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { ActionError } from '@/common/errors';
import { getStore } from '@/common/store-holder';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import * as userActions from '@/entities/users/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss as dismissKeyboard } from '@/platform/keyboard';
import { useClose } from '@/platform/navigation';
import { Text } from '@/platform/text';
import type { CodeCellInputHandle } from '@/platform/widgets/types';
import { openJoiningStep } from '@/shell/navigation/joining';
import { flashMessage, resetToChannel } from '@/shell/navigation/navigation';
import { notePlace } from '@/shell/navigation/place';
import { loadServerConfig } from '@/shell/root-actions';
import { loadMe } from '@/shell/session/session';
import { emptyState } from '@/shell/session/sign-out';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { Button } from '@/ui/kit/Button';
import { useNavigatorStyles } from '@/ui/theme/theme';

const FOCUS_DELAY = 500;

/** The server keeps addresses in small letters, however they were typed. */
const hasAddress = (email: string): boolean => {
  const user = getCurrentUser(getStore().getState());
  return [user?.email, user?.company_email].includes(email.toLowerCase());
};

type VerifyEmailCodeEntryProps = {
  componentId: string;
  email: string;
  /** Chosen by who signs up; the account is made with it once the code is right. */
  password?: string;
  fromVerification?: boolean;
};

/** Takes the code that was sent to an address, and with it proves that the address is the person's own. */
export function VerifyEmailCodeEntry(props: VerifyEmailCodeEntryProps) {
  const { componentId, email, password, fromVerification: isSigningUp = false } = props;
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const field = useRef<CodeCellInputHandle>(null);
  // A guest, or nobody.
  const [userBefore] = useState(() => getCurrentUserId(getStore().getState()));
  const [wasOwn] = useState(() => hasAddress(email));
  const [code, setCode] = useState('');
  const [loading, run] = useOneTask();
  const close = useClose();
  useNavigatorStyles(componentId, theme);
  useFocusLater(field, FOCUS_DELAY);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the screen opens
  useEffect(() => {
    const title = intl.formatMessage({ id: 'mobile.flash_message.verification_sent' });
    const text = intl.formatMessage({ id: 'mobile.flash_message.verification_sent_to' }, { email });
    flashMessage(General.FEEDBACK_TYPES.SUCCESS, title, text);
  }, []);

  /** A sign-up that got stuck half-way must not leave its session behind: the next code would count for that one. */
  const endHalfSession = async () => {
    const user = getCurrentUserId(getStore().getState());
    if (!isSigningUp || !user || user === userBefore) return;
    await dispatch(userActions.logout());
    await emptyState();
    await dispatch(loadServerConfig());
  };

  const askAgain = async (error: ActionError | null) => {
    await endHalfSession();
    setCode('');
    showError(error);
    field.current?.shake();
    field.current?.focus();
  };

  /** After a failure: only the server's answer may have been lost. */
  const hasTakenCode = async () => {
    if (isSigningUp || wasOwn) return false;
    await dispatch(userActions.getMe());
    return hasAddress(email);
  };

  const requestSubmitToken = async (token: string) => {
    dismissKeyboard();
    const place = notePlace();
    const verified = await dispatch(userActions.verifyUserEmail(token, email));
    if (verified.error && !(await hasTakenCode())) return askAgain(verified.error);
    const created = password ? await dispatch(userActions.createUser({ password })) : undefined;
    // The account may be there although the answer was lost: then the password opens it.
    if (password && created?.error && (await dispatch(userActions.login(email, password))).error) {
      // The password was refused, and it can only be changed where it was chosen.
      await endHalfSession();
      showError(created.error);
      return close();
    }
    if (!(await dispatch(handleSuccessfulLogin()))) return askAgain(null);
    if (isSigningUp) return openJoiningStep('Signup');
    await dispatch(loadMe());
    if (!place.isLeft()) await resetToChannel();
  };

  const handleSubmitToken = (token: string) => void run(() => requestSubmitToken(token));

  const resend = async () => {
    const { error } = await dispatch(userActions.sendVerificationEmail(email));
    if (error) showError(error);
    return !error;
  };

  const address = <Text style={{ fontWeight: '700' }}>{email}</Text>;
  return (
    <StepPage
      step={isSigningUp ? 0 : undefined}
      titleId="mobile.routes.register.verify.password"
      descriptionId="mobile.routes.register.verify.otp.token"
      values={{ email: address }}
      busy={loading}
      button={
        <Button
          id="mobile.routes.selectRegion.continue"
          theme={theme}
          disabled={code.length !== CODE_LENGTH}
          loading={loading}
          onPress={() => handleSubmitToken(code)}
        />
      }
    >
      <CodeField inputRef={field} value={code} onChange={setCode} onFilled={handleSubmitToken} editable={!loading} />
      <ResendLink resend={resend} />
    </StepPage>
  );
}

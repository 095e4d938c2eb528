import { useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { StepPage } from '@/auth/StepPage';
import { EmailField } from '@/auth/sign-in/EmailField';
import { useFocusLater } from '@/auth/useFocusLater';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { isEmail } from '@/common/email';
import { useOneTask } from '@/common/useOneTask';
import { getTheme } from '@/entities/preferences/selectors';
import { sendVerificationEmail } from '@/entities/users/actions';
import type { IconImage } from '@/platform/icons/types';
import { goToScreen } from '@/shell/navigation/navigation';
import { notePlace } from '@/shell/navigation/place';
import { FormattedText } from '@/ui/FormattedText';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import type { FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { Button } from '@/ui/kit/Button';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { useNavigatorStyles } from '@/ui/theme/theme';

const FOCUS_DELAY = 650;

type VerifyEmailSubmitProps = {
  componentId: string;
  /** "P" for the private address, which is also the login. Every other one is the company's. */
  type?: string;
  /** For a modal, which has no way back of its own. */
  closeButton?: IconImage;
};

/** Asks a person for a further address of theirs, and has a code sent there. */
export function VerifyEmailSubmit({ componentId, type, closeButton }: VerifyEmailSubmitProps) {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const field = useRef<FormTextInputHandle>(null);
  const [email, setEmail] = useState('');
  const [loading, run] = useOneTask();
  useNavigatorStyles(componentId, theme);
  useFocusLater(field, FOCUS_DELAY);
  const left = useCloseButton('close-edit-post', closeButton);
  useTopBarButtons(componentId, { left: closeButton && left });

  const requestVerifyEmail = async () => {
    const place = notePlace();
    const { error } = await dispatch(sendVerificationEmail(email, type));
    if (error) showError(error);
    else if (!place.isLeft()) void goToScreen('VerifyEmailCodeEntry', '', { email });
  };
  const handleSubmitEmail = () => {
    if (isEmail(email)) void run(requestVerifyEmail);
  };

  const isPrivate = type === General.VERIFY_EMAIL_PRIVATE;
  const kind = isPrivate ? 'private' : 'company';
  return (
    <StepPage
      titleId={`mobile.route.verify_email.${kind}_title` as const}
      descriptionId={`mobile.route.verify_email.${kind}_description` as const}
      busy={loading}
      button={
        <Button
          id="mobile.routes.selectRegion.continue"
          theme={theme}
          disabled={!isEmail(email)}
          loading={loading}
          onPress={handleSubmitEmail}
        />
      }
    >
      <EmailField inputRef={field} onChangeText={setEmail} onNext={handleSubmitEmail} />
      {isPrivate && (
        <FormattedText
          id="mobile.route.verify_email.private_tip"
          style={[globalStylesWithTheme(theme).tip, { color: theme.colors.stateInfo, marginHorizontal: 8 }]}
        />
      )}
    </StepPage>
  );
}

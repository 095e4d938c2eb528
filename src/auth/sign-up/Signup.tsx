import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { StepPage } from '@/auth/StepPage';
import { useLogoutQuestion } from '@/auth/sign-up/useLogoutQuestion';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUser } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { loadMe, patchUser } from '@/entities/users/actions';
import { hasCreatedProfile } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss as dismissKeyboard } from '@/platform/keyboard';
import type { PickedFile } from '@/platform/pickers/types';
import { ProfilePictureChooser } from '@/settings/profile/ProfilePictureChooser';
import { uploadProfileImage } from '@/settings/profile/upload-profile-image';
import { flashMessage, resetToChannel } from '@/shell/navigation/navigation';
import { setMfaPreflightDone } from '@/shell/session/session';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { FormTextInput, type FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { Button } from '@/ui/kit/Button';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { useNavigatorStyles } from '@/ui/theme/theme';

/** A new account gets the name and the picture by which others know it. */
export function Signup({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const currentUser = useSelector(getCurrentUser);
  const [username, setUsername] = useState('');
  const [picture, setPicture] = useState<PickedFile | null>(null);
  const [isLoading, run] = useOneTask();
  const field = useRef<FormTextInputHandle>(null);
  useNavigatorStyles(componentId, theme);
  useLogoutQuestion();
  useEffect(() => setMfaPreflightDone(false), []);
  if (!currentUser) return null;

  const signUp = async () => {
    const named = await dispatch(patchUser({ username, id: currentUser.id }));
    if (named.error) {
      field.current?.focus();
      return showError(named.error);
    }
    // The picture goes last: an account that has one counts as finished, and nobody would ask for its name again.
    const drawn = picture && (await dispatch(uploadProfileImage(picture)));
    if (drawn?.error) return showError(drawn.error);
    await dispatch(loadMe());
    await resetToChannel();
  };

  const preSignUp = () => {
    const missing =
      (!username && 'mobile.flash_message.enter_nickname') ||
      (!picture && !hasCreatedProfile(currentUser) && 'mobile.flash_message.choose_avatar');
    if (missing) flashMessage(General.FEEDBACK_TYPES.WARN, '', '', 'mobile.flash_message.heyy', missing);
    else {
      dismissKeyboard();
      void run(signUp);
    }
  };

  return (
    <StepPage
      step={1}
      titleId="mobile.routes.register.create.persona"
      descriptionId="mobile.routes.register.create.persona.identity"
      busy={isLoading}
      button={<Button id="create_an_account" theme={theme} loading={isLoading} onPress={preSignUp} />}
    >
      <View style={{ height: 120, alignItems: 'center', justifyContent: 'center' }}>
        <ProfilePictureChooser
          currentUser={currentUser}
          onChoose={setPicture}
          removeProfileImage={() => setPicture(null)}
          chosen={picture?.fileName}
        >
          <ProfilePicture userId={currentUser.id} size={96} statusSize={32} edit imageUri={picture?.uri} />
        </ProfilePictureChooser>
      </View>
      <FormTextInput
        inputRef={field}
        placeholder={intl.formatMessage({ id: 'login.nickname' })}
        returnKeyType="done"
        autoComplete="username-new"
        onChangeText={setUsername}
        onSubmitEditing={preSignUp}
      />
    </StepPage>
  );
}

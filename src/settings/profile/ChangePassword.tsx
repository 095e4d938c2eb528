import { useRef, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { PasswordField } from '@/auth/sign-in/PasswordField';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUserId } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { updateUserPassword } from '@/entities/users/actions';
import { isAndroid } from '@/platform/device';
import { KeyboardScrollView } from '@/platform/keyboard';
import { useClose } from '@/platform/navigation';
import { flashMessage } from '@/shell/navigation/navigation';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import type { FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { useKeepChanges } from '@/ui/screens/useKeepChanges';
import { useNavigatorStyles } from '@/ui/theme/theme';

/** Changes the password of somebody who knows the present one. */
export function ChangePassword({ componentId }: { componentId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const userId = useSelector(getCurrentUserId);
  const currentField = useRef<FormTextInputHandle>(null);
  const newField = useRef<FormTextInputHandle>(null);
  const [currentPassword, setCurrentPassword] = useState('');
  const [newPassword, setNewPassword] = useState('');
  const [isLoading, run] = useOneTask();
  const close = useClose();
  useNavigatorStyles(componentId, theme);
  useKeepChanges(componentId, Boolean(currentPassword || newPassword));

  const submit = () => {
    if (!currentPassword) return currentField.current?.focus();
    if (!newPassword) return newField.current?.focus();
    void run(async () => {
      const { error } = await dispatch(updateUserPassword(userId, currentPassword, newPassword));
      if (error) return showError(error);
      const text = 'mobile.flash_message';
      flashMessage(General.FEEDBACK_TYPES.SUCCESS, '', '', `${text}.yess`, `${text}.changed_password`);
      close();
    });
  };

  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      <KeyboardScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={{ ...formColumn, padding: 8 }}>
        <PasswordField
          inputRef={currentField}
          placeholderId="user.settings.current.password"
          autoFocus={isAndroid}
          autoComplete="current-password"
          returnKeyType="next"
          onChangeText={setCurrentPassword}
          onSubmit={() => newField.current?.focus()}
        />
        <PasswordField
          inputRef={newField}
          placeholderId="user.settings.new.password"
          autoComplete="new-password"
          onChangeText={setNewPassword}
          onSubmit={submit}
        />
        <View style={{ margin: 8 }}>
          <Button id="mobile.change" theme={theme} loading={isLoading} onPress={submit} />
        </View>
      </KeyboardScrollView>
    </BackgroundContainer>
  );
}

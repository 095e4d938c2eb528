import { type Ref, useState } from 'react';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { FormTextInput, type FormTextInputHandle, type FormTextInputProps } from '@/ui/forms/FormTextInput';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

type PasswordFieldProps = Pick<FormTextInputProps, 'onChangeText' | 'autoComplete' | 'autoFocus' | 'returnKeyType'> & {
  placeholderId?: MessageId;
  /** The key of the keyboard that goes on. */
  onSubmit: () => void;
  inputRef: Ref<FormTextInputHandle>;
};

/** A password that can be looked at while it is typed. */
export function PasswordField({ placeholderId = 'login.password', onSubmit, ...rest }: PasswordFieldProps) {
  const intl = useIntl();
  const { closeIcon } = globalStylesWithTheme(useSelector(getTheme));
  const [showPassword, setShowPassword] = useState(false);
  const toggle = showPassword
    ? ({ icon: 'eye-off-hide-regular', id: 'mobile.routes.register.hide.password' } as const)
    : ({ icon: 'eye-reveal-regular', id: 'mobile.routes.register.show.password' } as const);
  return (
    <FormTextInput
      returnKeyType="go"
      {...rest}
      placeholder={intl.formatMessage({ id: placeholderId })}
      onSubmitEditing={onSubmit}
      secureTextEntry={!showPassword}
      additionalView={
        <Touchable accessibilityLabel={intl.formatMessage(toggle)} onPress={() => setShowPassword(!showPassword)}>
          <AmbrellIcon name={toggle.icon} style={closeIcon} />
        </Touchable>
      }
    />
  );
}

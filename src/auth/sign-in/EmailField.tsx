import { useIntl } from '@/i18n/IntlProvider';
import { FormTextInput, type FormTextInputProps } from '@/ui/forms/FormTextInput';

type EmailFieldProps = Pick<FormTextInputProps, 'onChangeText' | 'inputRef'> & {
  /** The "next" key of the keyboard. */
  onNext: () => void;
};

export function EmailField({ onNext, ...rest }: EmailFieldProps) {
  return (
    <FormTextInput
      {...rest}
      placeholder={useIntl().formatMessage({ id: 'login.email', defaultMessage: 'Email' })}
      keyboardType="email-address"
      autoComplete="email"
      returnKeyType="next"
      onSubmitEditing={onNext}
    />
  );
}

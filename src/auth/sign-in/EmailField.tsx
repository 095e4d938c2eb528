import { useIntl } from '@/i18n/IntlProvider';
import { FormTextInput, type FormTextInputProps } from '@/ui/forms/FormTextInput';

type EmailFieldProps = Pick<
  FormTextInputProps,
  'onChangeText' | 'inputRef' | 'placeholder' | 'autoFocus' | 'defaultValue'
> & {
  /** The "next" key of the keyboard. */
  onNext: () => void;
};

export function EmailField({ onNext, onChangeText, ...rest }: EmailFieldProps) {
  const label = useIntl().formatMessage({ id: 'login.email' });
  return (
    <FormTextInput
      placeholder={label}
      accessibilityLabel={label}
      {...rest}
      // Keyboards put a space behind an address that they suggest.
      onChangeText={(text) => onChangeText?.(text.trim())}
      keyboardType="email-address"
      autoComplete="email"
      returnKeyType="next"
      onSubmitEditing={onNext}
    />
  );
}

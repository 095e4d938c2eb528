import type { Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import type { MessageDescriptor } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { changeOpacity } from '@/ui/theme/theme';

export type TextInputWithLocalizedPlaceholderProps = Omit<TextInputProps, 'placeholder'> & {
  placeholder: MessageDescriptor | { id: ''; defaultMessage?: string };
  ref?: Ref<TextInput>;
};

/** A text input whose placeholder is a message. Without an id the placeholder is empty. */
export function TextInputWithLocalizedPlaceholder({ placeholder, ...rest }: TextInputWithLocalizedPlaceholderProps) {
  const intl = useIntl();
  const { id, defaultMessage = '' } = placeholder;
  const shown = id ? intl.formatMessage({ id, defaultMessage }) : '';
  return (
    <TextInput
      accessibilityLabel={shown || undefined}
      placeholderTextColor={changeOpacity('#000', 0.5)}
      {...rest}
      placeholder={shown}
      disableFullscreenUI
    />
  );
}

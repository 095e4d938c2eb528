import { ActivityIndicator } from 'react-native';
import { type Theme, themes } from '@/entities/preferences/theme';
import type { MessageDescriptor, MessageValues } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { FormattedText } from '@/ui/FormattedText';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

export const BUTTON_TYPE = { PRIMARY: 0, SECONDARY: 1 } as const;

/** The message is the label. */
export type AnyButtonProps = MessageDescriptor & {
  onPress?: () => void;
  /** Shows a spinner and takes no presses. */
  loading?: boolean;
  disabled?: boolean;
  values?: MessageValues;
  type?: number;
  testID?: string;
};

export type ButtonProps = AnyButtonProps & {
  /** The light theme when left out, for a panel that is white in every theme. */
  theme?: Theme;
};

function looks(theme: Theme, type: number | undefined) {
  const styles = globalStylesWithTheme(theme);
  return type === BUTTON_TYPE.SECONDARY
    ? {
        label: styles.secondaryButtonText,
        disabledLabel: styles.secondaryButtonText,
        box: styles.secondaryButtonContainer,
        disabledBox: styles.secondaryButtonDisabled,
        spinner: theme.colors.textDisabled,
      }
    : {
        label: styles.signupButtonText,
        disabledLabel: styles.signupButtonTextDisabled,
        box: styles.signupButton,
        disabledBox: styles.signupButtonDisabeld,
        spinner: theme.colors.absoluteLight,
      };
}

export function Button({
  onPress,
  loading = false,
  disabled = false,
  values,
  type,
  theme = themes.default,
  testID,
  ...message
}: ButtonProps) {
  const intl = useIntl();
  const look = looks(theme, type);
  const inactive = disabled || loading;
  return (
    <Touchable
      onPress={loading ? undefined : onPress}
      // The browser would take the focus from a disabled button, and not give it back when the work is done.
      disabled={disabled}
      accessibilityLabel={intl.formatMessage(message, values)}
      aria-busy={loading}
      style={inactive ? look.disabledBox : look.box}
      testID={testID}
    >
      {loading ? (
        <ActivityIndicator animating size="small" color={look.spinner} />
      ) : (
        <FormattedText {...message} values={values} style={disabled ? look.disabledLabel : look.label} />
      )}
    </Touchable>
  );
}

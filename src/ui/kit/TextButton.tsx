import { ActivityIndicator, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { themes } from '@/entities/preferences/theme';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { type AnyButtonProps, BUTTON_TYPE } from '@/ui/kit/Button';
import { Row } from '@/ui/kit/Row';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

/** Here `loading` shows a spinner in place of the chevron. */
export type TextButtonProps = AnyButtonProps & {
  containerStyle?: StyleProp<ViewStyle>;
  iconStyle?: TextStyle;
  style?: StyleProp<TextStyle>;
};

const { colors } = themes.default;

/** A label with a chevron. It keeps the colours of the light theme, which read on both. */
export function TextButton({
  onPress,
  loading = false,
  disabled = false,
  values,
  containerStyle,
  iconStyle,
  style,
  type,
  testID,
  ...message
}: TextButtonProps) {
  const styles = globalStylesWithTheme(themes.default);
  const isSecondary = type === BUTTON_TYPE.SECONDARY;
  const labelStyle = isSecondary ? styles.secondaryButtonText : styles.primaryTextButton;
  const color = isSecondary ? colors.textMuted : colors.primaryMain;
  return (
    <Touchable onPress={loading ? undefined : onPress} disabled={disabled} aria-busy={loading} testID={testID}>
      <Row style={[{ alignItems: 'center' }, containerStyle]}>
        <FormattedText {...message} values={values} style={[labelStyle, style]} />
        {loading ? (
          <ActivityIndicator animating size="small" color={colors.textDisabled} style={{ marginLeft: 4 }} />
        ) : (
          <AppIcon name="chevron-small-right-regular" style={{ color, fontSize: 24, ...iconStyle }} />
        )}
      </Row>
    </Touchable>
  );
}

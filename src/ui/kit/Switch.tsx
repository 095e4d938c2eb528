import { Switch as NativeSwitch, type SwitchProps as NativeSwitchProps } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';

export type SwitchProps = Pick<
  NativeSwitchProps,
  'accessibilityLabel' | 'value' | 'disabled' | 'onValueChange' | 'testID' | 'trackColor'
>;

/** Turns something on and off, in the colours of the theme where it is given none. */
export function Switch(props: SwitchProps) {
  const { primaryMain, textDisabled, absoluteWhite } = useSelector(getTheme).colors;
  // The browser has a colour of its own for the thumb of a switch that is on.
  const thumb = { thumbColor: absoluteWhite, activeThumbColor: absoluteWhite };
  return <NativeSwitch trackColor={{ false: textDisabled, true: primaryMain }} {...props} {...thumb} />;
}

import { StatusBar } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { isAndroid } from '@/platform/device';
import { isLightColor } from '@/ui/theme/colors';

/** Tells the phone how to draw its own bar above the screen. */
export function ThemedStatusBar({ headerColor }: { headerColor?: string }) {
  const { colors } = useSelector(getTheme);
  const isDark = !isAndroid && isLightColor(headerColor || colors.absoluteLight);
  return <StatusBar barStyle={isDark ? 'dark-content' : 'light-content'} />;
}

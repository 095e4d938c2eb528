import { StatusBar } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { isAndroid } from '@/platform/device';
import { isLightColor } from '@/ui/theme/colors';

export function ThemedStatusBar({ headerColor }: { headerColor?: string }) {
  const { absoluteLight } = useSelector(getTheme).colors;
  const isDark = !isAndroid && isLightColor(headerColor || absoluteLight);
  return <StatusBar barStyle={isDark ? 'dark-content' : 'light-content'} />;
}

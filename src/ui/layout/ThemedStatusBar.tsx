import { useEffect } from 'react';
import { StatusBar } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { setAppearance } from '@/platform/appearance';
import { isAndroid } from '@/platform/device';
import { isLightColor } from '@/ui/theme/colors';

/** Tells the phone or the browser how to draw what is its own around the screen. */
export function ThemedStatusBar({ headerColor }: { headerColor?: string }) {
  const { type, colors } = useSelector(getTheme);
  const isDark = !isAndroid && isLightColor(headerColor || colors.absoluteLight);
  useEffect(() => setAppearance(type), [type]);
  return <StatusBar barStyle={isDark ? 'dark-content' : 'light-content'} />;
}

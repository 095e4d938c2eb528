import { useSyncExternalStore } from 'react';
import { StatusBar } from 'react-native';
import { getStore } from '@/common/store-holder';
import { getTheme } from '@/entities/preferences/selectors';
import { isLightColor } from '@/ui/theme/colors';

/** Tells the phone how to draw its clock and signs above the screen, whose colour shows behind them. */
export function ThemedStatusBar({ headerColor }: { headerColor?: string }) {
  // Screens without a bar of their own take the one of a covered screen, which would not hear that the theme has changed.
  const store = getStore();
  const { colors } = useSyncExternalStore(store.subscribe, () => getTheme(store.getState()));
  const isDark = isLightColor(headerColor || colors.absoluteLight);
  return <StatusBar barStyle={isDark ? 'dark-content' : 'light-content'} />;
}

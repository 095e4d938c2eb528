import { Pressable } from 'react-native';
import { usePreventDoubleTap } from '@/common/timing';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { AppIcon } from '@/ui/icons/AppIcon';
import { paddingLeft } from '@/ui/layout/insets';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type SlideUpPanelItemProps = {
  /** A glyph of the app's own font. */
  icon: string;
  text: string;
  onPress: () => void;
  isLandscape?: boolean;
  theme: Theme;
  destructive?: boolean;
  testID?: string;
};

/** So long the pressed row shows before the option acts. */
const PRESS_DELAY = 250;

export function SlideUpPanelItem({
  icon,
  text,
  onPress,
  isLandscape = false,
  theme,
  destructive = false,
  testID,
}: SlideUpPanelItemProps) {
  const style = getStyleSheet(theme);
  const handlePress = usePreventDoubleTap(() => {
    setTimeout(onPress, PRESS_DELAY);
  });
  return (
    <Pressable
      accessibilityRole="button"
      android_ripple={{ color: 'rgba(0, 0, 0, 0.1)' }}
      onPress={handlePress}
      style={({ pressed }) => [style.row, paddingLeft(isLandscape), pressed && style.pressed]}
      testID={testID}
    >
      <AppIcon name={icon} size={20} style={[style.icon, destructive && style.destructive]} />
      <Text style={[style.text, destructive && style.destructive]}>{text}</Text>
    </Pressable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { width: '100%', flexDirection: 'row', alignItems: 'center', padding: 16 },
  pressed: { backgroundColor: 'rgba(0, 0, 0, 0.1)' },
  icon: { marginRight: 16, color: colors.textDisabled },
  text: {
    flex: 1,
    fontSize: 16,
    lineHeight: 19,
    letterSpacing: -0.45,
    opacity: 0.9,
    color: colors.textHighlighted,
  },
  destructive: { color: colors.stateNegative },
}));

import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type UnreadIndicatorProps = {
  visible: boolean;
  theme: Theme;
  /** Where it lies over its list. */
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
};

/** Says that there are unread channels above what is on screen. */
export function UnreadIndicator({ visible, theme, style: place, onPress }: UnreadIndicatorProps) {
  const style = getStyleSheet(theme);
  if (!visible) return null;
  return (
    <View style={[style.strip, place]}>
      <Touchable onPress={onPress} style={style.pill} testID="more-unreads">
        <FormattedText id="sidebar.unreads" style={style.text} />
        <AppIcon name="arrow-up" type="ion" size={14} style={style.icon} />
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  strip: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    height: 32,
    paddingHorizontal: 12,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: colors.layoutDivider,
    backgroundColor: colors.layoutTop,
  },
  text: { ...Typography.Micro, color: colors.stateInfo },
  icon: { color: colors.stateInfo },
}));

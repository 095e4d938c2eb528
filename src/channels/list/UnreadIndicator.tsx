import { View } from 'react-native';
import { SECTION_TITLE_HEIGHT } from '@/channels/list/SectionTitle';
import type { Theme } from '@/entities/preferences/theme';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type UnreadSide = 'above' | 'below';

export type UnreadIndicatorProps = {
  /** Of what is on screen; undefined when there are none out of sight. */
  side: UnreadSide | undefined;
  theme: Theme;
  onPress: () => void;
};

/** Lies over a list of channels, and says that there are unread ones further up or down. */
export function UnreadIndicator({ side, theme, onPress }: UnreadIndicatorProps) {
  const style = getStyleSheet(theme);
  if (!side) return null;
  return (
    <View style={[style.strip, style[side]]}>
      <Touchable onPress={onPress} style={style.pill} testID="more-unreads">
        <FormattedText id="sidebar.unreads" style={style.text} />
        <AppIcon name={side === 'above' ? 'arrow-up' : 'arrow-down'} type="ion" size={14} style={style.icon} />
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  strip: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'box-none', zIndex: 1 },
  above: { top: SECTION_TITLE_HEIGHT },
  below: { bottom: 16 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    height: 32,
    paddingHorizontal: 12,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: colors.stateInfo,
    backgroundColor: colors.layoutTop,
  },
  text: { ...Typography.Micro, color: colors.stateInfo },
  icon: { color: colors.stateInfo },
}));

import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export const STEP_TYPE = { PREVIOUS: 0, CURRENT: 1, NEXT: 2 } as const;

type MilestoneStepProps = {
  name: string;
  type?: (typeof STEP_TYPE)[keyof typeof STEP_TYPE];
  /** Stands in the badge of the current step when it has no glyph. */
  index?: number;
  glyph?: string;
  /** The colour of the current step. */
  primaryColor?: string;
  showLeftNotch?: boolean;
  showRightNotch?: boolean;
  onPress?: () => void;
};

/** One of a row of arrows. */
export function MilestoneStep({
  name,
  type = STEP_TYPE.NEXT,
  index = 0,
  glyph,
  primaryColor,
  showLeftNotch = true,
  showRightNotch = true,
  onPress,
}: MilestoneStepProps) {
  const theme = useSelector(getTheme);
  const { absoluteLight, layoutDivider, layoutTop, primaryMain, stateInfo, textDisabled, textHighlighted } =
    theme.colors;
  const style = getStyleSheet(theme);
  const isCurrent = type === STEP_TYPE.CURRENT;
  const isPrevious = type === STEP_TYPE.PREVIOUS;
  const color = isCurrent ? (primaryColor ?? primaryMain) : layoutDivider;
  const nameColor = (isCurrent && absoluteLight) || (isPrevious ? textDisabled : textHighlighted);

  function renderBadge() {
    if (isPrevious) {
      return (
        <View style={[style.badge, style.ring, { backgroundColor: textDisabled }]}>
          <AmbrellIcon name="check-symbol-regular" size={16} color={absoluteLight} />
        </View>
      );
    }
    if (glyph) {
      return (
        <View style={style.badge}>
          <AmbrellIcon name={glyph} size={22} color={isCurrent ? absoluteLight : stateInfo} />
        </View>
      );
    }
    return (
      <View style={[style.badge, style.ring]}>
        <Text style={style.index}>{index}</Text>
      </View>
    );
  }

  const content = (
    <>
      {renderBadge()}
      <Text numberOfLines={2} style={[style.name, { color: nameColor }]}>
        {name}
      </Text>
      {showLeftNotch && <View style={[style.notch, { left: 0, borderLeftColor: layoutTop }]} />}
      {showRightNotch && <View style={[style.notch, { right: -8, borderLeftColor: color }]} />}
    </>
  );
  const box = [style.step, { backgroundColor: color }];
  if (!onPress) return <View style={box}>{content}</View>;
  return (
    <Touchable onPress={onPress} accessibilityLabel={name.replace('\n', ' ')} style={box}>
      {content}
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { absoluteLight } }) => ({
  step: { flex: 1, height: 84, margin: 4, borderRadius: 4, paddingVertical: 8, paddingLeft: 14, paddingRight: 2 },
  badge: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  ring: { borderWidth: 2, borderColor: absoluteLight },
  index: { ...Typography.Micro, lineHeight: 16, color: absoluteLight },
  name: { ...Typography.Micro, fontWeight: '700', marginTop: 'auto' },
  // A triangle that points to the right.
  notch: {
    position: 'absolute',
    top: 2,
    width: 0,
    height: 0,
    borderTopWidth: 40,
    borderBottomWidth: 40,
    borderLeftWidth: 8,
    borderTopColor: 'transparent',
    borderBottomColor: 'transparent',
  },
}));

import { useState } from 'react';
import { Animated } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { AppIcon } from '@/ui/icons/AppIcon';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';
import { Touchable } from '@/ui/touch/Touchable';

export type RadioButtonProps = {
  label: string;
  value: string;
  checked: boolean;
  disabled?: boolean;
  /** Hears only of a choice that is new. */
  onCheck?: (value: string) => void;
};

/** One choice of several, with a ripple under the finger. */
export function RadioButton({ label, value, checked, disabled = false, onCheck }: RadioButtonProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const [ripple] = useState(() => ({ scale: new Animated.Value(0), opacity: new Animated.Value(0) }));
  const color = checked ? theme.colors.secondaryMain : theme.colors.textHighlighted;
  const faded = disabled && style.disabled;

  const animate = (scale: [to: number, duration: number], opacity: [to: number, duration?: number]) =>
    Animated.parallel([
      Animated.timing(ripple.scale, { toValue: scale[0], duration: scale[1], useNativeDriver: !inBrowser }),
      Animated.timing(ripple.opacity, { toValue: opacity[0], duration: opacity[1], useNativeDriver: !inBrowser }),
    ]).start();

  return (
    <Touchable
      accessibilityRole="radio"
      accessibilityLabel={label}
      aria-checked={checked}
      aria-disabled={disabled}
      activeOpacity={1}
      onPressIn={() => animate([1, 150], [0.1, 100])}
      onPressOut={() => animate([0.001, 1500], [0])}
      onPress={() => {
        if (!checked && !disabled) onCheck?.(value);
      }}
      style={style.row}
    >
      <Animated.View
        style={[
          style.ripple,
          { backgroundColor: color, opacity: ripple.opacity, transform: [{ scale: ripple.scale }] },
        ]}
      />
      <AppIcon
        type="material"
        name={checked ? 'radio-button-checked' : 'radio-button-unchecked'}
        size={24}
        style={[{ color }, faded]}
      />
      <Text style={[style.label, faded]}>{label}</Text>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 48 },
  ripple: { position: 'absolute', left: -12, width: 48, height: 48, borderRadius: 24, pointerEvents: 'none' },
  label: { flex: 1, fontSize: 15, lineHeight: 20, paddingVertical: 8, color: colors.textHighlighted },
  disabled: { opacity: 0.26 },
}));

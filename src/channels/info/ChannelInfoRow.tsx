import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Switch } from '@/ui/kit/Switch';
import { paddingHorizontal } from '@/ui/layout/insets';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type ChannelInfoRowProps = {
  label: string;
  /** A glyph of the app's own font. */
  icon: string;
  /** Of the icon and of the label. */
  color?: string;
  iconColor?: string;
  rightArrow?: boolean;
  /** Makes it a row with a switch. */
  value?: boolean;
  action: () => void;
};

/** One thing that can be done with a channel or a person. */
export function ChannelInfoRow({
  label,
  icon,
  color,
  iconColor = color,
  rightArrow = true,
  value,
  action,
}: ChannelInfoRowProps) {
  const theme = useSelector(getTheme);
  const { secondaryMain, textDisabled, textMuted } = theme.colors;
  const style = getStyleSheet(theme);
  const row = [style.row, paddingHorizontal(useSelector(isLandscape), 16)];
  const content = (
    <>
      <View style={style.icon}>
        <AmbrellIcon name={icon} size={20} color={iconColor ?? textMuted} />
      </View>
      <Text style={[style.label, color !== undefined && { color }]}>{label}</Text>
    </>
  );
  if (value === undefined) {
    return (
      <Touchable onPress={action} style={row}>
        {content}
        {rightArrow && <AmbrellIcon name="chevron-down-regular" size={20} color={textDisabled} />}
      </Touchable>
    );
  }
  return (
    <View style={row}>
      {content}
      <Switch
        accessibilityLabel={label}
        value={value}
        onValueChange={action}
        trackColor={{ false: 'red', true: secondaryMain }}
      />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 50,
    paddingHorizontal: 16,
    backgroundColor: colors.absoluteLight,
  },
  icon: { width: 36 },
  label: { flex: 1, fontSize: 15, color: colors.textHighlighted },
}));

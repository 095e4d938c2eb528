import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { isAndroid } from '@/platform/device';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon, type AppIconProps } from '@/ui/icons/AppIcon';
import { paddingLeft, paddingRight } from '@/ui/layout/insets';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type SettingsListRowProps = {
  /** The label, or a text that is the same in every language. */
  i18nId?: MessageId;
  text?: string;
  icon?: Pick<AppIconProps, 'type' | 'name'>;
  isDestructor?: boolean;
  /** The row leads on, which only iPhones mark. */
  showArrow?: boolean;
  /** Stands where the arrow would. */
  rightComponent?: ReactNode;
  separator?: boolean;
  /** A second tap in quick succession is left out. */
  onPress: () => void;
};

/** A tall row of a menu that leads on. `SettingsSectionItem` is for the settings themselves. */
export function SettingsListRow({
  i18nId,
  text,
  icon,
  isDestructor = false,
  showArrow = false,
  rightComponent,
  separator = true,
  onPress,
}: SettingsListRowProps) {
  const theme = useSelector(getTheme);
  const landscape = useSelector(isLandscape);
  const style = getStyleSheet(theme);
  const press = usePreventDoubleTap(onPress);
  const label = [style.label, isDestructor && { color: theme.colors.stateNegative }];
  return (
    <Touchable onPress={press} style={[style.row, paddingLeft(landscape)]}>
      <View style={style.icon}>
        {icon && <AppIcon {...icon} size={25} style={{ color: theme.colors.secondaryMain }} />}
      </View>
      <View style={[style.content, separator && style.separated, paddingRight(landscape)]}>
        {i18nId ? <FormattedText id={i18nId} style={label} /> : <Text style={label}>{text}</Text>}
        {showArrow && !isAndroid ? <AppIcon type="fontawesome" name="angle-right" /> : rightComponent}
      </View>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', minHeight: 68, backgroundColor: colors.absoluteLight },
  icon: { width: 42, marginLeft: 8, alignItems: 'center', justifyContent: 'center' },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: 8, paddingRight: 16 },
  separated: { borderBottomWidth: 1, borderBottomColor: changeOpacity(colors.textHighlighted, 0.1) },
  label: { flex: 1, fontSize: 17, color: colors.textHighlighted, paddingVertical: 8 },
}));

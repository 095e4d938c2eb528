import type { ReactElement, ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { SavingMark } from '@/settings/rows/SavingMark';
import { isLandscape } from '@/shell/device/device';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Switch } from '@/ui/kit/Switch';
import { paddingHorizontal } from '@/ui/layout/insets';
import { Typography } from '@/ui/styles/global-styles';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type SettingsSectionItemProps = {
  /** A second line, such as the value that is set. */
  description?: string;
  /** A glyph of the app's own font, or else a picture, left of the label. */
  icon?: string;
  image?: ReactElement;
  /** Says something about the setting, right of the label. */
  additionalIcon?: { name: string; color: string };
  /** A change is on its way to the server. */
  isSaving?: boolean;
  /** A line below. */
  separator?: boolean;
  testID?: string;
} & (
  | { actionType: 'toggle'; label: string; selected: boolean; action: (isOn: boolean) => void }
  | { actionType?: 'default' | 'arrow'; label: ReactNode; action: () => void }
);

/** One line of a `SettingsSection`: the row to take for a setting. With a switch only the switch can be pressed. */
export function SettingsSectionItem(props: SettingsSectionItemProps) {
  const { label, description, icon, image, additionalIcon, isSaving = false, separator, testID } = props;
  const theme = useSelector(getTheme);
  const { textDisabled } = theme.colors;
  const style = getStyleSheet(theme);
  const row = [
    style.row,
    description !== undefined && style.tallRow,
    separator && style.separated,
    paddingHorizontal(useSelector(isLandscape), 16),
  ];
  const content = (
    <>
      {icon ? <AmbrellIcon name={icon} size={20} color={textDisabled} /> : image}
      <View style={style.texts}>
        <Text style={style.label}>{label}</Text>
        {description !== undefined && <Text style={style.description}>{description}</Text>}
      </View>
      {additionalIcon && <AmbrellIcon {...additionalIcon} size={20} />}
      <SavingMark isSaving={isSaving} />
    </>
  );
  if (props.actionType === 'toggle') {
    return (
      <View style={row} testID={testID}>
        {content}
        <Switch accessibilityLabel={props.label} value={props.selected} onValueChange={props.action} />
      </View>
    );
  }
  return (
    <Touchable onPress={props.action} aria-busy={isSaving} style={row} testID={testID}>
      {content}
      {props.actionType === 'arrow' && (
        <AmbrellIcon name="chevron-small-right-regular" size={24} color={textDisabled} />
      )}
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted } }) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 45, paddingHorizontal: 16 },
  tallRow: { minHeight: 69 },
  separated: { borderBottomWidth: 1, borderBottomColor: changeOpacity(textHighlighted, 0.1) },
  texts: { flex: 1, paddingVertical: 8 },
  label: { ...Typography.Small, fontWeight: '700', color: textHighlighted },
  description: { ...Typography.Mini, color: changeOpacity(textHighlighted, 0.6), marginTop: 3 },
}));

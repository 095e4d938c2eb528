import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon, type AppIconProps } from '@/ui/icons/AppIcon';
import { Typography } from '@/ui/styles/global-styles';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type SettingsRowProps = {
  i18nId: MessageId;
  icon?: Pick<AppIconProps, 'type' | 'name'>;
  isDestructor?: boolean;
  separator?: boolean;
  onPress: () => void;
  testID?: string;
};

/** A compact row with its label in the middle, for something that is done at once. */
export function SettingsRow({
  i18nId,
  icon,
  isDestructor = false,
  separator = true,
  onPress,
  testID,
}: SettingsRowProps) {
  const theme = useSelector(getTheme);
  const { stateInfo, stateNegative, textHighlighted } = theme.colors;
  const style = getStyleSheet(theme);
  return (
    <Touchable onPress={onPress} style={style.row} testID={testID}>
      {icon && (
        <View style={style.icon}>
          <AppIcon {...icon} size={22} style={{ color: isDestructor ? stateNegative : stateInfo }} />
        </View>
      )}
      <View style={[style.content, separator && style.separated]}>
        <FormattedText id={i18nId} style={[style.label, { color: isDestructor ? stateNegative : textHighlighted }]} />
      </View>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', minHeight: 50, backgroundColor: colors.layoutTop },
  icon: { width: 45, alignItems: 'center', justifyContent: 'center' },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  separated: { borderBottomWidth: 1, borderBottomColor: changeOpacity(colors.textHighlighted, 0.2) },
  label: { ...Typography.Small, fontWeight: '700', textAlign: 'center' },
}));

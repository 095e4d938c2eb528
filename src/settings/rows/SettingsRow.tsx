import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { FormattedText } from '@/ui/FormattedText';
import { Typography } from '@/ui/styles/global-styles';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type SettingsRowProps = {
  i18nId: MessageId;
  isDestructor?: boolean;
  separator?: boolean;
  onPress: () => void;
};

/** A compact row with its label in the middle, for what is no setting but done at once, such as signing out. */
export function SettingsRow({ i18nId, isDestructor = false, separator = true, onPress }: SettingsRowProps) {
  const theme = useSelector(getTheme);
  const { stateNegative, textHighlighted } = theme.colors;
  const style = getStyleSheet(theme);
  return (
    <Touchable onPress={onPress} style={style.row}>
      <View style={[style.content, separator && style.separated]}>
        <FormattedText id={i18nId} style={[style.label, { color: isDestructor ? stateNegative : textHighlighted }]} />
      </View>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexDirection: 'row', minHeight: 50, backgroundColor: colors.layoutTop },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  separated: { borderBottomWidth: 1, borderBottomColor: changeOpacity(colors.textHighlighted, 0.2) },
  label: { ...Typography.Small, fontWeight: '700', textAlign: 'center' },
}));

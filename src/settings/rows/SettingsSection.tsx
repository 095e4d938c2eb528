import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { isLandscape } from '@/shell/device/device';
import { FormattedText } from '@/ui/FormattedText';
import { marginHorizontal } from '@/ui/layout/insets';
import { Typography } from '@/ui/styles/global-styles';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type SettingsSectionProps = {
  headerId?: MessageId;
  footerId?: MessageId;
  children?: ReactNode;
};

/** A block of rows, with a title above and a hint below. */
export function SettingsSection({ headerId, footerId, children }: SettingsSectionProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const inset = marginHorizontal(useSelector(isLandscape), 16);
  return (
    <View style={style.section}>
      {headerId && <FormattedText id={headerId} accessibilityRole="header" style={[style.header, style.text, inset]} />}
      <View style={style.items}>{children}</View>
      {footerId && <FormattedText id={footerId} style={[style.footer, style.text, inset]} />}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  section: { marginBottom: 16 },
  text: { marginHorizontal: 16 },
  header: { ...Typography.Micro, fontWeight: '700', color: colors.textDisabled, marginVertical: 8 },
  items: { backgroundColor: colors.layoutTop },
  footer: { fontSize: 12, lineHeight: 18, color: changeOpacity(colors.textHighlighted, 0.5), marginTop: 10 },
}));

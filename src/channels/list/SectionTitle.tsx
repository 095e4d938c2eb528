import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageDescriptor } from '@/i18n/formatter';
import { isLandscape } from '@/shell/device/device';
import { FormattedText } from '@/ui/FormattedText';
import { paddingLeft } from '@/ui/layout/insets';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export const SECTION_TITLE_HEIGHT = 40;

/** Stands above the channels of one kind, and stays while they scroll. */
export function SectionTitle(message: MessageDescriptor) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={[style.container, paddingLeft(useSelector(isLandscape))]}>
      <FormattedText {...message} accessibilityRole="header" style={style.title} />
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  container: {
    height: SECTION_TITLE_HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: 16,
    backgroundColor: colors.layoutTop,
  },
  title: { ...Typography.Mini, fontWeight: '700', color: colors.textMuted },
}));

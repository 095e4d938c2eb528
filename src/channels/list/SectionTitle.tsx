import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageDescriptor } from '@/i18n/formatter';
import { isLandscape } from '@/shell/device/device';
import { FormattedText } from '@/ui/FormattedText';
import { paddingLeft } from '@/ui/layout/insets';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';

export const SECTION_TITLE_HEIGHT = 40;

/** For the rows of such a list, so that the title does not cover the one to which the Tab key comes. */
export const belowSectionTitle: object = inBrowser ? { scrollMarginTop: SECTION_TITLE_HEIGHT } : {};

/** Stands above the channels of one kind, and stays while they scroll. */
export function SectionTitle({ inCapitals = false, ...message }: MessageDescriptor & { inCapitals?: boolean }) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={[style.container, paddingLeft(useSelector(isLandscape))]}>
      <FormattedText {...message} accessibilityRole="header" style={[style.title, inCapitals && style.capitals]} />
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
  capitals: { textTransform: 'uppercase' },
}));

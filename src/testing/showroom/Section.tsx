import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export function Section({ title, children }: { title: string; children: ReactNode }) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={style.section} testID={`showroom-${title.toLowerCase().replace(/\W+/g, '-')}`}>
      <Text accessibilityRole="header" style={style.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

/** One state of a piece, with its name above it. */
export function Sample({ name, children }: { name: string; children: ReactNode }) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={style.sample}>
      <Text style={style.name}>{name}</Text>
      {children}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  section: { paddingHorizontal: 16, paddingTop: 24, gap: 16 },
  title: {
    ...Typography.Regular,
    color: colors.textHighlighted,
    paddingBottom: 8,
    borderBottomWidth: 1,
    borderBottomColor: colors.layoutDivider,
  },
  sample: { gap: 8 },
  name: { ...Typography.Micro, color: colors.textMuted },
}));

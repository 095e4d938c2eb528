import { Children, Fragment, type ReactNode } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

/** Rows that belong together, between thin lines and under a title. */
export function InfoSection({ title, children }: { title?: string; children: ReactNode }) {
  const style = getStyleSheet(useSelector(getTheme));
  const rows = Children.toArray(children);
  if (!rows.length) return null;
  return (
    <View style={style.section}>
      {title && (
        <Text accessibilityRole="header" style={style.title}>
          {title}
        </Text>
      )}
      <View style={style.rows}>
        {rows.map((row, index) => (
          <Fragment key={index}>
            {index > 0 && <View style={style.separator} />}
            {row}
          </Fragment>
        ))}
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  section: { marginTop: 24 },
  title: { marginBottom: 8, marginHorizontal: 16, fontSize: 12, fontWeight: '700', color: colors.textDisabled },
  rows: {
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colors.layoutBottom,
    backgroundColor: colors.absoluteLight,
  },
  separator: { height: 1, marginLeft: 52, backgroundColor: colors.layoutBottom },
}));

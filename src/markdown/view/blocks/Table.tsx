import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';

const MARGIN = 16;

export interface TableProps {
  componentId: string;
  renderRows: (drawExtraBorders?: boolean) => ReactNode;
  tableWidth: number;
}

/** A whole table of a message, which scrolls both ways. */
export function Table({ componentId, renderRows, tableWidth }: TableProps) {
  const theme = useSelector(getTheme);
  useNavigatorStyles(componentId, theme);
  const style = getStyleSheet(theme);
  return (
    <ScrollView style={style.screen}>
      <ScrollView horizontal contentContainerStyle={{ width: tableWidth + 2 * MARGIN, padding: MARGIN }}>
        {renderRows(true)}
      </ScrollView>
    </ScrollView>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.absoluteLight },
}));

import { LinearGradient } from 'expo-linear-gradient';
import { Children, cloneElement, isValidElement, type ReactNode, useEffect, useState } from 'react';
import { Dimensions, ScrollView, type TextStyle, View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import type { ColumnAlign } from '@/markdown/parser/node';
import { Glyph } from '@/platform/icons';
import { Text } from '@/platform/text';
import { goToScreen } from '@/shell/navigation/navigation';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const CELL_WIDTH = 100;
const MAX_HEIGHT = 300;
const FADE = 20;

export interface MarkdownTableCellProps {
  align?: ColumnAlign;
  isLastCell?: boolean;
  children: ReactNode;
}

export function MarkdownTableCell({ align, isLastCell, children }: MarkdownTableCellProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const textAlign: TextStyle['textAlign'] = align === 'center' || align === 'right' ? align : 'left';
  return (
    <View style={[style.cell, !isLastCell && style.cellLine]}>
      <Text style={{ textAlign, color: theme.colors.textHighlighted }}>{children}</Text>
    </View>
  );
}

export interface MarkdownTableRowProps {
  isLastRow?: boolean;
  children: ReactNode;
}

export function MarkdownTableRow({ isLastRow, children }: MarkdownTableRowProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const cells = Children.toArray(children);
  return (
    <View style={[style.row, !isLastRow && style.rowLine]}>
      {cells.map((cell, index) =>
        isValidElement<MarkdownTableCellProps>(cell) && index === cells.length - 1
          ? cloneElement(cell, { isLastCell: true })
          : cell,
      )}
    </View>
  );
}

/** The first rows, each with its first cells. The last row that is left closes the table. */
function cutRows(children: ReactNode, most = Number.POSITIVE_INFINITY): ReactNode[] {
  const rows = Children.toArray(children).slice(0, most);
  return rows.map((row, index) =>
    isValidElement<MarkdownTableRowProps>(row)
      ? cloneElement(row, {
          isLastRow: index === rows.length - 1,
          children: Children.toArray(row.props.children).slice(0, most),
        })
      : row,
  );
}

/** As many columns as the window has room for, once it has changed its size. */
function useMaxPreviewColumns(): number {
  const [maxPreviewColumns, setMaxPreviewColumns] = useState(5);
  useEffect(() => {
    const subscription = Dimensions.addEventListener('change', ({ window }) => {
      setMaxPreviewColumns(Math.max(1, Math.floor(window.width / CELL_WIDTH)));
    });
    return () => subscription.remove();
  }, []);
  return maxPreviewColumns;
}

export interface MarkdownTableProps {
  numColumns: number;
  children: ReactNode;
}

/** The upper left corner of a table; a press opens the whole. */
export function MarkdownTable({ numColumns, children }: MarkdownTableProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const intl = useIntl();
  const maxPreviewColumns = useMaxPreviewColumns();
  const [containerWidth, setContainerWidth] = useState(0);
  const [content, setContent] = useState({ width: 0, height: 0 });

  const tableWidth = numColumns * CELL_WIDTH;
  const renderRows = (drawExtraBorders = true) => (
    <View style={[style.table, drawExtraBorders && style.extraBorders]}>{cutRows(children)}</View>
  );
  const open = usePreventDoubleTap(() => {
    const title = intl.formatMessage({ id: 'mobile.routes.table' });
    return goToScreen('Table', title, { renderRows, tableWidth });
  });

  const { textHighlighted, stateInfo } = theme.colors;
  const fade = [changeOpacity(textHighlighted, 0), changeOpacity(textHighlighted, 0.1)] as const;

  return (
    <Touchable onPress={() => open()} activeOpacity={0.6} style={style.preview} testID="markdown_table">
      <ScrollView
        scrollEnabled={false}
        showsVerticalScrollIndicator={false}
        style={[style.box, style.extraBorders, { maxWidth: tableWidth }]}
        contentContainerStyle={{ width: tableWidth }}
        onLayout={({ nativeEvent }) => setContainerWidth(nativeEvent.layout.width)}
        onContentSizeChange={(width, height) => setContent({ width, height })}
      >
        <View style={style.table}>{cutRows(children, maxPreviewColumns)}</View>
      </ScrollView>
      {containerWidth > 0 && content.width > containerWidth && (
        <LinearGradient
          colors={fade}
          start={{ x: 0, y: 0 }}
          end={{ x: 1, y: 0 }}
          pointerEvents="none"
          style={[style.rightFade, { height: Math.min(content.height, MAX_HEIGHT) }]}
        />
      )}
      {content.height > MAX_HEIGHT && (
        <LinearGradient
          colors={fade}
          pointerEvents="none"
          style={[style.bottomFade, { width: Math.min(tableWidth, containerWidth) }]}
        />
      )}
      <View style={[style.expand, { left: containerWidth - 20 }]}>
        <Glyph family="fontawesome" name="expand" size={15} color={stateInfo} />
      </View>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => {
  const line = changeOpacity(colors.textHighlighted, 0.2);
  return {
    preview: { marginTop: 3, paddingRight: 10 },
    box: { maxHeight: MAX_HEIGHT, flexGrow: 0, backgroundColor: colors.absoluteLight },
    table: { borderColor: line, borderTopWidth: 1, borderLeftWidth: 1 },
    extraBorders: { borderColor: line, borderRightWidth: 1, borderBottomWidth: 1 },
    row: { flexDirection: 'row' },
    rowLine: { borderColor: line, borderBottomWidth: 1 },
    cell: { width: CELL_WIDTH, justifyContent: 'flex-start', paddingHorizontal: 10, paddingVertical: 6 },
    cellLine: { borderColor: line, borderRightWidth: 1 },
    rightFade: { position: 'absolute', top: 0, right: 10, width: FADE },
    bottomFade: { position: 'absolute', bottom: 20, left: 0, height: FADE },
    expand: {
      width: 30,
      height: 30,
      // Higher up it would hide the last number of the table.
      marginTop: -10,
      borderRadius: 15,
      borderWidth: 1,
      borderColor: line,
      backgroundColor: colors.absoluteLight,
      alignItems: 'center',
      justifyContent: 'center',
    },
  };
});

import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { getCodeFont } from '@/ui/styles/markdown-styles';
import { changeOpacity, makeStyleSheetFromTheme, useNavigatorStyles } from '@/ui/theme/theme';

/** A text file with line numbers. Wide lines scroll sideways, all lines together up and down. */
export function TextPreview({ componentId, content }: { componentId: string; content: string }) {
  const theme = useSelector(getTheme);
  useNavigatorStyles(componentId, theme);
  const style = getStyleSheet(theme);

  const count = content.split('\n').length;
  const numbers = Array.from({ length: count }, (_, index) => index + 1).join('\n');

  return (
    <ScrollView style={style.screen} contentContainerStyle={style.content}>
      <View style={[style.numbers, count < 10 ? style.centered : style.right]}>
        <Text aria-hidden style={style.numbersText}>
          {numbers}
        </Text>
      </View>
      <ScrollView horizontal style={style.code} contentContainerStyle={style.codeContent}>
        <Text selectable style={style.codeText}>
          {content}
        </Text>
      </ScrollView>
    </ScrollView>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.absoluteLight },
  content: { minHeight: '100%', flexDirection: 'row' },
  numbers: {
    paddingHorizontal: 6,
    paddingVertical: 4,
    backgroundColor: changeOpacity(colors.textHighlighted, 0.05),
    borderRightWidth: StyleSheet.hairlineWidth,
    borderRightColor: changeOpacity(colors.textHighlighted, 0.15),
  },
  centered: { alignItems: 'center' },
  right: { alignItems: 'flex-end' },
  numbersText: {
    fontSize: 12,
    lineHeight: 18,
    textAlign: 'right',
    color: changeOpacity(colors.textHighlighted, 0.5),
    // Nobody wants them in what they copy.
    userSelect: 'none',
  },
  code: { flexGrow: 0, flexShrink: 1, width: '100%' },
  codeContent: { paddingHorizontal: 6, paddingVertical: 4 },
  codeText: {
    fontFamily: getCodeFont(),
    fontSize: 12,
    lineHeight: 18,
    color: changeOpacity(colors.textHighlighted, 0.65),
  },
}));

import { StyleSheet, type TextStyle } from 'react-native';
import { select } from '@/platform/device';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export const getCodeFont = (): string => select({ ios: 'Menlo', default: 'monospace', android: 'monospace' }) ?? '';

const heading = { fontSize: 17, fontWeight: '700', lineHeight: 25 } as const satisfies TextStyle;
const headingText = { paddingBottom: 8 };

/** The text styles of the markdown view, mostly by the kind of node. */
export const getMarkdownTextStyles = makeStyleSheetFromTheme(({ colors }) => {
  const codeFont = getCodeFont();
  return {
    emph: { fontStyle: 'italic' },
    strong: { fontWeight: 'bold' },
    del: { textDecorationLine: 'line-through' },
    link: { color: colors.stateInfo },
    heading1: heading,
    heading1Text: headingText,
    heading2: heading,
    heading2Text: headingText,
    heading3: heading,
    heading3Text: headingText,
    heading4: heading,
    heading4Text: headingText,
    heading5: heading,
    heading5Text: headingText,
    heading6: heading,
    heading6Text: headingText,
    code: {
      alignSelf: 'center',
      backgroundColor: changeOpacity(colors.textHighlighted, 0.07),
      fontFamily: codeFont,
    },
    codeBlock: { fontFamily: codeFont },
    mention: { color: colors.stateInfo },
    error: { color: colors.stateNegative },
    table_header_row: { fontWeight: '700' },
    mention_highlight: { backgroundColor: colors.secondaryMain, color: colors.stateInfo },
  };
});

export const getMarkdownBlockStyles = makeStyleSheetFromTheme(({ colors }) => ({
  adjacentParagraph: { marginTop: 6 },
  horizontalRule: {
    backgroundColor: colors.textHighlighted,
    height: StyleSheet.hairlineWidth,
    marginVertical: 10,
  },
  quoteBlockIcon: { color: changeOpacity(colors.textHighlighted, 0.5), padding: 5 },
}));

import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { useCopySheet } from '@/markdown/view/links/useCopySheet';
import { Text } from '@/platform/text';
import { goToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { restOfRow } from '@/ui/layout/columns';
import { getDisplayNameForLanguage } from '@/ui/styles/code-languages';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

const MAX_LINES = 4;

export interface MarkdownCodeBlockProps {
  content: string;
  language?: string;
  textStyle?: StyleProp<TextStyle>;
}

/** A text of one line drops its indentation in the browser, and its height when it is empty. */
function keepSpaces(line: string): string {
  return line.replaceAll('\t', '    ').replace(/\s/g, '\u00a0') || '\u00a0';
}

/** The first lines of a code block. A press shows all of it. */
export function MarkdownCodeBlock({ content, language = '', textStyle }: MarkdownCodeBlockProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const intl = useIntl();
  const offerCopy = useCopySheet();

  const lines = content.split('\n');
  const shown = lines.slice(0, MAX_LINES);
  const hiddenCount = lines.length - shown.length;
  const languageName = getDisplayNameForLanguage(language);

  const open = usePreventDoubleTap(() => {
    const title = languageName
      ? intl.formatMessage({ id: 'mobile.routes.code' }, { language: languageName })
      : intl.formatMessage({ id: 'mobile.routes.code.noLanguage' });
    return goToScreen('Code', title, { content });
  });
  const copy = () => offerCopy({ id: 'mobile.markdown.code.copy_code' }, content);

  return (
    <Touchable onPress={() => open()} onLongPress={copy} style={style.box}>
      <View aria-hidden style={style.numbers}>
        <Text style={style.number}>{shown.map((_, index) => index + 1).join('\n')}</Text>
      </View>
      <View style={style.code}>
        {shown.map((line, index) => (
          <View key={index} style={style.line}>
            {index === 0 && languageName !== '' && <Text style={style.language}>{languageName}</Text>}
            {/* A line that wrapped would no longer stand beside its number. */}
            <Text numberOfLines={1} style={[style.codeText, textStyle]}>
              {keepSpaces(line)}
            </Text>
          </View>
        ))}
        {hiddenCount > 0 && (
          <FormattedText id="mobile.markdown.code.plusMoreLines" values={{ count: hiddenCount }} style={style.more} />
        )}
      </View>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => {
  const line = changeOpacity(colors.textHighlighted, 0.15);
  return {
    box: {
      flexDirection: 'row',
      flex: 1,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: line,
      borderRadius: 3,
      marginVertical: 3,
      // Messages lie on colours on which the code could not be read.
      backgroundColor: colors.absoluteLight,
    },
    numbers: {
      width: 21,
      alignItems: 'center',
      paddingVertical: 4,
      backgroundColor: changeOpacity(colors.textHighlighted, 0.05),
      borderRightWidth: StyleSheet.hairlineWidth,
      borderRightColor: line,
    },
    number: {
      fontSize: 12,
      lineHeight: 18,
      color: changeOpacity(colors.textHighlighted, 0.5),
      // Nobody wants them in what they copy.
      userSelect: 'none',
    },
    code: { ...restOfRow, overflow: 'hidden', paddingHorizontal: 6, paddingVertical: 4 },
    // The language stands in the corner, and comes first for screen readers.
    line: { flexDirection: 'row-reverse' },
    codeText: { ...restOfRow, fontSize: 12, lineHeight: 18, color: changeOpacity(colors.textHighlighted, 0.65) },
    more: { marginTop: 2, fontSize: 11, color: changeOpacity(colors.textHighlighted, 0.4) },
    language: { marginLeft: 12, fontSize: 12, lineHeight: 18, color: colors.textHighlighted },
  };
});

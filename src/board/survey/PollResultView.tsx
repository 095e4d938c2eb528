import { View } from 'react-native';
import { getShares } from '@/board/survey/shares';
import type { PollResult, SurveyAnswers, SurveyQuestion } from '@/client/records';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

type PollResultViewProps = { question: SurveyQuestion; result: PollResult | null; answer: SurveyAnswers; theme: Theme };

/** How all have answered, the most frequent answer first. The own one stands out. */
export function PollResultView({ question, result, answer, theme }: PollResultViewProps) {
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const { pinTextStyle, textWithLink } = globalStylesWithTheme(theme);
  const own = [answer[question.name] ?? []].flat();
  return (
    <View testID="poll-result">
      <Text style={pinTextStyle}>{question.title}</Text>
      <Text style={textWithLink}>{`${intl.formatMessage({ id: 'mobile.poll.responces' })}: `}</Text>
      {getShares(result?.result ?? {}).map(({ choice, percent }) => {
        const isOwn = own.includes(choice);
        return (
          <View key={choice} style={[style.row, isOwn && style.ownRow]}>
            <View style={style.answer}>
              <View style={[style.bar, isOwn && style.ownBar, { width: `${percent}%` }]} />
              <Text style={[style.text, isOwn && style.ownText]}>{choice}</Text>
            </View>
            <Text style={[style.text, style.percent, isOwn && style.ownText]}>{`${percent} %`}</Text>
          </View>
        );
      })}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { layoutDivider, primaryMain, textMuted } }) => {
  const own = changeOpacity(primaryMain, 0x23 / 0xff);
  return {
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      marginVertical: 4,
      borderWidth: 1,
      borderRadius: 6,
      borderColor: layoutDivider,
      padding: 4,
    },
    ownRow: { borderColor: own },
    answer: { flex: 1, justifyContent: 'center', minHeight: 28 },
    bar: { position: 'absolute', left: 0, top: 0, bottom: 0, borderRadius: 4, backgroundColor: layoutDivider },
    ownBar: { backgroundColor: own },
    text: { ...Typography.Mini, fontWeight: '700', paddingHorizontal: 4, color: textMuted },
    ownText: { color: primaryMain },
    percent: { width: 44, paddingHorizontal: 0, textAlign: 'right' },
  };
});

import { useRef, useState } from 'react';
import { Image, LayoutAnimation, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { sendSurveyResult } from '@/board/survey/actions';
import { PollResultView } from '@/board/survey/PollResultView';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { PollResult, Survey, SurveyAnswers, SurveyQuestion } from '@/client/records';
import { AppConfig } from '@/config';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { canOpenURL, openURL } from '@/platform/linking';
import { flashMessage } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { CheckboxQuestion } from '@/ui/forms/CheckboxQuestion';
import { RadioQuestion } from '@/ui/forms/RadioQuestion';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { BUTTON_TYPE, Button } from '@/ui/kit/Button';
import { Divider } from '@/ui/kit/Divider';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { focusInPlace } from '@/ui/touch/focus';
import { Touchable } from '@/ui/touch/Touchable';

const { SURVEY_QUESTION_TYPE, FEEDBACK_TYPES } = General;
const NO_QUESTION: SurveyQuestion = { type: '', name: '', title: '', choices: [] };

type SurveyQuestionsProps = { survey: Survey; theme: Theme; onClose: () => void };

/** Asks one question after the other, sends all answers together and thanks for them. */
export function SurveyQuestions({ survey, theme, onClose }: SurveyQuestionsProps) {
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const isPoll = survey.type === 'poll';
  const form = useSurvey(survey);
  const { question, answers, pollResult, isCompleted, loading } = form;
  const title = isPoll ? 'mobile.poll' : 'mobile.survey';
  const card = useRef<View>(null);
  const goOn = () => {
    form.goOn();
    // The button waits for the next answer or goes away, so the keyboard goes on from the top.
    focusInPlace(card.current);
  };
  return (
    <View testID="survey">
      <Divider height={8} color={theme.colors.layoutBottom} />
      <View ref={card} tabIndex={-1} style={[style.card, loading && style.sending]}>
        <View style={style.header}>
          <Image
            source={require('../../../assets/images/illustration/survey.png')}
            resizeMode="contain"
            style={style.picture}
          />
          <FormattedText id={title} style={style.title} />
          {isCompleted && (
            <Touchable
              accessibilityLabel={intl.formatMessage({ id: 'close' })}
              activeOpacity={1}
              onPress={onClose}
              testID="survey-close"
            >
              <AmbrellIcon name="close-cross-regular" size={18} color={theme.colors.textMuted} />
            </Touchable>
          )}
        </View>
        <Divider color={theme.colors.layoutDivider} />
        <View style={style.body}>
          {!isCompleted && <Question {...form} goOn={goOn} isPoll={isPoll} theme={theme} />}
          {isCompleted && !isPoll && <Thanks theme={theme} />}
          {isCompleted && isPoll && (
            <>
              <PollResultView question={question} result={pollResult} answer={answers} theme={theme} />
              <Button id="mobile.poll.result.success" theme={theme} disabled />
              <Notice theme={theme} />
            </>
          )}
        </View>
      </View>
    </View>
  );
}

function useSurvey({ id, data }: Survey) {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const questions = data[0]?.elements ?? [];
  const [activeIndex, setActiveIndex] = useState(1);
  const [answers, setAnswers] = useState<SurveyAnswers>({});
  const [isAnswered, setIsAnswered] = useState(false);
  const [loading, setLoading] = useState(false);
  const [pollResult, setPollResult] = useState<PollResult | null>(null);
  const isLast = activeIndex === questions.length;

  function answer(name: string, value: string | string[]): void {
    setAnswers((given) => ({ ...given, [name]: value }));
    setIsAnswered(value.length > 0);
  }

  async function send(): Promise<void> {
    setLoading(true);
    const result = await dispatch(sendSurveyResult(id, answers));
    setLoading(false);
    setIsAnswered(false);
    if (result.error) {
      showError(result.error);
      return;
    }
    const thanks = ['mobile.flash_message.completed', 'mobile.flash_message.thanks_for_response'] as const;
    flashMessage(FEEDBACK_TYPES.SUCCESS, '', '', ...thanks);
    LayoutAnimation.configureNext(LayoutAnimation.Presets.linear);
    setPollResult(result.data);
  }

  function goOn(): void {
    if (isLast) {
      void send();
      return;
    }
    LayoutAnimation.configureNext(LayoutAnimation.Presets.linear);
    setActiveIndex(activeIndex + 1);
    setIsAnswered(false);
  }

  return {
    question: questions[activeIndex - 1] ?? NO_QUESTION,
    activeIndex,
    questionCount: questions.length,
    isLast,
    isAnswered,
    answers,
    loading,
    pollResult,
    isCompleted: pollResult !== null,
    answer,
    goOn,
  };
}

type QuestionProps = ReturnType<typeof useSurvey> & { isPoll: boolean; theme: Theme };

function Question({ isPoll, theme, question, activeIndex, questionCount, isLast, isAnswered, ...form }: QuestionProps) {
  const style = getStyleSheet(theme);
  const isCheckbox = question.type === SURVEY_QUESTION_TYPE.CHECKBOX;
  const shared = {
    question,
    questionNumber: activeIndex,
    totalQuestionCount: questionCount,
    disabled: form.loading,
    suffixCheckmark: false,
    theme,
    onItemSelected: form.answer,
    additionalInfo: (
      <FormattedText
        id={isCheckbox ? 'mobile.survey.checkbox.tip' : 'mobile.poll.tip'}
        style={[globalStylesWithTheme(theme).textWithLink, style.tip]}
      />
    ),
  };
  const surveyStep = isLast ? 'mobile.survey.submit' : 'mobile.survey.next';
  return (
    <>
      {isCheckbox ? <CheckboxQuestion {...shared} /> : <RadioQuestion {...shared} />}
      <Button
        id={isPoll ? 'mobile.poll.vote' : surveyStep}
        values={{ current: activeIndex, total: questionCount }}
        theme={theme}
        disabled={!isAnswered}
        loading={form.loading}
        onPress={form.goOn}
        testID="survey-step"
      />
      {!isPoll && <Notice theme={theme} />}
    </>
  );
}

const Notice = ({ theme }: { theme: Theme }) => (
  <FormattedText
    id="mobile.survey.notice"
    style={[globalStylesWithTheme(theme).textWithLink, getStyleSheet(theme).notice]}
  />
);

async function visitPage(): Promise<void> {
  if (await canOpenURL(AppConfig.FbPageLink)) await openURL(AppConfig.FbPageLink);
}

function Thanks({ theme }: { theme: Theme }) {
  const style = getStyleSheet(theme);
  return (
    <View style={style.thanks}>
      <AmbrellIcon name="check-circle-regular" size={64} color={theme.colors.statePositive} />
      <FormattedText
        id="mobile.survey.success.header"
        style={[globalStylesWithTheme(theme).pinTextStyle, style.centred]}
      />
      <FormattedText id="mobile.survey.success.description" style={style.description} />
      {AppConfig.FbPageLink ? (
        <View style={style.wide}>
          <Button
            id="mobile.survey.success.visit.facebook"
            type={BUTTON_TYPE.SECONDARY}
            theme={theme}
            onPress={() => void visitPage()}
          />
        </View>
      ) : null}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  card: { backgroundColor: colors.layoutTop, outlineStyle: 'solid', outlineWidth: 0 },
  sending: { opacity: 0.4 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 16, paddingVertical: 12 },
  picture: { width: 32, height: 32 },
  title: { ...Typography.Mini, flex: 1, fontWeight: '700', color: colors.secondaryMain },
  body: { padding: 16, gap: 8 },
  tip: { marginVertical: 8 },
  notice: { textAlign: 'center', color: colors.textDisabled },
  thanks: { alignItems: 'center', gap: 8 },
  wide: { alignSelf: 'stretch' },
  centred: { textAlign: 'center' },
  description: { ...Typography.Mini, textAlign: 'center', color: colors.textMuted },
}));

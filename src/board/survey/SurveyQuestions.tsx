import { useLayoutEffect } from 'react';
import { Image, View } from 'react-native';
import { PollResultView } from '@/board/survey/PollResultView';
import type { SurveyForm } from '@/board/survey/useSurvey';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { AppConfig } from '@/config';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { canOpenURL, openURL } from '@/platform/linking';
import { FormattedText } from '@/ui/FormattedText';
import { CheckboxQuestion } from '@/ui/forms/CheckboxQuestion';
import { RadioQuestion } from '@/ui/forms/RadioQuestion';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { BUTTON_TYPE, Button } from '@/ui/kit/Button';
import { Divider } from '@/ui/kit/Divider';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';
import { useQuestionFrame } from '@/ui/touch/useQuestionFrame';

/** Asks one question after the other, sends all answers together and thanks for them. */
export function SurveyQuestions({ form, theme }: { form: SurveyForm; theme: Theme }) {
  const intl = useIntl();
  const style = getStyleSheet(theme);
  const { isPoll, question, answers, pollResult, isCompleted, loading } = form;
  const title = isPoll ? 'mobile.poll' : 'mobile.survey';
  const { frame, focusTop } = useQuestionFrame();
  const goOn = () => {
    form.goOn();
    focusTop();
  };
  return (
    <View testID="survey">
      <Divider height={8} color={theme.colors.layoutBottom} />
      <View {...frame} style={[style.card, loading && style.sending]}>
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
              onPress={form.close}
              testID="survey-close"
            >
              <AmbrellIcon name="close-cross-regular" size={18} color={theme.colors.textMuted} />
            </Touchable>
          )}
        </View>
        <Divider color={theme.colors.layoutDivider} />
        <View style={style.body}>
          {!isCompleted && <Question form={form} goOn={goOn} theme={theme} />}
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

type QuestionProps = { form: SurveyForm; goOn: () => void; theme: Theme };

function Question({ form, goOn, theme }: QuestionProps) {
  const { isPoll, question, activeIndex, questionCount, isLast } = form;
  const style = getStyleSheet(theme);
  const given = [form.answers[question.name] ?? []].flat();
  const isCheckbox = question.type === General.SURVEY_QUESTION_TYPE.CHECKBOX;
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
      {isCheckbox ? (
        <CheckboxQuestion {...shared} activeValues={given} />
      ) : (
        <RadioQuestion {...shared} activeValue={given[0]} />
      )}
      <Button
        id={isPoll ? 'mobile.poll.vote' : surveyStep}
        values={{ current: activeIndex, total: questionCount }}
        theme={theme}
        disabled={!form.isAnswered}
        loading={form.loading}
        onPress={goOn}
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
  const press = usePreventDoubleTap((act?: () => unknown) => act?.());
  // The link comes to stand where the answers were sent, and a second press there is not meant for it.
  useLayoutEffect(() => press(), [press]);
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
            onPress={() => press(visitPage)}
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

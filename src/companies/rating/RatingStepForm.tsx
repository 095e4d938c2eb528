import { useState } from 'react';
import { LayoutAnimation, View } from 'react-native';
import { useSelector } from 'react-redux';
import { type CriterionId, RATING_CRITERIA } from '@/board/ratings/ratings';
import type { Votes } from '@/client/records';
import { type StarCount, StarInput } from '@/companies/rating/StarInput';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { AppIcon } from '@/ui/icons/AppIcon';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** The face to each number of stars. */
const RATING_EMOJI: Readonly<Record<StarCount, string>> = { 1: '😠', 2: '😞', 3: '😐', 4: '😊', 5: '🤩' };

type Answers = Partial<Record<CriterionId, StarCount>>;

const isComplete = (answers: Answers): answers is Record<CriterionId, StarCount> =>
  RATING_CRITERIA.every(({ id }) => answers[id]);

type RatingStepFormProps = {
  /** Told the number of each new question, from 1. */
  onChangeRate: (step: number) => void;
  onCompleteRate: (votes: Votes) => void;
};

/** Asks for the stars, one criterion after the other. */
export function RatingStepForm({ onChangeRate, onCompleteRate }: RatingStepFormProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { headerV3, description } = globalStylesWithTheme(theme);
  const [place, setPlace] = useState(0);
  const [answers, setAnswers] = useState<Answers>({});
  const [star, setStar] = useState<StarCount | 0>(0);
  const criterion = RATING_CRITERIA[place];
  if (!criterion) return null;

  /** What was answered before shows on the way back only. */
  const goTo = (next: number, shown: StarCount | 0) => {
    LayoutAnimation.spring();
    setPlace(next);
    setStar(shown);
    onChangeRate(next + 1);
  };
  const handleNext = () => {
    if (!star) return;
    const given = { ...answers, [criterion.id]: star };
    setAnswers(given);
    if (place < RATING_CRITERIA.length - 1) goTo(place + 1, 0);
    else if (isComplete(given)) onCompleteRate(given);
  };
  const handleBack = () => {
    const before = RATING_CRITERIA[place - 1];
    if (before) goTo(place - 1, answers[before.id] ?? 0);
  };

  const answerId: MessageId = star ? `mobile.rate.${criterion.id}.val${star}` : 'mobile.rate.as.point';
  return (
    <View style={style.form}>
      <FormattedText id={criterion.titleId} accessibilityRole="header" style={[headerV3, style.centered]} />
      <FormattedText id={criterion.descriptionId} numberOfLines={3} style={[description, style.centered]} />
      <Text aria-hidden style={[style.emoji, !star && { opacity: 0 }]}>
        {RATING_EMOJI[star || 3]}
      </Text>
      <FormattedText
        id={answerId}
        numberOfLines={3}
        accessibilityLiveRegion="polite"
        style={[style.answer, !star && style.unanswered]}
      />
      <StarInput label={intl.formatMessage({ id: criterion.titleId })} value={star} onChange={setStar} />
      <View style={style.steps}>
        <Step id="mobile.rate.back" disabled={!place} onPress={handleBack} />
        <Step id="mobile.rate.next" disabled={!star} onPress={handleNext} />
      </View>
    </View>
  );
}

type StepProps = { id: 'mobile.rate.back' | 'mobile.rate.next'; disabled: boolean; onPress: () => void };

function Step({ id, disabled, onPress }: StepProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const isBack = id === 'mobile.rate.back';
  const arrow = <AppIcon name={isBack ? 'arrow-left' : 'arrow-right'} size={20} style={style.stepText} />;
  return (
    <Touchable testID={isBack ? 'rate-back' : 'rate-next'} disabled={disabled} onPress={onPress}>
      <View style={[style.step, disabled && { opacity: 0.5 }]}>
        {isBack && arrow}
        <FormattedText id={id} style={style.stepText} />
        {!isBack && arrow}
      </View>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  form: { flex: 1, justifyContent: 'center', gap: 16, padding: 24 },
  centered: { textAlign: 'center' },
  emoji: { fontSize: 64, lineHeight: 80, textAlign: 'center' },
  answer: { ...Typography.Small, color: colors.textHighlighted, textAlign: 'center' },
  unanswered: { color: colors.textDisabled },
  steps: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 24 },
  step: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, paddingHorizontal: 8 },
  stepText: { ...Typography.Small, fontWeight: '700', color: colors.textHighlighted },
}));

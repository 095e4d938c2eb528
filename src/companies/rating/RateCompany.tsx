import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { RATING_CRITERIA } from '@/board/ratings/ratings';
import type { Dispatch } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { Votes } from '@/client/records';
import { isRefused, toError } from '@/common/errors';
import { useOneTask } from '@/common/useOneTask';
import { CompanyReviewForm, isReviewComplete, type ReviewTexts } from '@/companies/rating/CompanyReviewForm';
import type { FormerEmployeeAnswers } from '@/companies/rating/former-employee';
import { RatingStepForm } from '@/companies/rating/RatingStepForm';
import { getCurrentUserId } from '@/entities/base';
import { getTheme } from '@/entities/preferences/selectors';
import { getRatedCompanyTeams } from '@/entities/teams/loading';
import { dismiss, KeyboardScrollView } from '@/platform/keyboard';
import { getReviewKey } from '@/shell/chat/drafts';
import { getThreadDraft } from '@/shell/chat/selectors';
import { flashMessage, popTo } from '@/shell/navigation/navigation';
import { notePlace } from '@/shell/navigation/place';
import type { StoreState } from '@/store/state';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { StepProgressBar } from '@/ui/forms/StepProgressBar';
import { useAskBeforeLeaving } from '@/ui/forms/useAskBeforeLeaving';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { useKeepChanges } from '@/ui/screens/useKeepChanges';
import { useQuestionFrame } from '@/ui/touch/useQuestionFrame';

export type RateCompanyProps = {
  componentId: string;
  teamId: string;
  /** The screen to return to. */
  rootComponentId?: string;
  onSubmitRateAndReview?: () => void;
  /** Of somebody who has left the company. */
  formerEmployeeForm?: FormerEmployeeAnswers;
};

const EMPTY: ReviewTexts = { title: '', description: '' };
const REVIEW_STEP = RATING_CRITERIA.length + 1;
const { WARN, SUCCESS } = General.FEEDBACK_TYPES;

/** Asks for five ratings of a company and a written review, and sends them together. */
export function RateCompany(props: RateCompanyProps) {
  const { componentId, teamId, rootComponentId = 'CompanyProfile', onSubmitRateAndReview, formerEmployeeForm } = props;
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const theme = useSelector(getTheme);
  const userId = useSelector(getCurrentUserId);
  const [currentStep, setCurrentStep] = useState(1);
  const [votes, setVotes] = useState<Votes>();
  const store = useStore<StoreState>();
  const rootId = getReviewKey(teamId);
  const [review, setReview] = useState(() => {
    const { draft, bulletin } = getThreadDraft(store.getState(), rootId);
    return { title: bulletin?.title ?? '', description: draft };
  });
  const [isLoading, run] = useOneTask();
  const { frame, focusTop } = useQuestionFrame();
  useAskBeforeLeaving(Boolean(review.title || review.description));
  useKeepChanges(componentId, currentStep > 1);

  const keep = ({ title, description }: ReviewTexts) =>
    dispatch({ type: ViewTypes.COMMENT_DRAFT_CHANGED, rootId, draft: description, bulletin: { title } });
  const edit = (texts: ReviewTexts) => {
    keep(texts);
    setReview(texts);
  };

  const goTo = (step: number) => {
    setCurrentStep(step);
    focusTop();
  };

  const submit = () =>
    run(async () => {
      if (!votes) return;
      dismiss();
      if (!isReviewComplete(review)) {
        flashMessage(WARN, '', '', 'mobile.flash_message.heyy', 'mobile.flash_message.write_review_correctly');
        return;
      }
      const place = notePlace();
      try {
        await Client4.rateCompanyTeam(teamId, { ...votes, ...review, ...formerEmployeeForm });
      } catch (thrown) {
        const error = toError(thrown);
        showError(error);
        // An earlier try may have arrived, and only its answer not. The company's page shows it then.
        if (isRefused(error)) {
          onSubmitRateAndReview?.();
          const { data: rated } = await dispatch(getRatedCompanyTeams(userId));
          if (rated?.includes(teamId)) keep(EMPTY);
        }
        return;
      }
      keep(EMPTY);
      void dispatch(getRatedCompanyTeams(userId));
      flashMessage(SUCCESS, '', '', 'mobile.flash_message.yess');
      if (!place.isLeft()) await popTo(rootComponentId);
      onSubmitRateAndReview?.();
    });

  return (
    <BackgroundContainer>
      <View {...frame} style={styles.page}>
        <StepProgressBar total={REVIEW_STEP} current={currentStep - 1} />
        <KeyboardScrollView contentContainerStyle={[formColumn, { flexGrow: 1 }]} keyboardShouldPersistTaps="handled">
          {votes ? (
            <View style={{ padding: 8, gap: 24 }}>
              <CompanyReviewForm review={review} onEditingInput={edit} onSubmitEdit={submit} />
              {isLoading ? (
                <ActivityIndicator size="small" color={theme.colors.textDisabled} />
              ) : (
                <View style={{ paddingHorizontal: 8 }}>
                  <Button
                    id="mobile.post_textbox.entire_channel.confirm"
                    theme={theme}
                    disabled={!isReviewComplete(review)}
                    onPress={submit}
                    testID="send-rating"
                  />
                </View>
              )}
            </View>
          ) : (
            <RatingStepForm
              onChangeRate={goTo}
              onCompleteRate={(given) => {
                setVotes(given);
                goTo(REVIEW_STEP);
              }}
            />
          )}
        </KeyboardScrollView>
      </View>
    </BackgroundContainer>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, outlineStyle: 'solid', outlineWidth: 0 } });

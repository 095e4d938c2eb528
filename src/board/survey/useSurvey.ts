import { useEffect, useState } from 'react';
import { LayoutAnimation } from 'react-native';
import { useDispatch } from 'react-redux';
import { getOpenSurvey, sendSurveyResult } from '@/board/survey/actions';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { PollResult, Survey, SurveyAnswers, SurveyQuestion } from '@/client/records';
import { flashMessage } from '@/shell/navigation/navigation';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';

const NO_QUESTION: SurveyQuestion = { type: '', name: '', title: '', choices: [] };

export type SurveyForm = ReturnType<typeof useSurvey>;

/** The open survey and how far the user has come with it. Whoever draws it may be drawn anew meanwhile. */
export function useSurvey(isWanted: boolean) {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const [survey, setSurvey] = useState<Survey | null>(null);
  const [activeIndex, setActiveIndex] = useState(1);
  const [answers, setAnswers] = useState<SurveyAnswers>({});
  const [isAnswered, setIsAnswered] = useState(false);
  const [loading, setLoading] = useState(false);
  const [pollResult, setPollResult] = useState<PollResult | null>(null);
  const questions = survey?.data[0]?.elements ?? [];
  const isLast = activeIndex === questions.length;

  useEffect(() => {
    if (!isWanted) return;
    let isMounted = true;
    void dispatch(getOpenSurvey()).then(({ data = null }) => {
      if (isMounted) setSurvey(data);
    });
    return () => {
      isMounted = false;
    };
  }, [dispatch, isWanted]);

  function answer(name: string, value: string | string[]): void {
    setAnswers((given) => ({ ...given, [name]: value }));
    setIsAnswered(value.length > 0);
  }

  async function send(surveyId: string): Promise<void> {
    setLoading(true);
    const result = await dispatch(sendSurveyResult(surveyId, answers));
    setLoading(false);
    setIsAnswered(false);
    if (result.error) {
      showError(result.error);
      return;
    }
    const thanks = ['mobile.flash_message.completed', 'mobile.flash_message.thanks_for_response'] as const;
    flashMessage(General.FEEDBACK_TYPES.SUCCESS, '', '', ...thanks);
    LayoutAnimation.configureNext(LayoutAnimation.Presets.linear);
    setPollResult(result.data);
  }

  function goOn(): void {
    if (survey && isLast) {
      void send(survey.id);
      return;
    }
    LayoutAnimation.configureNext(LayoutAnimation.Presets.linear);
    setActiveIndex(activeIndex + 1);
    setIsAnswered(false);
  }

  function close(): void {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setSurvey(null);
  }

  return {
    isOpen: survey !== null,
    isPoll: survey?.type === 'poll',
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
    close,
  };
}

import { useEffect, useState } from 'react';
import { LayoutAnimation } from 'react-native';
import { useDispatch } from 'react-redux';
import { getOpenSurvey } from '@/board/survey/actions';
import type { Dispatch } from '@/client/actions/types';
import type { Survey } from '@/client/records';
import { lazily } from '@/common/lazily';
import type { Theme } from '@/entities/preferences/theme';

// On most days there is no survey.
const SurveyQuestions = lazily(async () => (await import('@/board/survey/SurveyQuestions')).SurveyQuestions);

/** The open survey, above the feed. Without one it takes no room. */
export function SurveyCard({ theme }: { theme: Theme }) {
  const dispatch = useDispatch<Dispatch>();
  const [survey, setSurvey] = useState<Survey | null>(null);

  useEffect(() => {
    let isWanted = true;
    void dispatch(getOpenSurvey()).then(({ data = null }) => {
      if (isWanted) setSurvey(data);
    });
    return () => {
      isWanted = false;
    };
  }, [dispatch]);

  function close(): void {
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setSurvey(null);
  }
  return survey && <SurveyQuestions survey={survey} theme={theme} onClose={close} />;
}

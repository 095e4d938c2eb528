import type { SurveyForm } from '@/board/survey/useSurvey';
import { lazily } from '@/common/lazily';
import type { Theme } from '@/entities/preferences/theme';

// On most days there is no survey.
const SurveyQuestions = lazily(async () => (await import('@/board/survey/SurveyQuestions')).SurveyQuestions);

/** The open survey, above the feed. Without one it takes no room. */
export const SurveyCard = ({ form, theme }: { form: SurveyForm; theme: Theme }) =>
  form.isOpen && <SurveyQuestions form={form} theme={theme} />;

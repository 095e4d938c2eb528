import type { PollResult, Survey, SurveyAnswers } from '@/client/records';
import { badRequest, notFound } from '../errors';
import type { Routes } from '../http';
import type { StoredSurvey } from '../world';

const strip = ({ id, type, data }: StoredSurvey): Survey => ({ id, type, data });

/** How often each choice has been taken, with the answers from before the start. */
function resultOf({ counts, answers, data }: StoredSurvey): PollResult {
  const choices = data.flatMap(({ elements }) => elements.flatMap((question) => question.choices));
  const result = Object.fromEntries(choices.map((choice) => [choice, counts[choice] ?? 0]));
  const taken = Object.values(answers).flatMap((answer) => Object.values(answer).flat());
  for (const choice of taken) if (Object.hasOwn(result, choice)) result[choice] = (result[choice] ?? 0) + 1;
  return { result };
}

export const surveyRoutes: Routes = {
  'GET /plugins/survey': ({ world, me }) => {
    const answered = new Set(world.surveys.filter(({ answers }) => answers[me.id]).map(({ id }) => id));
    const open = world.surveys.filter(({ id, after, ...survey }) => {
      return survey.open && !answered.has(id) && (after === '' || answered.has(after));
    });
    return open.map(strip);
  },
  'POST /plugins/survey/post': ({ world, me, body }) => {
    const survey = world.surveys.find(({ id }) => id === body.text('surveyId'));
    if (!survey) throw notFound('This survey has ended.');
    const answers: SurveyAnswers = {};
    for (const [name, value] of Object.entries(body.record('result'))) {
      const choices = (Array.isArray(value) ? value : [value]).map(String);
      answers[name] = choices;
    }
    if (Object.keys(answers).length === 0) throw badRequest('Please answer the question.');
    survey.answers[me.id] = answers;
    return resultOf(survey);
  },
};

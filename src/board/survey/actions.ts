import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { PollResult, Survey, SurveyAnswers } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import { request, silently } from '@/entities/request';

/** The survey that is open for the user, or null. Nobody waits for one, so nobody is told of a failure. */
export const getOpenSurvey = (): Thunk<Survey | null> =>
  request({
    call: async () => {
      const [survey] = [await Client4.getSurveys()].flat();
      return survey?.data?.[0] ? survey : null;
    },
    fail: silently,
  });

export const sendSurveyResult =
  (surveyId: string, result: SurveyAnswers): Thunk<PollResult> =>
  (dispatch, getState) =>
    dispatch(request({ call: () => Client4.postSurveyResult(surveyId, getCurrentUserId(getState()), result) }));

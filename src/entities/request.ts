import { batchActions } from '@/client/actions/batch';
import { logError } from '@/client/actions/errors';
import { failRequest, requestData, requestFailure } from '@/client/actions/helpers';
import type { Dispatch, GetState, StageType, StoreAction, Thunk } from '@/client/actions/types';
import { type ActionError, toError } from '@/common/errors';

type Fail = (
  thrown: unknown,
  dispatch: Dispatch,
  getState: GetState,
  onFailure?: StageType,
) => { error: ActionError; data?: undefined };

/** For failures that the caller words itself: the session goes on whatever the server said. */
export const onlyLog: Fail = (thrown, dispatch, _, onFailure) => {
  const error = toError(thrown);
  void dispatch(logError(error));
  if (onFailure) dispatch(requestFailure(onFailure, error));
  return { error };
};

export const silently: Fail = (thrown) => ({ error: toError(thrown) });

type Steps<T> = {
  call: (getState: GetState) => Promise<T>;
  onRequest?: StageType;
  /** What the store takes of the answer, as one update. */
  store?: (answer: T, getState: GetState) => StoreAction | StoreAction[];
  /** Names the update for those who watch the store. */
  batch?: string;
  onFailure?: StageType;
  /** How a failure is told, where it is not in the usual way. */
  fail?: Fail;
  /** What is started once the answer is stored, and not waited for. */
  afterwards?: (answer: T, dispatch: Dispatch, getState: GetState) => unknown;
};

/** An action that asks the server once and stores the answer in its own way. */
export function request<T>(steps: Steps<T>): Thunk<T> {
  const { call, onRequest, store, batch, onFailure, fail = failRequest, afterwards } = steps;

  return async (dispatch, getState) => {
    if (onRequest) dispatch(requestData(onRequest));

    let data: T;
    let stored: StoreAction[];
    try {
      data = await call(getState);
      stored = [store?.(data, getState) ?? []].flat();
    } catch (thrown) {
      return fail(thrown, dispatch, getState, onFailure);
    }

    const [first] = stored;
    if (first) dispatch(stored.length === 1 && !batch ? first : batchActions(stored, batch));
    afterwards?.(data, dispatch, getState);
    return { data };
  };
}

/** The same action for callers that only want to know whether it went well. */
export const done =
  (action: Thunk): Thunk<true> =>
  async (dispatch, getState) => {
    const { error } = await action(dispatch, getState);
    return error ? { error } : { data: true };
  };

/** An action that only changes the store. */
export const storing =
  (...actions: StoreAction[]): Thunk<true> =>
  async (dispatch) => {
    for (const action of actions) dispatch(action);
    return { data: true };
  };

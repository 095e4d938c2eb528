import { UserTypes } from '@/client/action-types/users';
import { batchActions } from '@/client/actions/batch';
import { logError } from '@/client/actions/errors';
import type { Payloads } from '@/client/actions/payloads';
import type { Dispatch, GetState, StageType, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { type ActionError, isSessionLost, toError } from '@/common/errors';

export const requestData = (type: StageType) => ({ type, data: null });

/** The types whose actions carry an answer of this kind. */
export type TypeCarrying<T> = {
  [Type in keyof Payloads]: { data: T } extends Payloads[Type] ? Type : never;
}[keyof Payloads];

export const requestSuccess = <T>(type: TypeCarrying<T>, data: T): StoreAction => ({ type, data }) as StoreAction;
export const requestFailure = (type: StageType, error: ActionError) => ({ type, error });

type EndSession = (error: ActionError, dispatch: Dispatch, getState: GetState) => void;

/** Until the app has its own way out, a lost session only empties the token and the store. */
let endSession: EndSession = (_error, dispatch) => {
  Client4.setToken('');
  dispatch({ type: UserTypes.LOGOUT_SUCCESS, data: {} });
};

/** The app's sign-out, for the answers that say that the session is over. */
export function setEndSession(handler: EndSession): void {
  endSession = handler;
}

/** Only notices the lost session. How it ends is up to the app, in the action of the same name in `shell/session`. */
export function forceLogoutIfNecessary(thrown: unknown, dispatch: Dispatch, getState: GetState): void {
  const error = toError(thrown);
  if (isSessionLost(error) && getState().entities.users.currentUserId) endSession(error, dispatch, getState);
}

/**
 * What an action does with a failed request: the session's end is noticed, the error logged, the failure stored.
 * Answers the action's result.
 */
export function failRequest(
  thrown: unknown,
  dispatch: Dispatch,
  getState: GetState,
  onFailure?: StageType,
): { error: ActionError } {
  const error = toError(thrown);
  forceLogoutIfNecessary(error, dispatch, getState);
  void dispatch(logError(error));
  if (onFailure) dispatch(batchActions([requestFailure(onFailure, error)]));
  return { error };
}

type SuccessType<T> = StageType | TypeCarrying<NoInfer<T>>;

const isStage = (type: string): type is StageType => type.includes('SUCCESS');

type Bound<A extends unknown[], T> = {
  clientFunc: (...args: A) => Promise<T>;
  onRequest?: StageType;
  onSuccess?: SuccessType<T> | readonly SuccessType<T>[];
  onFailure?: StageType;
} & ([] extends A ? { params?: A } : { params: A });

/**
 * An action that makes one request. Of the success types, those that say "SUCCESS" end the request and carry nothing;
 * the others carry the answer. New actions are made with `request` of `entities/request.ts`, which says what it stores.
 */
export function bindClientFunc<A extends unknown[], T>(bound: Bound<A, T>): Thunk<T> {
  const { clientFunc, onRequest, onSuccess = [], onFailure, params = [] } = bound;

  return async (dispatch, getState) => {
    if (onRequest) dispatch(requestData(onRequest));

    let data: T;
    try {
      data = await Reflect.apply(clientFunc, undefined, params);
    } catch (thrown) {
      return failRequest(thrown, dispatch, getState, onFailure);
    }

    for (const type of typeof onSuccess === 'string' ? [onSuccess] : onSuccess) {
      dispatch(isStage(type) ? requestData(type) : requestSuccess(type, data));
    }
    return { data };
  };
}

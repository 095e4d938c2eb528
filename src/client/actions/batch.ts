import type { BatchAction, StoreAction } from '@/client/actions/types';

export const BATCH = 'BATCHING_REDUCER.BATCH';

export function batchActions(payload: (StoreAction | BatchAction)[], type: string = BATCH): BatchAction {
  return { type, meta: { batch: true }, payload };
}

export function isBatch(action: object): action is BatchAction {
  return 'meta' in action && typeof action.meta === 'object' && action.meta !== null && 'batch' in action.meta
    ? action.meta.batch === true
    : false;
}

/** Lets a reducer take batches. They are taken apart here, so it sees single actions only. */
export function enableBatching<S, A extends object>(
  reducer: (state: S | undefined, action: A) => S,
): (state: S | undefined, action: A | BatchAction) => S;
export function enableBatching(reducer: (state: unknown, action: object) => unknown) {
  const batching = (state: unknown, action: object): unknown =>
    isBatch(action) ? action.payload.reduce(batching, state) : reducer(state, action);
  return batching;
}

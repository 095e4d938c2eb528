import type { AnyAction } from '@/client/actions/types';

function freeze<T>(value: T): T {
  if (typeof value === 'object' && value !== null && !Object.isFrozen(value)) {
    Object.freeze(value);
    Object.values(value).forEach(freeze);
  }
  return value;
}

/** For tests: the state after some actions. A reducer that changes what it was given fails on the frozen values. */
export function replay<S>(reducer: (state: S | undefined, action: AnyAction) => S, actions: AnyAction[], from?: S): S {
  return actions.reduce<S>(
    (state, action) => freeze(reducer(state, freeze(action))),
    freeze(from ?? reducer(undefined, { type: 'start' })),
  );
}

import type { Payloads } from '@/client/actions/payloads';
import type { ActionOf, AnyAction } from '@/client/actions/types';

/** Gives the next value of one part of the state. P is a form with members missing, which it fills in. */
export type Reducer<S, P = S> = (state: S | P | undefined, action: AnyAction) => S;

/** An action with the members that a case reads, such as `With<{ data: PostRecord }>`. */
export type With<Members> = AnyAction & Members;

// Written as a method, so that a case shared by several types may name what they have in common.
type Case<S, Context extends unknown[], Action = AnyAction> = {
  next(state: S, action: Action, ...context: Context): S;
}['next'];
/** A case knows what its type carries. */
type Cases<S, Context extends unknown[]> = {
  [Type in keyof Payloads]?: Case<S, Context, ActionOf<Type>> | 'initial';
};

/**
 * The reducer of one key, as a table from action type to case. A case answers the value it was given
 * when nothing changed, and a new one otherwise: whoever reads the state compares by identity.
 * The case 'initial' puts the initial value back. Context is what a case has to know of its neighbours.
 */
export function keyReducer<S, Context extends unknown[] = []>(initial: S, cases: Cases<S, Context>) {
  const table = new Map<string, Case<S, Context> | 'initial' | undefined>(Object.entries(cases));
  return (state: S | undefined, action: AnyAction, ...context: Context): S => {
    const current = state === undefined ? initial : state;
    const next = table.get(action.type);
    if (!next) return current;
    return next === 'initial' ? initial : next(current, action, ...context);
  };
}

/** The same case for several action types. */
export function each<S, Context extends unknown[] = []>(
  types: readonly (keyof Payloads)[],
  next: Case<S, Context> | 'initial',
): Cases<S, Context> {
  return Object.fromEntries(types.map((type) => [type, next]));
}

/** The earlier record when all its members are still the same, otherwise the new one. */
export function keepSame<S extends object>(before: Partial<S> | undefined, next: S): S {
  for (const key in next) {
    if (!before || next[key] !== before[key]) return next;
  }
  return before as S;
}

/** One reducer a member. The record stays the same object until one of its members changes. */
export function combine<S extends object, P extends { [K in keyof S]?: unknown } = Partial<S>>(
  reducers: {
    [K in keyof S]-?: Reducer<S[K], Exclude<P[K], undefined>>;
  },
): Reducer<S, P> {
  const keys = Object.keys(reducers) as (keyof S)[];
  return (state, action) => {
    // A missing member is handed on as undefined, and its reducer answers with the initial value.
    const given = state as Partial<S> | undefined;
    const next = {} as S;
    for (const key of keys) {
      next[key] = reducers[key](given?.[key], action);
    }
    return keepSame(given, next);
  };
}

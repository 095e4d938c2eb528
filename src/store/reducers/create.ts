import type { StoreAction } from '@/client/actions/types';

/** Gives the next value of one part of the state. P is a form with members missing, which it fills in. */
export type Reducer<S, P = S> = (state: S | P | undefined, action: StoreAction) => S;

/** An action with the members that a case reads, such as `With<{ data: PostRecord }>`. */
export type With<Members> = StoreAction & Members;

// Written as a method, so that a case may name the members that its own action type carries.
type Case<S> = { next(state: S, action: StoreAction): S }['next'];
type Cases<S> = Record<string, Case<S> | 'initial'>;

/**
 * The reducer of one key, as a table from action type to case. A case answers the value it was given
 * when nothing changed, and a new one otherwise: whoever reads the state compares by identity.
 * The case 'initial' puts the initial value back.
 */
export function keyReducer<S>(initial: S, cases: Cases<S>): Reducer<S> {
  const table = new Map(Object.entries(cases));
  return (state = initial, action) => {
    const next = table.get(action.type);
    if (!next) {
      return state;
    }
    return next === 'initial' ? initial : next(state, action);
  };
}

/** The same case for several action types. */
export function each<S>(types: string[], next: Case<S> | 'initial'): Cases<S> {
  return Object.fromEntries(types.map((type) => [type, next]));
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
    const given = state as S | undefined;
    const next = {} as S;
    let changed = false;
    for (const key of keys) {
      const before = given?.[key];
      next[key] = reducers[key](before, action);
      changed ||= next[key] !== before;
    }
    return changed || !given ? next : given;
  };
}

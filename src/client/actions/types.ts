import type { Payloads } from '@/client/actions/payloads';
import type { ActionError } from '@/common/errors';
import type { StoreState } from '@/store/state';

/** An action that a reducer reads, with what it has to carry. */
export type ActionOf<Type extends keyof Payloads> = { [T in Type]: { type: T } & Payloads[T] }[Type];

/** Any action, as reducers and middlewares meet it. */
export type AnyAction = { type: string; data?: unknown; error?: unknown; [member: string]: unknown };

/** The types that only tell how far a request has come. */
export type StageType = `${string}_${'REQUEST' | 'SUCCESS' | 'FAILURE'}`;

/** What changes the store. Failures carry `error` in place of `data`; some types have members of their own. */
export type StoreAction = ActionOf<keyof Payloads> | { type: StageType; data?: unknown; error?: unknown };

/** Actions that are reduced in list order as one update. The type only labels the batch. */
export type BatchAction = { type: string; meta: { batch: true }; payload: (StoreAction | BatchAction)[] };

/** What an asynchronous action answers; it never rejects. */
export type ThunkResult<T = unknown> = { data: T; error?: undefined } | { error: ActionError; data?: undefined };

export type GetState = () => StoreState;

/** Some requests also carry something to a reducer, and then they have to. */
type Carrying<A> = A extends { type: infer Type extends keyof Payloads } ? ActionOf<Type> : unknown;

export interface Dispatch {
  <R>(thunk: (dispatch: Dispatch, getState: GetState) => R): R;
  <A extends StoreAction | BatchAction>(action: A & Carrying<A>): A;
}

/** An asynchronous action: dispatching it runs it at once and gives its promise. */
export type Thunk<T = unknown> = (dispatch: Dispatch, getState: GetState) => Promise<ThunkResult<T>>;

/** A function of the store that answers something else, or at once. */
export type PlainThunk<R = void> = (dispatch: Dispatch, getState: GetState) => R;

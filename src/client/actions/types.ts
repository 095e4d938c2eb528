import type { ActionError } from '@/common/errors';
import type { StoreState } from '@/store/state';

/** What changes the store. Failures carry `error` in place of `data`; some types have members of their own. */
export type StoreAction = { type: string; data?: unknown; error?: unknown; [member: string]: unknown };

/** Actions that are reduced in list order as one update. The type only labels the batch. */
export type BatchAction = { type: string; meta: { batch: true }; payload: StoreAction[] };

/** What an asynchronous action answers; it never rejects. */
export type ThunkResult<T = unknown> = { data: T; error?: undefined } | { error: ActionError; data?: undefined };

export type GetState = () => StoreState;

export interface Dispatch {
  <R>(thunk: (dispatch: Dispatch, getState: GetState) => R): R;
  <A extends StoreAction>(action: A): A;
}

/** An asynchronous action: dispatching it runs it at once and gives its promise. */
export type Thunk<T = unknown> = (dispatch: Dispatch, getState: GetState) => Promise<ThunkResult<T>>;

/** A function of the store that answers something else, or at once. */
export type PlainThunk<R = void> = (dispatch: Dispatch, getState: GetState) => R;

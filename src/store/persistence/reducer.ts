import type { AnyAction } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { DRAFTS_TAKEN_OVER, type DraftsAction } from '@/store/persistence/written';
import type { With } from '@/store/reducers/create';
import { completeState } from '@/store/root-reducer';
import type { PartialState, StoreState } from '@/store/state';

/** Carries the stored state; everything dispatched before it waits for it. */
export const REHYDRATE = 'persist/REHYDRATE';

export type RehydrateAction = With<{ payload?: PartialState }>;
export type PurgeAction = With<{ state: PartialState }>;

export function isRehydrate(action: AnyAction): action is RehydrateAction {
  return action.type === REHYDRATE;
}

function isPurge(action: AnyAction): action is PurgeAction {
  return action.type === General.OFFLINE_STORE_PURGE;
}

function isTakeOver(action: AnyAction): action is DraftsAction {
  return action.type === DRAFTS_TAKEN_OVER;
}

function replaceDrafts(state: StoreState, { drafts, replies }: DraftsAction): StoreState {
  const { channel, thread, post } = state.views;
  const views = { ...state.views, channel: { ...channel, drafts }, thread: { ...thread, drafts: replies } };
  // The other page has opened the channel, where the words of an answer are a message by now.
  const answered = post.replyPostAction ?? '';
  if (thread.drafts[answered]?.draft && !replies[answered]?.draft) views.post = { ...post, replyPostAction: null };
  return { ...state, views };
}

type RootReducer = (state: StoreState | undefined, action: AnyAction) => StoreState;

/** Lets a whole state be put in: the stored one at the start, another one at a reset. */
export function persistReducer(reduce: RootReducer): RootReducer {
  return (state, action) => {
    if (isRehydrate(action)) {
      const restored = completeState({ ...state, ...action.payload });
      return { ...reduce(restored, action), _persist: { rehydrated: true } };
    }
    if (isPurge(action)) return { ...completeState(action.state), _persist: action.state._persist ?? state?._persist };
    if (state && isTakeOver(action)) return replaceDrafts(state, action);
    const next = reduce(state, action);
    return next === state || !state?._persist ? next : { ...next, _persist: state._persist };
  };
}

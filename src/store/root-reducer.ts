import { enableBatching } from '@/client/actions/batch';
import type { AnyAction } from '@/client/actions/types';
import { app } from '@/store/reducers/app';
import { combine, type Reducer } from '@/store/reducers/create';
import { device } from '@/store/reducers/device';
import { entities } from '@/store/reducers/entities/entities';
import { errors } from '@/store/reducers/errors';
import { inOneUpdate } from '@/store/reducers/maps';
import { requests } from '@/store/reducers/requests/requests';
import { views } from '@/store/reducers/views/views';
import { websocket } from '@/store/reducers/websocket';
import type { PartialState, StoreState } from '@/store/state';

type Slices = Omit<StoreState, '_persist'>;
type PartialSlices = Omit<PartialState, '_persist'>;
type SliceReducers = { [K in keyof Slices]: Reducer<Slices[K], Exclude<PartialSlices[K], undefined>> };

/** What the server tells and what is known of the talk with it. */
export const serviceReducers = { entities, errors, requests, websocket };

/** The app's own state. */
export const appReducers = { app, device, views };

/** The root reducer of these maps; of two reducers for one member the later one counts. A batch is one update. */
export function createReducer(...maps: Partial<SliceReducers>[]) {
  const reducers: SliceReducers = Object.assign({}, ...maps);
  const reduce = enableBatching<StoreState, AnyAction>(combine<Slices, PartialSlices>(reducers));
  return (...update: Parameters<typeof reduce>) => inOneUpdate(() => reduce(...update));
}

const fill = combine<Slices, PartialSlices>({ ...serviceReducers, ...appReducers });

/** The state with every missing slice and member at its initial value. */
export function completeState(state: PartialState): StoreState {
  return fill(state, { type: 'store/COMPLETE' });
}

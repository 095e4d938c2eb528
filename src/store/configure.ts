import { applyMiddleware, legacy_createStore } from 'redux';
import { type AppStore, type Persistor, StoreHolder } from '@/common/store-holder';
import { initialState } from '@/store/initial-state';
import { createMiddlewares, type StoreOptions } from '@/store/middlewares/middlewares';
import { type PersistConfig, startPersistor } from '@/store/persistence/persistor';
import { persistReducer } from '@/store/persistence/reducer';
import type { StorageAdapter } from '@/store/persistence/storage';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import type { PartialState } from '@/store/state';

/** Builds the one store of this process. The stored state comes back later: `waitForHydration` tells when. */
export function configureStore(
  storage: StorageAdapter,
  preloadedState: PartialState = {},
  persistConfigOverride: Partial<PersistConfig> = {},
  clientOptions: Partial<StoreOptions> = {},
): { store: AppStore; persistor: Persistor } {
  const persistConfig = { key: 'root', storage, throttle: 100, writes: true, ...persistConfigOverride };
  const options = { enableBuffer: true, enableThunk: true, ...clientOptions };

  const store: AppStore = legacy_createStore(
    persistReducer(createReducer(serviceReducers, appReducers)),
    { ...completeState({ ...initialState, ...preloadedState }), _persist: { rehydrated: false } },
    applyMiddleware(...createMiddlewares(options)),
  );
  StoreHolder.store = store;
  const persistor = startPersistor(store, persistConfig);
  StoreHolder.persistor = persistor;
  return { store, persistor };
}

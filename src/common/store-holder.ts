import type { Store } from 'redux';
import type { Dispatch, GetState } from '@/client/actions/types';

export type AppStore = { dispatch: Dispatch; getState: GetState; subscribe(listener: () => void): () => void };

export type Persistor = {
  /** Writes at once what is not on disk yet. */
  flush(): Promise<void>;
  /** Takes in what the person has written in other pages. */
  gather(): Promise<void>;
};

/** Gives code outside the screens the one store; both members are filled when the store is configured. */
export const StoreHolder: { store: AppStore | null; persistor: Persistor | null } = { store: null, persistor: null };

/** The store, for code that runs only after the start. */
export function getStore(): AppStore {
  if (!StoreHolder.store) throw new Error('The store was used before it was configured');
  return StoreHolder.store;
}

const isReduxStore = (store: AppStore): store is AppStore & Store => 'replaceReducer' in store;

/** The same store for the provider around the screens. */
export function getReduxStore(): AppStore & Store {
  const store = getStore();
  if (!isReduxStore(store)) throw new Error('The screens need the store that the launch has built');
  return store;
}

import type { AppStore } from '@/common/store-holder';

/** Runs the callback once, when the stored state is back. */
export function waitForHydration(store: Pick<AppStore, 'getState' | 'subscribe'>, callback?: () => void): void {
  if (store.getState().views.root.hydrationComplete) {
    callback?.();
    return;
  }
  const unsubscribe = store.subscribe(() => {
    if (store.getState().views.root.hydrationComplete) {
      unsubscribe();
      callback?.();
    }
  });
}

import { openSecureStore } from '@/platform/storage';
import type { Turns } from '@/platform/storage/types';

/** For callers that do not wait for promises. The app itself does. */
type Callback<T = void> = (error: unknown, value?: T) => void;

export type StorageAdapter = {
  getItem(key: string, callback?: Callback<object | null>): Promise<object | null>;
  /** Rejects with an error that is `cancelled` when it is no longer wanted before it is done. */
  setItem(key: string, value: object | null | undefined, callback?: Callback, isWanted?: () => boolean): Promise<void>;
  removeItem(key: string, callback?: Callback): Promise<void>;
  /** Where several pages share the storage: which of them writes. */
  turns?: Turns;
};

/** The encrypted store of this device. Everything that opens the same instance shares its values. */
export async function getStorage(instanceId = 'default'): Promise<StorageAdapter> {
  const store = await openSecureStore(instanceId);
  return {
    getItem: (key, callback) => report(store.getMap(key), callback),
    setItem: async (key, value, callback, isWanted) => {
      if (!value) {
        throw new Error(`An empty value cannot be stored; remove the key instead. Value: ${value}, key: ${key}`);
      }
      return report(store.setMap(key, value, isWanted), callback);
    },
    removeItem: (key, callback) => report(store.removeItem(key), callback),
    turns: store.turns,
  };
}

/** Tells the callback how it ended, too. */
async function report<T>(result: Promise<T>, callback?: Callback<T>): Promise<T> {
  try {
    const value = await result;
    callback?.(null, value);
    return value;
  } catch (error) {
    callback?.(error);
    throw error;
  }
}

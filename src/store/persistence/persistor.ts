import { General } from '@/client/constants/general';
import type { AppStore } from '@/common/store-holder';
import { plainStore } from '@/platform/storage';
import { getCrashReports, LOGGER_JAVASCRIPT_WARNING } from '@/store/middlewares/crash-reports';
import { getStoredState } from '@/store/persistence/legacy';
import { REHYDRATE } from '@/store/persistence/reducer';
import type { StorageAdapter } from '@/store/persistence/storage';
import { createSaver, load } from '@/store/persistence/transforms';
import type { PartialState } from '@/store/state';

export type PersistConfig = {
  key: string;
  storage: StorageAdapter;
  /** At most one write in this time, in milliseconds. */
  throttle: number;
  /** False for a part of the app that only reads, so that it never puts an older state over a newer one. */
  writes: boolean;
};

export type Persistor = {
  /** Writes what is not on disk yet. */
  flush(): Promise<void>;
};

/** Brings the stored state back, then keeps what is stored up to date. */
export function startPersistor(store: AppStore, config: PersistConfig): Persistor {
  const writer = createWriter(store, config);
  restore(store, config, writer).catch((error) => report(error, store));
  return { flush: () => writer.flush() };
}

async function restore(store: AppStore, { key, storage }: PersistConfig, writer: Writer): Promise<void> {
  const stored = await storage.getItem(key).then(load, (error) => report(error, store));
  const earlier = await getStoredState();
  // The earlier version's state is taken over once. Beside a stored state it is only what a kill left behind.
  const payload: PartialState | null = stored ?? load(earlier.storeKeys.length ? earlier.restoredState : null);
  store.dispatch({ type: REHYDRATE, ...(payload && { payload }) });
  store.dispatch({ type: General.REHYDRATED });
  writer.start();
  if (earlier.storeKeys.length && writer.isActive) {
    await writer.flush();
    await plainStore.multiRemove(earlier.storeKeys);
  }
}

function report(error: unknown, store: AppStore): null {
  console.warn('The state could not be stored or restored', error);
  getCrashReports()?.captureException(error, LOGGER_JAVASCRIPT_WARNING, store);
  return null;
}

type Writer = { isActive: boolean; start(): void; flush(): Promise<void> };

function createWriter(store: AppStore, { key, storage, throttle, writes }: PersistConfig): Writer {
  const save = createSaver();
  let written: object | null = null;
  let running: Promise<void> = Promise.resolve();
  let isScheduled = false;
  let hasChanged = false;
  let hasFailed = false;

  async function write(): Promise<void> {
    const value = save(store.getState());
    if (value !== written) {
      await storage.setItem(key, value);
      written = value;
    }
  }

  async function writeInTurn(): Promise<void> {
    hasChanged = false;
    try {
      running = write();
      await running;
      hasFailed = false;
    } catch (error) {
      // The next change tries again. One report is enough for a disk that stays full.
      if (!hasFailed) {
        report(error, store);
      }
      hasFailed = true;
    }
    isScheduled = false;
    if (hasChanged) {
      schedule();
    }
  }

  /** What changes during a write waits for the next one. */
  function schedule(): void {
    hasChanged = true;
    if (!isScheduled) {
      isScheduled = true;
      setTimeout(writeInTurn, throttle);
    }
  }

  return {
    isActive: writes,
    start() {
      if (writes) {
        store.subscribe(schedule);
        schedule();
      }
    },
    async flush() {
      await running.catch(() => undefined);
      if (writes) {
        await write();
      }
    },
  };
}

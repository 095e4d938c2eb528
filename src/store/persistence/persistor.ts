import { General } from '@/client/constants/general';
import { deepEqual } from '@/common/objects';
import type { AppStore, Persistor } from '@/common/store-holder';
import { PlatformError } from '@/platform/common';
import { appVersion, buildNumber } from '@/platform/device';
import { whenIdle } from '@/platform/painting';
import { plainStore } from '@/platform/storage';
import { getCrashReports, LOGGER_JAVASCRIPT_WARNING } from '@/store/middlewares/crash-reports';
import { getStoredState } from '@/store/persistence/legacy';
import { REHYDRATE } from '@/store/persistence/reducer';
import type { StorageAdapter } from '@/store/persistence/storage';
import { createSaver, load, unload } from '@/store/persistence/transforms';
import { addUnsent, getWritten, isOfSameUser, takeOver, withoutSent } from '@/store/persistence/written';
import type { PartialState } from '@/store/state';

export type PersistConfig = {
  key: string;
  storage: StorageAdapter;
  /** At most one write in this time, in milliseconds. */
  throttle: number;
  /** False for a part of the app that only reads, so that it never puts an older state over a newer one. */
  writes: boolean;
  /** Asks what to do when the stored state cannot be read. Where nobody can be asked, what is stored stays untouched. */
  onUnreadable?: () => Promise<'retry' | 'start empty'>;
};

/** Brings the stored state back, then keeps what is stored up to date. */
export function startPersistor(store: AppStore, config: PersistConfig): Persistor {
  const writer = createWriter(store, config);
  restore(store, config, writer).catch((error) => report(error, store));
  return { flush: () => writer.flush(), gather: () => writer.gather() };
}

async function restore(store: AppStore, config: PersistConfig, writer: Writer): Promise<void> {
  const { state, isLost } = await read(store, config);
  const earlier = await getStoredState();
  // The earlier version's state is taken over once. Beside a stored state it is only what a kill left behind.
  const payload = state ?? load(earlier.storeKeys.length ? earlier.restoredState : null);
  if (!isLost) writer.start(state);
  store.dispatch({ type: REHYDRATE, ...(payload && { payload }) });
  store.dispatch({ type: General.REHYDRATED });
  if (earlier.storeKeys.length && writer.isActive()) {
    await writer.flush();
    await plainStore.multiRemove(earlier.storeKeys);
  }
}

const PAUSES_BETWEEN_READS = [100, 400, 1500];

type Read = { state: PartialState | null; isLost?: boolean };

/** A fault that passes must not cost what is stored: only the person can give it up. */
async function read(store: AppStore, { key, storage, onUnreadable }: PersistConfig): Promise<Read> {
  for (let attempt = 0; ; attempt++) {
    try {
      return { state: load(await storage.getItem(key)) };
    } catch (error) {
      const pause = PAUSES_BETWEEN_READS[attempt];
      if (pause !== undefined) {
        await new Promise((resolve) => setTimeout(resolve, pause));
        continue;
      }
      report(error, store);
    }
    if (!onUnreadable) return { state: null, isLost: true };
    // The session is stored elsewhere and goes on, as after any other start of this version.
    if ((await onUnreadable()) === 'start empty')
      return { state: { app: { version: appVersion, build: buildNumber } } };
  }
}

function report(error: unknown, store: AppStore): void {
  console.warn('The state could not be stored or restored', error);
  getCrashReports()?.captureException(error, LOGGER_JAVASCRIPT_WARNING, store);
}

type Writer = Persistor & { isActive(): boolean; start(restored: PartialState | null): void };

function createWriter(store: AppStore, { key, storage, throttle, writes }: PersistConfig): Writer {
  const { turns } = storage;
  const save = createSaver();
  let written: object | null = null;
  /** What was stored when this page last read or wrote it. */
  let common: PartialState | null = null;
  let running: Promise<void> = Promise.resolve();
  let isStarted = false;
  let isRunning = false;
  let waiting: ReturnType<typeof setTimeout> | undefined;
  let hasChanged = false;
  let hasFailed = false;
  /** A message that is being sent need not wait for a long write. */
  let isInTheWay = false;
  let pendingPostIds: readonly string[] = [];

  async function write(isWanted?: () => boolean): Promise<void> {
    let value = save(store.getState());
    if (value === written) return;
    if (turns && !turns.isMine()) {
      // The page that writes has all the rest as well.
      if (deepEqual(getWritten(common), getWritten(value))) return;
      await turns.take();
      value = save(store.getState());
    }
    const own = isOfSameUser(common, value) ? common : null;
    const first = own && addUnsent(own, value);
    if (first) {
      await storage.setItem(key, first);
      common = first;
    }
    // Without that step, a write that gives way would only begin again, with each message once more.
    await storage.setItem(key, value, undefined, own ? isWanted : undefined);
    written = value;
    common = value;
  }

  async function writeInTurn(): Promise<void> {
    if (isRunning) return;
    isRunning = true;
    isInTheWay = false;
    hasChanged = false;
    clearTimeout(waiting);
    waiting = undefined;
    try {
      running = write(() => !isInTheWay);
      await running;
      hasFailed = false;
    } catch (error) {
      // The next change tries again. One report is enough for a disk that stays full.
      const isCancelled = error instanceof PlatformError && error.cancelled;
      if (!hasFailed && !isCancelled) report(error, store);
      hasFailed = !isCancelled;
      // Another page may have taken the turn away, and closes before anything changes here.
      hasChanged ||= isCancelled;
    }
    isRunning = false;
    if (isInTheWay) void writeInTurn();
    else if (hasChanged) schedule();
  }

  /** Whether a post is being sent that was not before. It is nowhere else yet. */
  function isSending(): boolean {
    const known = pendingPostIds;
    pendingPostIds = store.getState().entities.posts.pendingPostIds;
    return pendingPostIds !== known && pendingPostIds.some((id) => !known.includes(id));
  }

  /** What changes during a write waits for the next one. */
  function schedule(): void {
    hasChanged = true;
    const isUrgent = isSending();
    if (isRunning) isInTheWay ||= isUrgent;
    else if (isUrgent) void writeInTurn();
    else waiting ??= setTimeout(() => whenIdle(() => void writeInTurn()), throttle);
  }

  async function flush(): Promise<void> {
    await running.catch(() => undefined);
    // Before the stored state is back, there is nothing here that could take its place.
    if (isStarted) await write();
  }

  /** Takes in what another page has written since. */
  async function begin(): Promise<void> {
    const stored = await storage.getItem(key);
    const [before, mine] = [getWritten(common), getWritten(save(store.getState()))];
    const theirs = withoutSent(getWritten(stored), store.getState().entities.posts.posts);
    if (stored && before.userId === mine.userId && theirs.userId !== mine.userId) {
      throw new Error('Somebody has signed in or out in another page. This one is about to start anew.');
    }
    // Of somebody else nothing is taken over.
    if (stored && theirs.userId === mine.userId) {
      for (const action of takeOver(before, mine, theirs)) store.dispatch(action);
    }
    common = stored;
    written = null;
  }

  return {
    isActive: () => isStarted,
    start(restored) {
      if (!writes) return;
      isStarted = true;
      common = restored && unload(restored);
      store.subscribe(schedule);
      schedule();
      turns?.follow({ begin, end: flush });
    },
    flush,
    async gather() {
      if (isStarted) await turns?.take();
    },
  };
}

import type { Middleware } from 'redux';
import { BATCH, isBatch } from '@/client/actions/batch';
import type { AnyAction } from '@/client/actions/types';
import { StoreHolder } from '@/common/store-holder';
import * as device from '@/platform/device';
import { crash } from '@/platform/reports';
import { getCrashReports, LOGGER_JAVASCRIPT_WARNING } from '@/store/middlewares/crash-reports';
import { cleanUpState } from '@/store/persistence/clean-up';
import { isRehydrate, type RehydrateAction } from '@/store/persistence/reducer';
import type { PartialState, StoreState } from '@/store/state';

export type StoreOptions = { enableThunk: boolean; enableBuffer: boolean };

/** In the order in which an action passes them. */
export function createMiddlewares({ enableThunk, enableBuffer }: StoreOptions): Middleware[] {
  return [...(enableThunk ? [runThunk] : []), leaveBreadcrumb, cleanUpRestored, ...(enableBuffer ? [holdBack()] : [])];
}

function isAction(action: unknown): action is AnyAction {
  return typeof action === 'object' && action !== null && 'type' in action;
}

function hasUrl(error: unknown): error is { url: string; message?: string } {
  return typeof error === 'object' && error !== null && 'url' in error && typeof error.url === 'string';
}

/** Runs asynchronous actions. A refused request becomes a result, so that callers need no catch. */
const runThunk: Middleware =
  ({ dispatch, getState }) =>
  (next) =>
  (action) => {
    if (typeof action !== 'function') return next(action);
    const result: unknown = action(dispatch, getState);
    if (!(result instanceof Promise)) return result;
    return result.catch((error: unknown) => {
      if (!hasUrl(error)) throw error;
      const reports = getCrashReports();
      if (reports && StoreHolder.store) {
        const url = reports.cleanUrlForLogging(error.url);
        const text = `Caught Client4 error "${error.message}" from "${url}"`;
        reports.captureMessage(text, LOGGER_JAVASCRIPT_WARNING, StoreHolder.store);
      }
      return { error };
    });
  };

const typeOf = (action: unknown) => (isAction(action) && action.type ? action.type : 'undefined action');

const leaveBreadcrumb: Middleware = () => (next) => (action) => {
  const isList = isAction(action) && isBatch(action) && action.type === BATCH;
  crash.addBreadcrumb({
    category: 'store.action',
    message: typeOf(action),
    ...(isList && { data: Object.fromEntries(action.payload.map((member, index) => [index, typeOf(member)])) }),
  });
  return next(action);
};

/** Sets the running version and trims the stored posts before the stored state goes in. */
const cleanUpRestored: Middleware = () => (next) => (action) =>
  next(isAction(action) && isRehydrate(action) ? { ...action, payload: prepare(action) } : action);

function prepare({ payload = { _persist: { rehydrated: true } } }: RehydrateAction): PartialState {
  const { version: previousVersion } = payload.app ?? {};
  const restored = {
    ...payload,
    app: { build: device.buildNumber, version: device.appVersion, ...(previousVersion && { previousVersion }) },
  };
  try {
    return cleanUpState(restored);
  } catch (error) {
    if (StoreHolder.store) getCrashReports()?.captureException(error, LOGGER_JAVASCRIPT_WARNING, StoreHolder.store);
    return restored;
  }
}

/** Holds actions back until the stored state is in, and then lets them go in their order. */
function holdBack(): Middleware<object, StoreState> {
  return () => (next) => {
    let held: unknown[] | null = [];
    return (action) => {
      if (!held) return next(action);
      if (!(isAction(action) && isRehydrate(action))) {
        held.push(action);
        return action;
      }
      const waiting = held;
      held = null;
      const result = next(action);
      for (const early of waiting) {
        next(early);
      }
      return result;
    };
  };
}

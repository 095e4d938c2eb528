import { callSafely, isRecord, Listeners } from '../common';
import { watchNativeErrors, watchScriptErrors } from './errors';
import { post } from './send';
import type { Breadcrumb, Crash } from './types';

const KEPT_BREADCRUMBS = 100;

const scriptErrors = new Listeners<[error: unknown, isFatal: boolean]>();
const nativeErrors = new Listeners<[text: string]>();
let watchesScript = false;
let watchesNative = false;

let address: string | null = null;
let breadcrumbs: (Breadcrumb & { time: number })[] = [];
const context: { user: object; extra: object; tags: object } = { user: {}, extra: {}, tags: {} };

function send(logger: string, level: 'error' | 'info', record: object): void {
  if (!address) return;
  post('crash', address, { time: Date.now(), logger, level, ...record, ...context, breadcrumbs });
}

function describe(error: unknown): object {
  if (error instanceof Error) return { name: error.name, message: error.message, stack: error.stack ?? '' };
  return { name: 'Error', message: isRecord(error) ? String(error.message ?? '') : String(error), stack: '' };
}

export const crash: Crash = {
  start(dsn, _options) {
    address = dsn || null;
  },
  captureException(error, { logger }) {
    callSafely(() => send(logger, 'error', describe(error)));
  },
  captureMessage(text, { logger }) {
    send(logger, 'info', { message: text });
  },
  setUser(user) {
    context.user = user;
  },
  setExtra(extra) {
    context.extra = { ...context.extra, ...extra };
  },
  setTags(tags) {
    context.tags = { ...context.tags, ...tags };
  },
  addBreadcrumb(breadcrumb) {
    if (address) breadcrumbs = [...breadcrumbs, { ...breadcrumb, time: Date.now() }].slice(-KEPT_BREADCRUMBS);
  },
  onScriptError(listener) {
    if (!watchesScript) {
      watchesScript = true;
      watchScriptErrors((error, isFatal) => scriptErrors.emit(error, isFatal));
    }
    return scriptErrors.add(listener);
  },
  onNativeError(listener) {
    if (!watchesNative) {
      watchesNative = true;
      watchNativeErrors((text) => nativeErrors.emit(text));
    }
    return nativeErrors.add(listener);
  },
  testCrash(side) {
    if (side === 'native') {
      nativeErrors.emit('Test crash');
      return;
    }
    setTimeout(() => {
      throw new Error('Test crash');
    }, 0);
  },
};

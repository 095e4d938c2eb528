import { exposeTesting, type Off } from '../common';
import { startMetrics } from './errors';
import { isAddress, post, sent } from './send';
import type { Analytics, NativeMetrics, ReportsTesting } from './types';

export { crash } from './crash';
export type * from './types';

/** The write key is the collecting service's address with its key in front: "https://key@host/path". */
export function createAnalytics(options: { writeKey: string; flushAt: number; flushInterval: number }): Analytics {
  let queue: object[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;

  function flush(): void {
    clearTimeout(timer);
    timer = undefined;
    if (queue.length) post('analytics', options.writeKey, { sentAt: Date.now(), batch: queue });
    queue = [];
  }

  function add(type: string, record: object): void {
    if (!isAddress(options.writeKey)) return;
    queue.push({ type, timestamp: Date.now(), ...record });
    if (queue.length >= options.flushAt) flush();
    else timer ??= setTimeout(flush, options.flushInterval);
  }

  return {
    identify: (record) => add('identify', record),
    track: (record) => add('track', record),
    screen: (record) => add('screen', record),
  };
}

/** Told once to each listener, as soon as it listens. */
export function onNativeMetrics(listener: (metrics: NativeMetrics) => void): Off {
  let removed = false;
  Promise.resolve().then(() => {
    if (!removed) listener(startMetrics());
  });
  return {
    remove() {
      removed = true;
    },
  };
}

export const testing: ReportsTesting = exposeTesting('reports', { sent });

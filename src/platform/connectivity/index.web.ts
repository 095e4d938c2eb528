import { exposeTesting, Listeners, type Off } from '../common';
import type { ConnectivityTesting } from './types';

export type * from './types';

const changes = new Listeners<[connected: boolean]>();
let forced: boolean | null = null;
let watching = false;

function current(): boolean {
  return forced ?? navigator.onLine;
}

function report(): void {
  changes.emit(current());
}

export async function isConnected(): Promise<boolean> {
  return current();
}

export const wasConnected = current;

export function onChange(listener: (connected: boolean) => void): Off {
  if (!watching) {
    watching = true;
    window.addEventListener('online', report);
    window.addEventListener('offline', report);
  }
  let last: boolean | null = null;
  const tell = (connected: boolean) => {
    if (connected === last) return;
    last = connected;
    listener(connected);
  };
  const off = changes.add(tell);
  let removed = false;
  Promise.resolve().then(() => {
    if (!removed) tell(current());
  });
  return {
    remove() {
      removed = true;
      off.remove();
    },
  };
}

export const testing: ConnectivityTesting = exposeTesting('connectivity', {
  set(connected: boolean | null) {
    forced = connected;
    report();
  },
});

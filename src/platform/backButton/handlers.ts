import type { Off } from '../common';
import type { BackHandler } from './types';

type Entry = { handler: BackHandler; place?: 'last' };

let entries: Entry[] = [];

export function addHandler(handler: BackHandler, place?: 'last'): Off {
  const entry = { handler, place };
  entries = place === 'last' ? [entry, ...entries] : [...entries, entry];
  return {
    remove: () => {
      entries = entries.filter((other) => other !== entry);
    },
  };
}

/** True when a handler has taken the press. */
export function press(byKey = false): boolean {
  return [...entries].reverse().some(({ handler }) => {
    try {
      return handler(byKey);
    } catch (error) {
      console.error(error);
      return false;
    }
  });
}

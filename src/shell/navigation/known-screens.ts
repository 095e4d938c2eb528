import type { ScreenName } from '@/app/screens';

let known: ReadonlySet<string> = new Set();

/** The registry tells which screens exist. */
export function setKnownScreens(names: readonly string[]): void {
  known = new Set(names);
}

/** What opens a screen that is still missing is not drawn. */
export const isThere = (name: ScreenName): boolean => known.has(name);

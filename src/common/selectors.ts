import { createSelectorCreator, lruMemoize } from 'reselect';

function sameEntries(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (!Array.isArray(a) || !Array.isArray(b)) return false;
  return a.length === b.length && a.every((item, index) => Object.is(item, b[index]));
}

/** Whether two records hold the same things under the same names. */
export function sameMembers(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  const left = new Map(Object.entries(a));
  const right = Object.entries(b);
  return left.size === right.length && right.every(([key, value]) => left.has(key) && Object.is(left.get(key), value));
}

/** A selector of a list that stays the same list while it holds the same entries in the same order. */
export const createIdsSelector = createSelectorCreator({
  memoize: lruMemoize,
  memoizeOptions: { resultEqualityCheck: sameEntries },
});

/** A selector that does not run again while its inputs are equal member by member. */
export const createShallowSelector = createSelectorCreator({
  memoize: lruMemoize,
  memoizeOptions: { equalityCheck: sameMembers },
});

import { createSelectorCreator, lruMemoize } from 'reselect';

function sameMembers(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || a === null || b === null) return false;
  const members = new Map(Object.entries(a));
  const others = Object.entries(b);
  return members.size === others.length && others.every(([key, value]) => Object.is(members.get(key), value));
}

/** A selector of a map that stays the same map while it holds the same records. */
export const createRecordSelector = createSelectorCreator({
  memoize: lruMemoize,
  memoizeOptions: { resultEqualityCheck: sameMembers },
});

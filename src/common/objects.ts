type PlainObject = Record<string, unknown>;

function isPlainObject(value: unknown): value is PlainObject {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}

/** Compares by content: records, lists, sets, maps and dates. */
export function deepEqual(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (Array.isArray(a) && Array.isArray(b)) {
    return a.length === b.length && a.every((item, index) => deepEqual(item, b[index]));
  }
  if (a instanceof Set && b instanceof Set) return a.size === b.size && [...a].every((item) => b.has(item));
  if (a instanceof Map && b instanceof Map) {
    return a.size === b.size && [...a].every(([key, value]) => b.has(key) && deepEqual(value, b.get(key)));
  }
  if (a instanceof Date && b instanceof Date) return a.getTime() === b.getTime();
  if (!isPlainObject(a) || !isPlainObject(b)) return false;
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length && keys.every((key) => Object.hasOwn(b, key) && deepEqual(a[key], b[key]))
  );
}

type DeepPartial<T> = { [K in keyof T]?: T[K] extends object ? DeepPartial<T[K]> : T[K] };

function mergeRecords(base: PlainObject, changes: PlainObject): PlainObject {
  const merged = { ...base };
  for (const [key, value] of Object.entries(changes)) {
    // Data from outside must not reach the prototype.
    if (key === '__proto__' || value === undefined) continue;
    const current = merged[key];
    merged[key] = isPlainObject(current) && isPlainObject(value) ? mergeRecords(current, value) : value;
  }
  return merged;
}

/** A copy of `base` with `changes` laid over it. Records are merged member by member, everything else is replaced. */
export function deepMerge<T extends object>(base: T, ...changes: (DeepPartial<T> | null | undefined)[]): T;
export function deepMerge(base: PlainObject, ...changes: (PlainObject | null | undefined)[]): PlainObject {
  return changes.reduce<PlainObject>((merged, change) => mergeRecords(merged, change ?? {}), base);
}

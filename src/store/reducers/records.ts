import type { Dict } from '@/client/records';
import { omit, put } from '@/store/reducers/maps';

/** The record with some members set; the same record when it holds those very values already. */
export function assign<T extends object>(record: T, members: Partial<T>): T {
  for (const key in members) {
    if (members[key] !== record[key] || !(key in record)) return { ...record, ...members };
  }
  return record;
}

/** Changes members of a record that the map holds. A record that it lacks is not made up. */
export function patch<T extends object>(
  map: Dict<T>,
  key: string,
  change: (record: T) => Partial<NoInfer<T>>,
): Dict<T> {
  const record = map[key];
  return record ? put(map, key, assign(record, change(record))) : map;
}

/**
 * Lays members over the record of a key, also when the map has none: the server tells some members before
 * it sends the record, which then stands with these alone.
 */
export function merge<T extends object>(map: Dict<T>, key: string, members: Partial<NoInfer<T>>): Dict<T>;
export function merge(map: Dict<object>, key: string, members: object): Dict<object> {
  const record = map[key];
  return put(map, key, record ? assign(record, members) : members);
}

/** Adds the records whose ids the map lacks, and leaves those that it holds as they are. */
export function addMissing<T extends { id: string }>(map: Dict<T>, records: readonly T[]): Dict<T> {
  const missing = records.filter(({ id }) => !(id in map));
  return missing.length ? { ...map, ...Object.fromEntries(missing.map((record) => [record.id, record])) } : map;
}

/** Sets an entry of a map within a map. */
export function putInner<T>(maps: Dict<Dict<T>>, outer: string, inner: string, value: T): Dict<Dict<T>> {
  return put(maps, outer, put(maps[outer] ?? {}, inner, value));
}

/** Removes an entry of a map within a map; the emptied inner map stays. */
export function omitInner<T>(maps: Dict<Dict<T>>, outer: string, inner: string): Dict<Dict<T>> {
  const map = maps[outer];
  return map ? put(maps, outer, omit(map, inner)) : maps;
}

/** A count after a change. The server leaves out counts that it does not know. */
export function addTo(count: number | undefined, amount: number): number {
  return Math.max(0, (count || 0) + (amount || 0));
}

import type { Dict } from '@/client/records';

/** Records by a text that people choose. The map inherits nothing, so that a word such as "constructor" finds nothing. */
export function keyBy<T>(records: Iterable<T>, keyOf: (record: T) => string): Dict<T> {
  const map: Dict<T> = Object.create(null);
  for (const record of records) {
    map[keyOf(record)] = record;
  }
  return map;
}

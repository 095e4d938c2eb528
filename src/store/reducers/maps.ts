import type { Dict } from '@/client/records';

/**
 * A copy to change. Without a prototype the engine keeps it as a hash table from the start, which makes
 * copying thousands of records four times as fast as spreading them.
 */
function copyOf<T>(map: Dict<T>): Dict<T> {
  const copy: Dict<T> = Object.create(null);
  for (const key of Object.keys(map)) {
    copy[key] = map[key] as T;
  }
  return copy;
}

/** What has been copied for the update that is being made. Nobody else has seen it yet. */
let copies: WeakSet<object> | undefined;

/** Makes an update of the store, which may be a batch of many actions. */
export function inOneUpdate<T>(update: () => T): T {
  copies = new WeakSet();
  try {
    return update();
  } finally {
    copies = undefined;
  }
}

/** The map with one entry set; the same map when it holds that very value already. */
export function put<T>(map: Dict<T>, key: string, value: T): Dict<T> {
  if (map[key] === value && key in map) return map;
  const next = copyOf(map);
  next[key] = value;
  return next;
}

/** The map without some keys; the same map when it has none of them. */
export function omit<T>(map: Dict<T>, ...keys: string[]): Dict<T> {
  const held = keys.filter((key) => key in map);
  if (!held.length) return map;
  const next = copyOf(map);
  for (const key of held) {
    delete next[key];
  }
  return next;
}

/** The map with every record of a list stored under its key; the same map for an empty list. */
export function putAll<T>(map: Dict<T>, records: readonly T[], keyOf: (record: T) => string): Dict<T> {
  if (!records.length) return map;
  const next = copyOf(map);
  for (const record of records) {
    next[keyOf(record)] = record;
  }
  return next;
}

/**
 * Changes a map through a copy that is made at the first real change. Many actions of one update can share a copy, when
 * none of them compares the map with the one before it.
 */
export class MapEdit<T> {
  private copied: boolean;

  constructor(
    private map: Dict<T>,
    isShared = false,
  ) {
    this.copied = isShared && copies?.has(map) === true;
  }

  get(key: string): T | undefined {
    return this.map[key];
  }

  set(key: string, value: T): void {
    if (this.map[key] !== value) this.own()[key] = value;
  }

  remove(key: string): void {
    if (key in this.map) delete this.own()[key];
  }

  /** The changed map, or the one it began with. */
  result(): Dict<T> {
    return this.map;
  }

  private own(): Dict<T> {
    if (!this.copied) {
      this.map = copyOf(this.map);
      this.copied = true;
      copies?.add(this.map);
    }
    return this.map;
  }
}

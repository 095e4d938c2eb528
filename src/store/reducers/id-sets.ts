import type { IdSets } from '@/store/state';

/** Adds ids to the set of a key. */
export function addIds(sets: IdSets, key: string, ids: readonly string[]): IdSets {
  const held = sets[key];
  return held && ids.every((id) => held.has(id)) ? sets : { ...sets, [key]: new Set([...(held ?? []), ...ids]) };
}

/** Takes ids out of the set of a key. A key without a set gets an empty one: its members are then known. */
export function removeIds(sets: IdSets, key: string, ids: readonly string[]): IdSets {
  const held = sets[key];
  if (held && !ids.some((id) => held.has(id))) return sets;
  const gone = new Set(ids);
  return { ...sets, [key]: new Set([...(held ?? [])].filter((id) => !gone.has(id))) };
}

/** Takes an id out of every set that holds it. */
export function removeIdEverywhere(sets: IdSets, id: string): IdSets {
  return Object.keys(sets).reduce((next, key) => (sets[key]?.has(id) ? removeIds(next, key, [id]) : next), sets);
}

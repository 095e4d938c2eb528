import { isRecord } from '../common';
import type { Options } from './types';

/** Lays options over others, key by key. Gives the very same record back when nothing changes. */
export function mergeOptions(base: Options, over: Options | undefined): Options {
  return over ? mergeRecords(base, over) : base;
}

function mergeRecords<T extends object>(base: T, over: T): T {
  let merged = base;
  for (const key in over) {
    const before = base[key];
    const value = over[key];
    if (value === undefined || same(before, value)) continue;
    const next = !isWhole(key) && isRecord(before) && isRecord(value) ? mergeRecords(before, value) : value;
    if (next === before) continue;
    if (merged === base) merged = { ...base };
    merged[key] = next;
  }
  return merged;
}

// These come from outside (passProps, pictures): they are handed on as they are, never mixed.
function isWhole(key: string): boolean {
  return key === 'component' || key === 'icon';
}

/** Buttons are often given anew with the same content; four levels reach the passProps of a button's component. */
function same(a: unknown, b: unknown, depth = 4): boolean {
  if (Object.is(a, b)) return true;
  if (depth === 0) return false;
  if (Array.isArray(a) && Array.isArray(b)) {
    return a.length === b.length && a.every((value, index) => same(value, b[index], depth - 1));
  }
  if (!isRecord(a) || !isRecord(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => key in b && same(a[key], b[key], depth - 1));
}

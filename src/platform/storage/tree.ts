import { isRecord } from '../common';

// How a map value lies in small records, so that a change writes only what changed. The first levels are split by
// member; what lies deeper, and every big map or long list, is cut into chunks. Values are compared by identity: what is the same
// object as at the last write is taken as unchanged. A changed record always gets a new id, and the root that names
// all ids is written last, so that an interrupted write leaves the old value whole.

const SPLIT_LEVELS = 3;
const SPLIT_MEMBERS = 64;
const CHUNK_MEMBERS = 50;
const SHORT_TEXT = 200;

/** A list's keys are its positions. */
type Members = Record<string, unknown> | unknown[];
type Chunk = { id: string; keys: string[]; values: unknown[] };

export type Node =
  | { kind: 'inline'; value: unknown }
  | { kind: 'whole'; value: unknown; id: string }
  | { kind: 'members'; value: object; members: Map<string, Node> }
  | { kind: 'chunks'; value: object; chunks: Chunk[] }
  | { kind: 'list'; value: object; chunks: Chunk[] };

/** A node as the root record names it. */
export type StoredNode =
  { v: unknown } | { w: string } | { m: [string, StoredNode][] } | { c: string[] } | { l: string[] };

/** Keeps a value under a new id and answers that id. The value is asked for when its turn to be written comes. */
type Keep = (value: () => unknown) => string;

export function plan(value: unknown, old: Node | undefined, keep: Keep, level = 0): Node {
  if (old && old.value === value) return old;
  if (Array.isArray(value) && value.length > CHUNK_MEMBERS) {
    return { kind: 'list', value, chunks: rechunk(value, old?.kind === 'list' ? old.chunks : [], keep) };
  }
  if (!isPlainRecord(value)) {
    if (isSmall(value)) return { kind: 'inline', value };
    return { kind: 'whole', value, id: keep(() => value) };
  }
  const keys = Object.keys(value);
  if (level >= SPLIT_LEVELS || keys.length > SPLIT_MEMBERS) {
    return { kind: 'chunks', value, chunks: rechunk(value, old?.kind === 'chunks' ? old.chunks : [], keep) };
  }
  const members = new Map<string, Node>();
  for (const key of keys) {
    if (value[key] === undefined) continue;
    members.set(key, plan(value[key], old?.kind === 'members' ? old.members.get(key) : undefined, keep, level + 1));
  }
  return { kind: 'members', value, members };
}

// Keeps the order of the keys and as many of the old chunks as possible: the same ones at the start and at the end stay,
// and only what lies between them is cut anew.
function rechunk(value: Members, old: Chunk[], keep: Keep): Chunk[] {
  const keys = Object.keys(value);
  let first = 0;
  let from = 0;
  for (let chunk = old[first]; chunk && isAt(chunk, value, keys, from); chunk = old[first]) {
    from += chunk.keys.length;
    first += 1;
  }
  let last = old.length;
  let to = keys.length;
  for (let chunk = old[last - 1]; chunk && last > first; chunk = old[last - 1]) {
    const start = to - chunk.keys.length;
    if (start < from || !isAt(chunk, value, keys, start)) break;
    to = start;
    last -= 1;
  }
  const replaced = old.slice(first, last);
  // Small neighbours are written again with the rest, or single additions would leave ever more small chunks.
  for (let chunk = old[first - 1]; from < to && chunk; chunk = old[first - 1]) {
    if (chunk.keys.length + to - from > CHUNK_MEMBERS) break;
    from -= chunk.keys.length;
    first -= 1;
  }
  for (let chunk = old[last]; from < to && chunk; chunk = old[last]) {
    if (chunk.keys.length + to - from > CHUNK_MEMBERS) break;
    to += chunk.keys.length;
    last += 1;
  }
  return [...old.slice(0, first), ...cut(value, keys.slice(from, to), replaced, keep), ...old.slice(last)];
}

function isAt(chunk: Chunk, value: Members, keys: string[], start: number): boolean {
  for (let index = 0; index < chunk.keys.length; index += 1) {
    const key = keys[start + index];
    if (key === undefined || key !== chunk.keys[index] || memberOf(value, key) !== chunk.values[index]) return false;
  }
  return true;
}

function cut(value: Members, keys: string[], old: Chunk[], keep: Keep): Chunk[] {
  const starts = new Map(old.map((chunk) => [chunk.keys[0], chunk]));
  const chunks: Chunk[] = [];
  let start = 0;
  while (start < keys.length) {
    const same = starts.get(keys[start]);
    if (same && isAt(same, value, keys, start)) {
      chunks.push(same);
      start += same.keys.length;
      continue;
    }
    let end = start + 1;
    // Ends before the next old chunk, which may be unchanged.
    while (end < keys.length && end - start < CHUNK_MEMBERS && !starts.has(keys[end])) end += 1;
    const part = keys.slice(start, end);
    const values = part.map((key) => memberOf(value, key));
    chunks.push({ id: keep(() => (Array.isArray(value) ? values : toRecord(part, values))), keys: part, values });
    start = end;
  }
  return chunks;
}

const memberOf = (value: Members, key: string): unknown => (Array.isArray(value) ? value[Number(key)] : value[key]);

function toRecord(keys: string[], values: unknown[]): object {
  return Object.fromEntries(keys.map((key, index) => [key, values[index]]));
}

function isPlainRecord(value: unknown): value is Record<string, unknown> {
  if (!isRecord(value)) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}

function isSmall(value: unknown): boolean {
  if (typeof value === 'string') return value.length <= SHORT_TEXT;
  return value === null || typeof value === 'number' || typeof value === 'boolean' || isEmptyList(value);
}

function isEmptyList(value: unknown): boolean {
  return Array.isArray(value) && value.length === 0;
}

export function toStored(node: Node): StoredNode {
  switch (node.kind) {
    case 'inline':
      return { v: node.value };
    case 'whole':
      return { w: node.id };
    case 'members':
      return { m: [...node.members].map(([key, member]) => [key, toStored(member)]) };
    case 'chunks':
      return { c: node.chunks.map(({ id }) => id) };
    case 'list':
      return { l: node.chunks.map(({ id }) => id) };
  }
}

/** Builds the value again; `load` answers what was kept under an id and throws for one that is gone. */
export function restore(stored: StoredNode, load: (id: string) => unknown): Node {
  if ('v' in stored) return { kind: 'inline', value: stored.v };
  if ('w' in stored) return { kind: 'whole', value: load(stored.w), id: stored.w };
  if ('m' in stored) {
    const members = new Map(stored.m.map(([key, member]) => [key, restore(member, load)]));
    return {
      kind: 'members',
      value: Object.fromEntries([...members].map(([key, node]) => [key, node.value])),
      members,
    };
  }
  if ('l' in stored) return restoreList(stored.l, load);
  const chunks = stored.c.map((id) => {
    const entries = Object.entries(load(id) ?? {});
    return { id, keys: entries.map(([key]) => key), values: entries.map(([, value]) => value) };
  });
  const entries = chunks.flatMap(({ keys, values }) =>
    keys.map((key, index): [string, unknown] => [key, values[index]]),
  );
  return { kind: 'chunks', value: Object.fromEntries(entries), chunks };
}

function restoreList(ids: string[], load: (id: string) => unknown): Node {
  const list: unknown[] = [];
  const chunks = ids.map((id): Chunk => {
    const loaded = load(id);
    const values: unknown[] = Array.isArray(loaded) ? loaded : [];
    const start = list.length;
    for (const value of values) list.push(value);
    return { id, keys: values.map((_, index) => String(start + index)), values };
  });
  return { kind: 'list', value: list, chunks };
}

export function idsOf(node: Node): string[] {
  switch (node.kind) {
    case 'inline':
      return [];
    case 'whole':
      return [node.id];
    case 'members':
      return [...node.members.values()].flatMap(idsOf);
    case 'chunks':
    case 'list':
      return node.chunks.map(({ id }) => id);
  }
}

/** JSON would quietly turn a Set or a Map into an empty record and drop a function. */
export function toText(value: unknown): string {
  refuseUnstorable(value);
  return JSON.stringify(value);
}

function refuseUnstorable(value: unknown): void {
  if (typeof value === 'function' || typeof value === 'symbol' || value instanceof Map || value instanceof Set) {
    throw new TypeError('Only plain records and lists can be stored.');
  }
  if (Array.isArray(value)) {
    for (const item of value) refuseUnstorable(item);
  } else if (isRecord(value)) {
    for (const key in value) refuseUnstorable(value[key]);
  }
}

import { isServer, notKept, sessionHeaders } from '../http/session';
import { hasIndexedDb, openDatabase, read, settled, write } from '../indexed-db';
import { checkedPath, fileName, safeFileName } from './paths';

// The browser's file system: path -> contents, with a null for a folder that was made by hand. A private window may
// refuse to keep blobs, so their bytes are kept; earlier versions kept the blobs themselves.
const RECORDS = 'files';
/** Bigger ones would take too much memory, and go to the disk as they are. */
const MOST_BYTES = 100_000_000;

export const cacheDir: string = '/cache';
export const downloadsDir: string = '/downloads';
export const pickedDir: string = '/picked';

type Content = Blob | null;
type Kept = { type: string; buffer: ArrayBuffer } | Content;

const toKept = async (content: Content): Promise<Kept> =>
  content && content.size <= MOST_BYTES ? { type: content.type, buffer: await content.arrayBuffer() } : content;

const fromKept = (kept: Kept): Content =>
  kept && 'buffer' in kept ? new Blob([kept.buffer], { type: kept.type }) : kept;

let database: Promise<IDBDatabase> | null = null;
// Without a database (unit tests) files live as long as the page.
const memory = new Map<string, Content>();

function open(): Promise<IDBDatabase> {
  database ??= openDatabase('brevlo-files', [RECORDS]).catch((error: unknown) => {
    // The next use tries again.
    database = null;
    throw error;
  });
  return database;
}

export function inStore(path: string): string {
  return checkedPath(path, [cacheDir, downloadsDir, pickedDir]);
}

export async function get(path: string): Promise<Content | undefined> {
  const key = inStore(path);
  if (!hasIndexedDb()) return memory.get(key);
  const kept = await settled<Kept | undefined>(read(await open(), RECORDS).get(key));
  return kept && fromKept(kept);
}

/** Whether there is a file or a folder made by hand, without reading it. */
export async function has(path: string): Promise<boolean> {
  const key = inStore(path);
  if (!hasIndexedDb()) return memory.has(key);
  return (await settled(read(await open(), RECORDS).getKey(key))) !== undefined;
}

/** Whole or not at all: a reader sees the old contents until the new ones are there. */
export async function change(work: { put?: [path: string, content: Content][]; remove?: string[] }): Promise<void> {
  const put = (work.put ?? []).map(([path, content]): [string, Content] => [inStore(path), content]);
  const remove = (work.remove ?? []).map(inStore);
  if (!hasIndexedDb()) {
    for (const key of remove) memory.delete(key);
    for (const [key, content] of put) memory.set(key, content);
    return;
  }
  // A transaction ends while anything else is waited for.
  const kept = await Promise.all(put.map(async ([key, content]) => ({ key, content: await toKept(content) })));
  await write(await open(), RECORDS, (records) => {
    for (const key of remove) records.delete(key);
    for (const { key, content } of kept) records.put(content, key);
  });
}

/** The paths below a folder, at any depth. */
export async function below(folder: string): Promise<string[]> {
  const start = `${inStore(folder)}/`;
  if (!hasIndexedDb()) return [...memory.keys()].filter((key) => key.startsWith(start)).sort();
  const range = IDBKeyRange.bound(start, `${start}\uffff`);
  const keys = await settled(read(await open(), RECORDS).getAllKeys(range));
  return keys.filter((key) => typeof key === 'string');
}

/** Keeps a file that the person picked under an address of its own. */
export async function keepPicked(file: Blob, name: string): Promise<string> {
  // Callers decode the address as one of the phone, so the name must not hold a percent sign.
  const safe = safeFileName(fileName(name)).replace(/%/g, '_');
  const path = `${pickedDir}/${Math.random().toString(36).slice(2)}${Date.now().toString(36)}/${safe}`;
  await change({ put: [[path, file]] });
  return path;
}

const TIME_LENGTH = Date.now().toString(36).length;

/** When a file was picked, which its address ends with. */
export const getPickedAt = (path: string): number =>
  Number.parseInt(path.split('/')[2]?.slice(-TIME_LENGTH) ?? '', 36) || 0;

/** The contents behind any address that the page may read: a kept file, a blob, data or the web. */
export async function readBlob(uri: string): Promise<Blob> {
  if (/^(blob|data|https?):/i.test(uri)) {
    const response = await fetch(uri, { ...(isServer(uri) && notKept), headers: sessionHeaders(uri) });
    if (!response.ok) throw new TypeError('Network request failed');
    return response.blob();
  }
  const content = await get(uri);
  if (!content) throw new Error('The file does not exist.');
  return content;
}

import { exposeTesting, PlatformError } from '../common';
import { toHeaderMap } from '../http/answer';
import { credentialsFor, isServer, notKept, withLogin } from '../http/session';
import { openTab, openURL } from '../linking/index.web';
import { fileName, safeFileName, withoutExtension } from './paths';
import {
  below,
  cacheDir,
  change,
  downloadsDir,
  get,
  getPickedAt,
  has,
  inStore,
  keepPicked,
  pickedDir,
  readBlob,
} from './store.web';
import { DEFAULT_TIMEOUT, isTextType, startTransfer } from './transfer';
import type { Downloaded, DownloadOptions, Entry, SaveOptions, Transfer } from './types';
import { upload } from './upload';

export { safeFileName } from './paths';
export { cacheDir } from './store.web';
export { cancelTransfers } from './transfer';
export type * from './types';
export { upload };

export async function exists(path: string): Promise<boolean> {
  return (await has(path)) || (await below(path)).length > 0;
}

export async function isDirectory(path: string): Promise<boolean> {
  return (await get(path)) === null || (await below(path)).length > 0;
}

export async function mkdir(path: string): Promise<void> {
  if (!(await exists(path))) await change({ put: [[path, null]] });
}

export async function stat(path: string): Promise<{ size: number; filename: string } | null> {
  const content = await get(path);
  return content ? { size: content.size, filename: fileName(inStore(path)) } : null;
}

export async function list(path: string): Promise<Entry[]> {
  const start = `${inStore(path)}/`;
  const inside = await below(path);
  const names = new Set(inside.map((key) => key.slice(start.length).split('/')[0] ?? ''));
  const entries: Entry[] = [];
  // One after another: to know its size a file is read whole.
  for (const name of names) {
    const content = await get(start + name);
    entries.push({ path: start + name, size: String(content?.size ?? 0), type: content ? 'file' : 'directory' });
  }
  return entries;
}

export async function remove(path: string): Promise<void> {
  const gone = [inStore(path), ...(await below(path))];
  for (const key of gone) forgetView(key);
  await change({ remove: gone });
}

export async function removePicked(isUnused: (uri: string, pickedAt: number) => boolean): Promise<void> {
  const gone = (await below(pickedDir)).filter((path) => isUnused(`file://${path}`, getPickedAt(path)));
  for (const path of gone) forgetView(path);
  if (gone.length) await change({ remove: gone });
}

export async function move(from: string, to: string): Promise<void> {
  const start = inStore(from);
  const target = inStore(to);
  if (start === target) return;
  const keys = [start, ...(await below(start))];
  const contents = await Promise.all(keys.map(get));
  const put = keys.flatMap((key, index): [string, Blob | null][] => {
    const content = contents[index];
    return content === undefined ? [] : [[target + key.slice(start.length), content]];
  });
  if (!put.length) throw new Error('The file does not exist.');
  for (const [key] of put) forgetView(key);
  await change({ put, remove: keys });
}

export async function readText(path: string): Promise<string> {
  const content = await readBlob(path);
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsText(content);
  });
}

export async function findOtherExtension(path: string): Promise<string | null> {
  const own = inStore(path);
  const stem = withoutExtension(own);
  const folder = own.slice(0, own.lastIndexOf('/'));
  const others = (await below(folder)).filter((key) => key !== own && key !== stem && withoutExtension(key) === stem);
  return others[0] ?? null;
}

// One address for a file as long as the page lives and the file stays the same.
const views = new Map<string, string>();

function forgetView(path: string): void {
  const url = views.get(path);
  if (url) URL.revokeObjectURL(url);
  views.delete(path);
}

export async function toViewUrl(uri: string): Promise<string> {
  if (/^(https?|blob|data):/i.test(uri)) return uri;
  const path = inStore(uri);
  const known = views.get(path);
  if (known && (await has(path))) return known;
  const content = await readBlob(path);
  const url = views.get(path) ?? URL.createObjectURL(content);
  views.set(path, url);
  return url;
}

export function download(options: DownloadOptions): Transfer<Downloaded> {
  return startTransfer(async (signal, progress) => {
    const path = inStore(options.path);
    const { content, headerMap } = await fetchBlob(options, signal, progress);
    if (signal.aborted) throw new PlatformError('cancelled');
    forgetView(path);
    await change({ put: [[path, content]] });
    return { path, isText: isTextType(headerMap['Content-Type']), headerMap };
  });
}

type Fetched = { content: Blob; headerMap: Record<string, string> };

async function fetchBlob(
  { url, headers, timeout = DEFAULT_TIMEOUT }: DownloadOptions,
  signal: AbortSignal,
  progress: (done: number, total: number) => void,
): Promise<Fetched> {
  const request = new AbortController();
  const stop = () => request.abort();
  signal.addEventListener('abort', stop);
  let timer = setTimeout(stop, timeout);
  try {
    const response = await fetch(url, {
      ...(isServer(url) && notKept),
      headers: withLogin(url, headers),
      credentials: credentialsFor(url),
      signal: request.signal,
    });
    if (!response.ok) throw new PlatformError('status', `The server answered with status ${response.status}.`);
    // A packed answer is longer than its header says.
    const isPacked = response.headers.has('Content-Encoding');
    const total = isPacked ? 0 : Number(response.headers.get('Content-Length'));
    const pieces: Uint8Array<ArrayBuffer>[] = [];
    let done = 0;
    const reader = response.body?.getReader();
    for (let piece = await reader?.read(); piece?.value; piece = await reader?.read()) {
      clearTimeout(timer);
      timer = setTimeout(stop, timeout);
      pieces.push(piece.value);
      done += piece.value.length;
      progress(done, total);
    }
    const type = response.headers.get('Content-Type') ?? '';
    return { content: new Blob(pieces, { type }), headerMap: toHeaderMap(response.headers) };
  } catch (error) {
    throw error instanceof PlatformError ? error : new PlatformError('network', 'The download failed.');
  } finally {
    clearTimeout(timer);
    signal.removeEventListener('abort', stop);
  }
}

/** Another site may let nobody fetch its pictures. They open in a tab then, from which people can save them. */
async function readOrShow({ from, onHeldBack }: SaveOptions): Promise<Blob> {
  try {
    return await readBlob(from);
  } catch (error) {
    if (!/^https?:/i.test(from) || isServer(from)) throw error;
    if (!openTab(from)) onHeldBack?.(() => void openURL(from));
    throw new PlatformError('cancelled', 'The browser shows it instead.');
  }
}

/** The browser's own download; it asks the person for the place, or takes the usual one. */
export async function saveToDownloads(options: SaveOptions): Promise<string> {
  const content = await readOrShow(options);
  const safe = safeFileName(options.name);
  const anchor = document.createElement('a');
  anchor.href = URL.createObjectURL(content);
  anchor.download = safe;
  anchor.click();
  // The browser has taken the address over by then.
  setTimeout(() => URL.revokeObjectURL(anchor.href), 60000);
  return `${downloadsDir}/${safe}`;
}

exposeTesting('files', {
  cacheDir,
  safeFileName,
  exists,
  isDirectory,
  mkdir,
  stat,
  list,
  remove,
  move,
  readText,
  findOtherExtension,
  toViewUrl,
  removePicked,
  download,
  upload,
  saveToDownloads,
  keepPicked,
});

import { File } from 'expo-file-system';
import * as FileSystem from 'expo-file-system/legacy';
import { ResultCode, startActivityAsync } from 'expo-intent-launcher';
import { callSafely, PlatformError } from '../common';
import { toHeaderMap } from '../http/answer';
import { withLogin } from '../http/session';
import { checkedPath, fileName, safeFileName, toFileUrl, toPath, withoutExtension } from './paths';
import { DEFAULT_TIMEOUT, isTextType, startTransfer } from './transfer';
import type { Downloaded, DownloadOptions, Entry, SaveOptions, Transfer } from './types';

export { safeFileName } from './paths';
export { cancelTransfers } from './transfer';
export type * from './types';
export { upload } from './upload';

const documents = toPath(FileSystem.documentDirectory ?? '/documents/');
export const cacheDir: string = toPath(FileSystem.cacheDirectory ?? '/cache/');

const ownPath = (path: string): string => checkedPath(path, [cacheDir, documents]);
const own = (path: string): string => toFileUrl(ownPath(path));

export async function exists(path: string): Promise<boolean> {
  return (await FileSystem.getInfoAsync(own(path))).exists;
}

export async function isDirectory(path: string): Promise<boolean> {
  const info = await FileSystem.getInfoAsync(own(path));
  return info.exists && info.isDirectory;
}

export async function mkdir(path: string): Promise<void> {
  await FileSystem.makeDirectoryAsync(own(path), { intermediates: true });
}

export async function stat(path: string): Promise<{ size: number; filename: string } | null> {
  const info = await FileSystem.getInfoAsync(own(path));
  return info.exists && !info.isDirectory ? { size: info.size, filename: fileName(toPath(path)) } : null;
}

export async function list(path: string): Promise<Entry[]> {
  const folder = ownPath(path);
  if (!(await isDirectory(folder))) return [];
  const names = await FileSystem.readDirectoryAsync(own(folder));
  return Promise.all(
    names.map(async (name): Promise<Entry> => {
      const info = await FileSystem.getInfoAsync(own(`${folder}/${name}`));
      const isFolder = info.exists && info.isDirectory;
      return {
        path: `${folder}/${name}`,
        size: String(info.exists ? info.size : 0),
        type: isFolder ? 'directory' : 'file',
      };
    }),
  );
}

export async function remove(path: string): Promise<void> {
  await FileSystem.deleteAsync(own(path), { idempotent: true });
}

async function prepareFolder(path: string): Promise<void> {
  const target = ownPath(path);
  await mkdir(target.slice(0, target.lastIndexOf('/')));
}

export async function move(from: string, to: string): Promise<void> {
  await prepareFolder(to);
  await FileSystem.moveAsync({ from: own(from), to: own(to) });
}

export async function readText(path: string): Promise<string> {
  return FileSystem.readAsStringAsync(own(path));
}

export async function findOtherExtension(path: string): Promise<string | null> {
  const target = ownPath(path);
  const stem = withoutExtension(target);
  const entries = await list(target.slice(0, target.lastIndexOf('/')));
  const other = entries.find(
    (entry) => entry.type === 'file' && entry.path !== target && withoutExtension(entry.path) === stem,
  );
  return other?.path ?? null;
}

/** Copies of picked files lie in the cache, which the system itself empties. */
export async function removePicked(_isUnused: (uri: string, pickedAt: number) => boolean): Promise<void> {}

export async function toViewUrl(uri: string): Promise<string> {
  return uri.startsWith('/') ? toFileUrl(uri) : uri;
}

export function download(options: DownloadOptions): Transfer<Downloaded> {
  return startTransfer(async (signal, progress) => {
    const path = ownPath(options.path);
    const { url, headers, timeout = DEFAULT_TIMEOUT } = options;
    const partial = `${path}.part`;
    await prepareFolder(path);
    if (signal.aborted) throw new PlatformError('cancelled');
    let timer: ReturnType<typeof setTimeout> | undefined;
    const moved = () => {
      clearTimeout(timer);
      timer = setTimeout(() => task.cancelAsync(), timeout);
    };
    const task = FileSystem.createDownloadResumable(
      url,
      own(partial),
      { headers: withLogin(url, headers) },
      (state) => {
        moved();
        progress(state.totalBytesWritten, Math.max(0, state.totalBytesExpectedToWrite));
      },
    );
    signal.addEventListener('abort', () => task.cancelAsync());
    moved();
    try {
      const result = await task.downloadAsync();
      if (!result || signal.aborted) throw new PlatformError('network', 'The download failed.');
      if (result.status >= 400) {
        throw new PlatformError('status', `The server answered with status ${result.status}.`);
      }
      const headerMap = toHeaderMap(new Headers(result.headers));
      await move(partial, path);
      return { path, isText: isTextType(headerMap['Content-Type']), headerMap };
    } finally {
      clearTimeout(timer);
      await remove(partial).catch(() => {});
    }
  });
}

/** Lets the person choose the place, by default among the downloads, and answers its address. */
async function askForPlace(name: string, type: string): Promise<string> {
  // The answer's own text is cut, so `app.plugin.js` adds the address.
  const { resultCode, extra } = await startActivityAsync('android.intent.action.CREATE_DOCUMENT', {
    category: 'android.intent.category.OPENABLE',
    type,
    extra: { 'android.intent.extra.TITLE': name },
  });
  const { address } = Object(extra);
  if (resultCode !== ResultCode.Success || typeof address !== 'string') throw new PlatformError('cancelled');
  return address;
}

export async function saveToDownloads({ from, name, mimeType }: SaveOptions): Promise<string> {
  if (/^https?:/i.test(from)) {
    const path = `${cacheDir}/saving/${Date.now()}`;
    await download({ url: from, path }).promise;
    return saveToDownloads({ from: path, name, mimeType }).finally(() => remove(path));
  }
  const content = await new File(own(from)).bytes();
  const place = new File(await askForPlace(safeFileName(name), mimeType ?? 'application/octet-stream'));
  try {
    place.write(content);
  } catch {
    callSafely(() => place.delete());
    throw new PlatformError('refused', 'The file could not be written there.');
  }
  return place.uri;
}

import { Client4 } from '@/client/client4';
import { DeviceTypes } from '@/client/constants/device';
import { perSession } from '@/common/per-session';
import { getExtensionFromContentDisposition, getExtensionFromMime } from '@/entities/files/mime-types';
import { download, exists, findOtherExtension, move, remove } from '@/platform/files';
import { inBrowser } from '@/ui/touch/environment';

const TIMEOUT = 10000;
const EXTENSION = /\.[a-z0-9]{1,12}$/i;
/** No file system takes much longer names. */
const LONGEST_NAME = 200;

export type ImageListener = (uri: string | null) => void;

/** A signed 32-bit number. */
export function hashCode(text: string): number {
  let hash = 0;
  for (let index = 0; index < text.length; index += 1) hash = (Math.imul(hash, 31) + text.charCodeAt(index)) | 0;
  return hash;
}

/** The address as a folder: anybody can write an address whose number is that of another picture. */
function folderOf(key: string): string {
  const name = key.replace(/[^a-z0-9]/gi, (sign) => `_${sign.charCodeAt(0).toString(16)}`);
  return (name.match(new RegExp(`.{1,${LONGEST_NAME}}`, 'g')) ?? []).join('/');
}

function extensionOf(fileName: string | null | undefined, key: string): string {
  const name = fileName || (key.split(/[?#]/, 1)[0] ?? '').split('/').pop() || '';
  return EXTENSION.exec(name)?.[0] ?? '.png';
}

/** Where the file of an address lies, or would lie. The server may have named another extension than the address. */
export async function getCacheFile(
  fileName: string | null | undefined,
  key: string,
): Promise<{ exists: boolean; path: string }> {
  const number = Math.abs(hashCode(key));
  const path = `${DeviceTypes.IMAGES_PATH}/${folderOf(key)}/${number}${extensionOf(fileName, key)}`;
  if (await exists(path)) return { exists: true, path };
  const other = await findOtherExtension(path);
  return { exists: other !== null, path: other ?? path };
}

async function fetchTo(path: string, url: string): Promise<string> {
  const { isText, headerMap } = await download({ url, path, timeout: TIMEOUT }).promise;
  if (isText) {
    await remove(path);
    throw new Error('The address holds a text.');
  }
  const extension =
    getExtensionFromContentDisposition(headerMap['Content-Disposition']) ||
    getExtensionFromMime(headerMap['Content-Type']) ||
    'png';
  if (path.endsWith(`.${extension}`)) return path;
  const renamed = path.replace(EXTENSION, `.${extension}`);
  await move(path, renamed);
  return renamed;
}

async function load(fileName: string | null | undefined, key: string): Promise<string | null> {
  try {
    const file = await getCacheFile(fileName, key);
    return `file://${file.exists ? file.path : await fetchTo(file.path, key)}`;
  } catch {
    // The next view that wants the picture tries again.
    return null;
  }
}

/** Other sites seldom let a page read their pictures, while the browser shows them by their addresses. */
const canBeKept = (url: string): boolean => /^https?:/i.test(url) && (!inBrowser || Client4.isServerUrl(url));

const running = perSession(() => new Map<string, Promise<string | null>>());

function normalise(uri: string): string {
  try {
    return new URL(uri).href;
  } catch {
    return uri;
  }
}

/**
 * Keeps what lies on the web in a file of the device and gives the file's address, or null when it could not be had.
 * An address that cannot be kept comes back as it is. Everybody who asks during a download gets its outcome.
 */
async function cache(
  fileName: string | null | undefined,
  uri: string,
  listener?: ImageListener,
): Promise<string | null> {
  const key = normalise(uri);
  let result: string | null = key;
  if (canBeKept(key)) {
    const own = running.current;
    const shared = own.get(key) ?? load(fileName, key).finally(() => own.delete(key));
    own.set(key, shared);
    result = await shared;
  }
  listener?.(result);
  return result;
}

export const ImageCache = { cache };

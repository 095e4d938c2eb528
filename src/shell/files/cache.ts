import { isAndroid } from '@/platform/device';
import { cacheDir, exists, list, mkdir, remove } from '@/platform/files';

/** Belongs to the system or to the icons, and is no file that somebody opened. */
const NOT_COUNTED = ['Cache.db', 'WebKit', 'WebView', 'vectorIcons'];

async function getFolderSize(folder: string): Promise<number> {
  let size = 0;
  for (const entry of await list(folder)) {
    if (NOT_COUNTED.some((name) => entry.path.includes(name))) continue;
    size += entry.type === 'directory' ? await getFolderSize(entry.path) : Number.parseInt(entry.size, 10);
  }
  return size;
}

export const getFileCacheSize = (): Promise<number> => getFolderSize(cacheDir);

export async function deleteFileCache(): Promise<true> {
  try {
    if (!(await exists(cacheDir))) return true;
    if (isAndroid) {
      const entries = await list(cacheDir);
      const removable = entries.filter(({ path }) => !path.includes('vectorIcons'));
      // The next person's files must not be removed with them.
      await Promise.allSettled(removable.map(({ path }) => remove(path)));
    } else {
      await remove(cacheDir);
      await mkdir(cacheDir);
    }
  } catch {
    // What could not be removed only takes room.
  }
  return true;
}

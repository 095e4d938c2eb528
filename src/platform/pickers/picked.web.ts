import { keepPicked } from '../files/store.web';
import type { PickedFile } from './types';

/** Gives a file that the page holds a lasting address and the facts that callers read. */
export async function toPickedFile(file: File): Promise<PickedFile> {
  const type = file.type || 'application/octet-stream';
  const [path, size] = await Promise.all([keepPicked(file, file.name), measure(file, type)]);
  return { uri: `file://${path}`, path, fileName: file.name, fileSize: file.size, type, ...size };
}

async function measure(file: File, type: string): Promise<{ width?: number; height?: number }> {
  if (!type.startsWith('image/') || typeof createImageBitmap === 'undefined') return {};
  try {
    const picture = await createImageBitmap(file);
    const size = { width: picture.width, height: picture.height };
    picture.close();
    return size;
  } catch {
    return {};
  }
}

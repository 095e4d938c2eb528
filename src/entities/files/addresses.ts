import { Client4 } from '@/client/client4';
import { DeviceTypes } from '@/client/constants/device';
import type { FileInfo } from '@/client/records';
import { type AnyFile, isDocument, isImage, isVideo } from '@/entities/files/kinds';
import { safeFileName } from '@/platform/files';

// --- On the server ---

export const getFileUrl = (fileId: string): string => Client4.getFileRoute(fileId);
export const getFileDownloadUrl = (fileId: string): string => `${getFileUrl(fileId)}?download=1`;
export const getFileThumbnailUrl = (fileId: string): string => `${getFileUrl(fileId)}/thumbnail`;
export const getFilePreviewUrl = (fileId: string): string => `${getFileUrl(fileId)}/preview`;

// --- On the device ---

const { DOCUMENTS_PATH, IMAGES_PATH, VIDEOS_PATH } = DeviceTypes;

/** Both come from the server and must not lead out of the directory. */
const PLAIN = /^[a-z0-9]+$/i;

export function getLocalFilePathFromFile(
  directory: string | null | undefined,
  file: AnyFile | null | undefined,
): string | null {
  if (!directory || !file?.id || !file.extension) return null;
  return PLAIN.test(file.id) && PLAIN.test(file.extension) ? `${directory}/${file.id}.${file.extension}` : null;
}

export function getLocalPath(file: AnyFile): string | null {
  if (file.localPath) return file.localPath;
  return getLocalFilePathFromFile(isVideo(file) ? VIDEOS_PATH : isImage(file) ? IMAGES_PATH : DOCUMENTS_PATH, file);
}

/** Where the device keeps its copy of a file. Other apps show a document by the name of its copy. */
export function getCopyPath(file: Pick<FileInfo, 'id' | 'name'> & AnyFile): string {
  const id = safeFileName(file.id);
  if (isDocument(file)) return `${DOCUMENTS_PATH}/${id}-${safeFileName(file.name)}`;
  return getLocalPath({ ...file, localPath: undefined }) ?? `${DOCUMENTS_PATH}/${id}`;
}

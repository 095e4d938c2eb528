import type { FileInfo } from '@/client/records';
import { getFilePreviewUrl, getFileUrl } from '@/entities/files/addresses';
import { type AnyFile, isGif, isPicture } from '@/entities/files/kinds';

/** A file as the viewer takes it: pictures know where they can be looked at. */
export type GalleryFile = FileInfo & { uri?: string; localPath?: string };

/** Whether the server has a file. It knows nothing of the pictures in texts. */
export const isFileInfo = (data: AnyFile): data is FileInfo => Boolean(data.id && data.name && data.mime_type);

/** Pictures stand first, and the viewer turns them in the same order. */
export function attachmentManifest<T extends GalleryFile>(files: readonly T[]) {
  return {
    imageAttachments: files.filter(isPicture),
    nonImageAttachments: files.filter((file) => !isPicture(file)),
  };
}

/** The preview of a GIF stands still. */
const getPictureUrl = (file: GalleryFile): string =>
  file.localPath || (isGif(file) ? getFileUrl(file.id) : getFilePreviewUrl(file.id));

export function buildGalleryFiles(files: readonly GalleryFile[]): GalleryFile[] {
  const { imageAttachments, nonImageAttachments } = attachmentManifest(files);
  return [...imageAttachments.map((file) => ({ ...file, uri: getPictureUrl(file) })), ...nonImageAttachments];
}

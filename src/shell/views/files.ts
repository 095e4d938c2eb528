/*
 * Covers what the app does with files: requests for their details and uploads, the cache on the
 * device, local paths, upload data, and how a file is classified, sized, linked and sorted. The
 * requests report to the store through actions, while most of the rest are plain functions over a
 * loosely shaped file. Local paths and upload data build on the same MIME type lookup as the
 * kinds. Emptying the cache never fails for the caller.
 */
import { FileTypes } from '@/client/action-types/posts';
import { batchActions } from '@/client/actions/batch';
import { bindClientFunc, failRequest } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { DeviceTypes } from '@/client/constants/device';
import { Files } from '@/client/constants/files';
import { General } from '@/client/constants/general';
import type { ClientConfig, FileInfo, UploadedFiles } from '@/client/records';
import type { FormBody } from '@/client/rest/rest-core';
import { compareTexts } from '@/entities/general/collation';
import { done, request } from '@/entities/request';
import { isAndroid } from '@/platform/device';
import { cacheDir, exists, list, mkdir, remove } from '@/platform/files';
import { afterLastDot, lookupMimeType } from '@/shell/views/mime-types';

/** A file of a post, of a draft, or just picked: each names its parts a little differently. */
export type AnyFile = {
  id?: string;
  name?: string | null;
  fileName?: string | null;
  path?: string | null;
  uri?: string;
  /**
   * When set, it is used as it stands, ahead of any path made from the id.
   */
  localPath?: string;
  extension?: string;
  /**
   * Preferred to the type field when both are set.
   */
  mime_type?: string;
  type?: string | null;
  has_preview_image?: boolean;
};

export type FileUploadData = { uri: string; name: string; type: string; extension: string };

// --- Actions ---

/** When this fails, the caller goes without the files. */
export const getFilesForPost = (postId: string): Thunk<true> =>
  done(
    request({
      call: () => Client4.getFileInfosForPost(postId),
      store: (files) => ({ type: FileTypes.RECEIVED_FILES_FOR_POST, data: files, postId }),
    }),
  );

/**
 * Reports the start, then either the stored files or the failure. It does not throw for a failed
 * request: the caller gets the error as the result, and the client ids in the failure action tell
 * which files it concerns.
 */
export const uploadFile =
  (
    channelId: string,
    rootId: string,
    clientIds: readonly string[],
    formData: FormBody,
    formBoundary?: string,
  ): Thunk<UploadedFiles> =>
  async (dispatch, getState) => {
    dispatch({ type: FileTypes.UPLOAD_FILES_REQUEST, data: {} });
    try {
      const answer = await Client4.uploadFile(formData, formBoundary);
      // The server lists files and client ids in the same order, so each file gets the id under
      // which this device knew it before.
      const data = answer.file_infos.map((file, index) => ({ ...file, clientId: answer.client_ids[index] }));
      // Batched, so that the files and the end of the request arrive together.
      dispatch(
        batchActions([
          { type: FileTypes.RECEIVED_UPLOAD_FILES, data, channelId, rootId },
          { type: FileTypes.UPLOAD_FILES_SUCCESS },
        ]),
      );
      return { data: answer };
    } catch (thrown) {
      const { error } = failRequest(thrown, dispatch, getState);
      dispatch({ type: FileTypes.UPLOAD_FILES_FAILURE, clientIds, channelId, rootId, error });
      return { error };
    }
  };

export const getFilePublicLink = (fileId: string) =>
  bindClientFunc({
    clientFunc: Client4.getFilePublicLink,
    onSuccess: FileTypes.RECEIVED_FILE_PUBLIC_LINK,
    params: [fileId],
  });

// --- Ids and the cache ---

const randomBelow = (limit: number) => Math.floor(Math.random() * limit);

/** Names something that only this device knows yet. */
export const generateId = (): string =>
  `uid${'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) =>
    (place === 'x' ? randomBelow(16) : 8 + randomBelow(4)).toString(16),
  )}`;

/** Belongs to the system or to the icons, and is no file that somebody opened. */
const NOT_COUNTED = ['Cache.db', 'WebKit', 'WebView', 'vectorIcons'];

/**
 * Adds up a folder with everything below it. Sizes come as text and are parsed before adding.
 */
async function getFolderSize(folder: string): Promise<number> {
  let size = 0;
  for (const entry of await list(folder)) {
    // Compares the whole path, so everything inside such a folder is left out as well.
    if (NOT_COUNTED.some((name) => entry.path.includes(name))) continue;
    size += entry.type === 'directory' ? await getFolderSize(entry.path) : Number.parseInt(entry.size, 10);
  }
  return size;
}

export const getFileCacheSize = (): Promise<number> => getFolderSize(cacheDir);

/**
 * Answers true even when something could not be removed, so that a sign-out waiting for it can go
 * on.
 */
export async function deleteFileCache(): Promise<true> {
  try {
    if (!(await exists(cacheDir))) return true;
    if (isAndroid) {
      const entries = await list(cacheDir);
      // The icons stay on Android, which is why the entries are removed one by one and not the
      // directory itself.
      const removable = entries.filter(({ path }) => !path.includes('vectorIcons'));
      // The next person's files must not be removed with them.
      await Promise.allSettled(removable.map(({ path }) => remove(path)));
    } else {
      await remove(cacheDir);
      // The directory went with its content and has to exist again for later files.
      await mkdir(cacheDir);
    }
  } catch {
    // What could not be removed only takes room.
  }
  return true;
}

const { DOCUMENTS_PATH, IMAGES_PATH, VIDEOS_PATH } = DeviceTypes;

/** Both come from the server and must not lead out of the directory. */
const PLAIN = /^[a-z0-9]+$/i;

/**
 * Gives null without a directory, an id or an extension. The id ab12 with the extension pdf
 * becomes ab12.pdf in the directory, while an id such as ../ab12 fails the pattern and gives null.
 */
export function getLocalFilePathFromFile(
  directory: string | null | undefined,
  file: AnyFile | null | undefined,
): string | null {
  if (!directory || !file?.id || !file.extension) return null;
  return PLAIN.test(file.id) && PLAIN.test(file.extension) ? `${directory}/${file.id}.${file.extension}` : null;
}

export function getLocalPath(file: AnyFile): string | null {
  if (file.localPath) return file.localPath;
  // Video is tested first, because a video with a preview image would pass as an image too.
  return getLocalFilePathFromFile(isVideo(file) ? VIDEOS_PATH : isImage(file) ? IMAGES_PATH : DOCUMENTS_PATH, file);
}

// --- Uploads ---

export function buildFileUploadData(file: AnyFile & { uri: string }): FileUploadData {
  // Empty names are skipped as well. The uri is always there, so a name is always found.
  const name = file.fileName || file.name || file.path || file.uri;
  const extension = afterLastDot(name);
  // Names a HEIC picture as a JPEG: IMG_1.HEIC becomes IMG_1.jpg with the type image/jpeg. The uri
  // is left alone.
  return /heic/i.test(extension)
    ? { uri: file.uri, name: name.replace(/heic/i, 'jpg'), type: 'image/jpeg', extension: 'JPG' }
    : { uri: file.uri, name, type: lookupMimeType(name), extension };
}

/** The file name of a multipart part, in the plain and in the extended form. */
export function encodeHeaderURIStringToUTF8(name: string): string {
  const encoded = encodeURIComponent(name);
  // Closes the first quote but leaves the second open, so the surrounding header has to supply the
  // opening and the final quote. For "a b.txt" both forms contain a%20b.txt.
  return `${encoded}"; filename*="utf-8''${encoded}`;
}

/**
 * In bytes: 52,428,800.
 */
const DEFAULT_MAX_FILE_SIZE = 50 * 1024 * 1024;

/**
 * The setting is text holding a number of bytes. The default applies when the config or the
 * setting is missing or empty.
 */
export const getAllowedServerMaxFileSize = (config: ClientConfig | null | undefined): number =>
  config?.MaxFileSize ? Number.parseInt(config.MaxFileSize, 10) : DEFAULT_MAX_FILE_SIZE;

// --- Kinds ---

export const SUPPORTED_DOCS_FORMAT = [
  'application/json',
  'application/msword',
  'application/pdf',
  'application/rtf',
  'application/vnd.ms-excel',
  'application/vnd.ms-powerpoint',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  'application/x-x509-ca-cert',
  'application/xml',
  'text/csv',
  'text/plain',
];

const PLAYABLE_VIDEOS = isAndroid
  ? ['video/3gpp', 'video/x-matroska', 'video/mp4', 'video/webm']
  : ['video/mp4', 'video/x-m4v', 'video/quicktime'];

/**
 * Cuts off parameters: "text/plain; charset=utf-8" becomes "text/plain". A file without any type
 * gives an empty string.
 */
const mimeTypeOf = (file: AnyFile | null | undefined) => (file?.mime_type || file?.type || '').split(';', 1)[0] ?? '';

export const isGif = (file: AnyFile | null | undefined): boolean => mimeTypeOf(file) === 'image/gif';
export const isDocument = (file: AnyFile | null | undefined): boolean =>
  SUPPORTED_DOCS_FORMAT.includes(mimeTypeOf(file));
/**
 * The name is consulted only when the file carries no type. The playable types differ between
 * Android and other platforms.
 */
export const isVideo = (file: AnyFile | null | undefined): boolean =>
  PLAYABLE_VIDEOS.includes(mimeTypeOf(file) || (file?.name ? lookupMimeType(file.name) : ''));
export const isImage = (file: AnyFile | null | undefined): boolean =>
  Boolean(file?.has_preview_image || isGif(file) || file?.type?.startsWith('image/'));

/**
 * Searched from top to bottom, so an extension found in two lists gets the kind that stands first.
 * The names here also make up the type below, and a new row extends it.
 */
const KINDS = [
  ['image', Files.IMAGE_TYPES],
  ['code', Files.CODE_TYPES],
  ['pdf', Files.PDF_TYPES],
  ['video', Files.VIDEO_TYPES],
  ['audio', Files.AUDIO_TYPES],
  ['spreadsheet', Files.SPREADSHEET_TYPES],
  ['text', Files.TEXT_TYPES],
  ['word', Files.WORD_TYPES],
  ['presentation', Files.PRESENTATION_TYPES],
  ['patch', Files.PATCH_TYPES],
] as const;

export type FileKind = (typeof KINDS)[number][0] | 'other';

export function getFileType(file: { extension?: string } | null | undefined): FileKind {
  const extension = file?.extension?.toLowerCase();
  // A missing extension matches no list and ends as other.
  return KINDS.find(([, extensions]) => extensions.some((known) => known === extension))?.[0] ?? 'other';
}

// --- Shown and asked for ---

export function getFormattedFileSize({ size }: { size: number }): string {
  // Must run from the largest unit to the smallest, since the first one that fits is taken.
  const units = [
    ['TB', 1024 ** 4],
    ['GB', 1024 ** 3],
    ['MB', 1024 ** 2],
    ['KB', 1024],
  ] as const;
  // The size has to exceed the unit: 1024 is shown as "1024 B" and 1025 as "1 KB". Fractions are
  // cut off, so 5,000,000 bytes give "4 MB".
  const fitting = units.find(([, bytes]) => size > bytes);
  return fitting ? `${Math.floor(size / fitting[1])} ${fitting[0]}` : `${size} B`;
}

export const getFileUrl = (fileId: string): string => Client4.getFileRoute(fileId);
export const getFileDownloadUrl = (fileId: string): string => `${getFileUrl(fileId)}?download=1`;
export const getFileThumbnailUrl = (fileId: string): string => `${getFileUrl(fileId)}/thumbnail`;
export const getFilePreviewUrl = (fileId: string): string => `${getFileUrl(fileId)}/preview`;

/** Sorts the given list itself: the oldest file first, then by name. */
export const sortFileInfos = <T extends Pick<FileInfo, 'create_at' | 'name'>>(
  files: T[] = [],
  locale: string = General.DEFAULT_LOCALE,
): T[] => files.sort((a, b) => a.create_at - b.create_at || compareTexts(locale, a.name, b.name));

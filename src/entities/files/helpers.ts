import { General } from '@/client/constants/general';
import type { ClientConfig, FileInfo } from '@/client/records';
import type { AnyFile } from '@/entities/files/kinds';
import { afterLastDot, lookupMimeType } from '@/entities/files/mime-types';
import { compareTexts } from '@/entities/general/collation';

export type FileUploadData = { uri: string; name: string; type: string; extension: string };

export function buildFileUploadData(file: AnyFile & { uri: string }): FileUploadData {
  const name = file.fileName || file.name || file.path || file.uri;
  const extension = afterLastDot(name);
  // Pickers turn such a picture into another format, yet still tell its old name. Browsers hand it over as it is.
  return /heic/i.test(extension) && (!file.type || file.type === 'image/jpeg')
    ? { uri: file.uri, name: name.replace(/heic/i, 'jpg'), type: 'image/jpeg', extension: 'JPG' }
    : { uri: file.uri, name, type: lookupMimeType(name), extension };
}

/** The file name of a multipart part, in the plain and in the extended form. */
export function encodeHeaderURIStringToUTF8(name: string): string {
  const encoded = encodeURIComponent(name);
  return `${encoded}"; filename*="utf-8''${encoded}`;
}

const DEFAULT_MAX_FILE_SIZE = 50 * 1024 * 1024;

export const getAllowedServerMaxFileSize = (config: ClientConfig | null | undefined): number =>
  config?.MaxFileSize ? Number.parseInt(config.MaxFileSize, 10) : DEFAULT_MAX_FILE_SIZE;

export function getFormattedFileSize({ size }: { size: number }): string {
  const units = [
    ['TB', 1024 ** 4],
    ['GB', 1024 ** 3],
    ['MB', 1024 ** 2],
    ['KB', 1024],
  ] as const;
  const fitting = units.find(([, bytes]) => size > bytes);
  return fitting ? `${Math.floor(size / fitting[1])} ${fitting[0]}` : `${size} B`;
}

/** Sorts the given list itself: the oldest file first, then by name. */
export const sortFileInfos = <T extends Pick<FileInfo, 'create_at' | 'name'>>(
  files: T[] = [],
  locale: string = General.DEFAULT_LOCALE,
): T[] => files.sort((a, b) => a.create_at - b.create_at || compareTexts(locale, a.name, b.name));

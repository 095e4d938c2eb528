import { Files } from '@/client/constants/files';
import { lookupMimeType } from '@/entities/files/mime-types';
import { isAndroid } from '@/platform/device';

/** A file of a post, of a draft, or just picked: each names its parts a little differently. */
export type AnyFile = {
  id?: string;
  name?: string | null;
  fileName?: string | null;
  path?: string | null;
  uri?: string;
  localPath?: string;
  extension?: string;
  mime_type?: string;
  type?: string | null;
  has_preview_image?: boolean;
};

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

const mimeTypeOf = (file: AnyFile | null | undefined) => (file?.mime_type || file?.type || '').split(';', 1)[0] ?? '';

export const isGif = (file: AnyFile | null | undefined): boolean => mimeTypeOf(file) === 'image/gif';
export const isDocument = (file: AnyFile | null | undefined): boolean =>
  SUPPORTED_DOCS_FORMAT.includes(mimeTypeOf(file));
export const isVideo = (file: AnyFile | null | undefined): boolean =>
  PLAYABLE_VIDEOS.includes(mimeTypeOf(file) || (file?.name ? lookupMimeType(file.name) : ''));
export const isImage = (file: AnyFile | null | undefined): boolean =>
  Boolean(file?.has_preview_image || isGif(file) || file?.type?.startsWith('image/'));
/** Documents and videos may come with a preview, but are not looked at as pictures. */
export const isPicture = (file: AnyFile | null | undefined): boolean =>
  isImage(file) && !isDocument(file) && !isVideo(file);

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
  return KINDS.find(([, extensions]) => extensions.some((known) => known === extension))?.[0] ?? 'other';
}

import { General } from '@/client/constants/general';
import { lookupMimeType } from '@/entities/files/mime-types';
import { forgetPicked } from '@/entities/files/picked';
import { stat } from '@/platform/files';
import type { PickedFile } from '@/platform/pickers/types';
import { MAX_FILE_COUNT } from '@/shell/chat/post-box';
import { flashMessage } from '@/shell/navigation/navigation';
import type { DraftPlace } from '@/store/state';

export type FileLimits = {
  maxFileSize: number;
  maxFileCount?: number;
  /** How many files there are already. */
  fileCount?: number;
  /** Empty when every type will do. */
  validMimeTypes?: readonly string[];
};

export type FileOwner = FileLimits & {
  /** Where they go. A picture can come only at the next start, when the phone has ended the app behind its camera. */
  draft?: DraftPlace;
  /** Gets the files once all of them may be attached. */
  uploadFiles: (files: PickedFile[]) => unknown;
  onShowFileMaxWarning?: () => void;
  onShowFileSizeWarning?: (fileName: string) => void;
  onShowUnsupportedMimeTypeWarning?: () => void;
};

/** One file that may not go holds back all. */
type CheckedFiles = { files: PickedFile[] } | { refused: 'count' | 'type' | 'size' | 'missing'; fileName: string };

/** Fills in what the picker left out, or answers null when the file is gone. */
async function describe(file: PickedFile): Promise<PickedFile | null> {
  const found =
    file.fileSize && file.fileName
      ? { size: file.fileSize, filename: file.fileName }
      : await stat(file.path || file.uri).catch(() => null);
  if (!found) return null;
  const fileName = file.fileName || found.filename;
  return { ...file, fileName, fileSize: found.size, type: file.type || lookupMimeType(fileName) };
}

export async function checkFiles(
  picked: readonly PickedFile[],
  { maxFileSize, maxFileCount = MAX_FILE_COUNT, fileCount = 0, validMimeTypes = [] }: FileLimits,
): Promise<CheckedFiles> {
  if (fileCount + picked.length > maxFileCount) return { refused: 'count', fileName: '' };
  const files: PickedFile[] = [];
  for (const one of picked) {
    const file = await describe(one);
    const { fileName } = file ?? one;
    if (!file) return { refused: 'missing', fileName };
    if (validMimeTypes.length && !validMimeTypes.includes(file.type)) return { refused: 'type', fileName };
    if (file.fileSize > maxFileSize) return { refused: 'size', fileName };
    files.push(file);
  }
  return { files };
}

export const showFileError = (error: string): void =>
  flashMessage(General.FEEDBACK_TYPES.ERROR, undefined, error, 'mobile.flash_message.oops');

/** Hands files to their owner, or tells what speaks against them before anything is sent. */
export async function offerFiles(picked: readonly PickedFile[], owner: FileOwner): Promise<void> {
  const checked = await checkFiles(picked, owner);
  if ('files' in checked) {
    owner.uploadFiles(checked.files);
    return;
  }
  void forgetPicked(picked);
  if (checked.refused === 'count') owner.onShowFileMaxWarning?.();
  else if (checked.refused === 'size') owner.onShowFileSizeWarning?.(checked.fileName);
  else if (checked.refused === 'type') owner.onShowUnsupportedMimeTypeWarning?.();
  else showFileError(checked.fileName);
}

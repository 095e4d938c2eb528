import { FileTypes } from '@/client/action-types/posts';
import { ViewTypes } from '@/client/constants/views';
import type { Dict, FileInfo } from '@/client/records';
import type { With } from '@/store/reducers/create';
import { change, keep } from '@/store/reducers/lists';
import { put } from '@/store/reducers/maps';
import { assign } from '@/store/reducers/records';
import type { DraftEntry, DraftFile, DraftPlace } from '@/store/state';

type Drafts = Dict<DraftEntry>;

type OneFile = With<{ clientId: string }>;

const emptyDraft: DraftEntry = { draft: '', cursorPosition: 0, files: [] };

/** Changes the entry of a place; a place without one is taken as empty. */
export function editDraft(drafts: Drafts, key: string, members: Partial<DraftEntry>): Drafts {
  const entry = drafts[key] ?? emptyDraft;
  const next = assign(entry, members);
  return next === entry ? drafts : put(drafts, key, next);
}

/** Opening a place gives it an entry. */
export function openDraft(drafts: Drafts, key: string): Drafts {
  return !key || drafts[key] ? drafts : put(drafts, key, emptyDraft);
}

/** The cases for attached files. `keyOf` answers nothing when the place belongs to the other kind of draft. */
export function draftFiles(keyOf: (place: DraftPlace) => string | undefined) {
  const files =
    <Action extends object>(next: (files: DraftFile[], action: With<Action>) => DraftFile[]) =>
    (drafts: Drafts, action: With<Action & DraftPlace>): Drafts => {
      const key = keyOf(action);
      return key ? editDraft(drafts, key, { files: next(drafts[key]?.files ?? [], action) }) : drafts;
    };

  return {
    // The action calls the new files themselves `clientIds`.
    [ViewTypes.SET_TEMP_UPLOAD_FILES_FOR_POST_DRAFT]: files((held, { clientIds }: With<{ clientIds: DraftFile[] }>) => [
      ...held,
      ...clientIds.map((file) => ({ ...file, loading: true })),
    ]),
    [ViewTypes.RETRY_UPLOAD_FILE_FOR_POST]: files((held, { clientId }: OneFile) =>
      change(held, (file) => (file.clientId === clientId ? { ...file, loading: true, failed: false } : file)),
    ),
    [FileTypes.RECEIVED_UPLOAD_FILES]: files((held, { data }: With<{ data: FileInfo[] }>) =>
      change(held, (file) => {
        const uploaded = data.find((info) => info.clientId === file.clientId);
        return uploaded ? { ...uploaded, clientId: file.clientId, localPath: file.localPath, loading: false } : file;
      }),
    ),
    [FileTypes.UPLOAD_FILES_FAILURE]: files((held, { clientIds }: With<{ clientIds: readonly string[] }>) =>
      change(held, (file) => (clientIds.includes(file.clientId) ? { ...file, loading: false, failed: true } : file)),
    ),
    [ViewTypes.CLEAR_FILES_FOR_POST_DRAFT]: files((held) => keep(held, () => false)),
    [ViewTypes.CLEAR_FAILED_FILES_FOR_POST_DRAFT]: files((held) => keep(held, (file) => !file.failed)),
    [ViewTypes.REMOVE_FILE_FROM_POST_DRAFT]: files((held, { clientId }: OneFile) =>
      keep(held, (file) => file.clientId !== clientId),
    ),
    [ViewTypes.REMOVE_LAST_FILE_FROM_POST_DRAFT]: files((held) => (held.length ? held.slice(0, -1) : held)),
  };
}

import { FileTypes } from '@/client/action-types/posts';
import type { PlainThunk } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import type { FileInfo } from '@/client/records';
import { getCurrentChannelId } from '@/entities/users/base';
import { userTyping as tellTyping } from '@/shell/live/typing';
import { type AnyFile, buildFileUploadData, generateId } from '@/shell/views/files';
import type { DraftFile } from '@/store/state';

/** Without a root id the channel's own draft is meant. */
type RootId = string | undefined;
type Picked = AnyFile & { uri: string; height?: number; width?: number };

// --- Files ---

function toDraftFile(file: Picked): DraftFile {
  const { name, type, extension } = buildFileUploadData(file);
  const { uri, height, width } = file;
  return { clientId: generateId(), localPath: uri, name, type, extension, height, width };
}

/** Adds files to the draft. Whoever shows them uploads them. */
export const initUploadFiles =
  (files: readonly Picked[], rootId?: string): PlainThunk =>
  (dispatch, getState) => {
    dispatch({
      type: ViewTypes.SET_TEMP_UPLOAD_FILES_FOR_POST_DRAFT,
      clientIds: files.map(toDraftFile),
      channelId: getCurrentChannelId(getState()),
      rootId,
    });
  };

export const retryFileUpload =
  ({ clientId }: Pick<DraftFile, 'clientId'>, rootId?: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const channelId = getCurrentChannelId(getState());
    dispatch({ type: ViewTypes.RETRY_UPLOAD_FILE_FOR_POST, clientId, channelId, rootId });
  };

export const uploadComplete = (data: FileInfo[], channelId: string, rootId: RootId) => ({
  type: FileTypes.RECEIVED_UPLOAD_FILES,
  data,
  channelId,
  rootId,
});

export const uploadFailed = (clientIds: string[], channelId: string, rootId: RootId, error?: unknown) => ({
  type: FileTypes.UPLOAD_FILES_FAILURE,
  clientIds,
  channelId,
  rootId,
  error,
});

const onPlace = (type: string) => (channelId: string, rootId?: string) => ({ type, channelId, rootId });

export const handleClearFiles = onPlace(ViewTypes.CLEAR_FILES_FOR_POST_DRAFT);
export const handleClearFailedFiles = onPlace(ViewTypes.CLEAR_FAILED_FILES_FOR_POST_DRAFT);
export const handleRemoveLastFile = onPlace(ViewTypes.REMOVE_LAST_FILE_FROM_POST_DRAFT);

export const handleRemoveFile = (clientId: string, channelId: string, rootId?: string) => ({
  type: ViewTypes.REMOVE_FILE_FROM_POST_DRAFT,
  clientId,
  channelId,
  rootId,
});

// --- The text of a thread's draft ---

export const handleCommentDraftChanged =
  (rootId: string, draft: string): PlainThunk =>
  (dispatch, getState) => {
    if (getState().views.thread.drafts[rootId]?.draft !== draft) {
      dispatch({ type: ViewTypes.COMMENT_DRAFT_CHANGED, rootId, draft });
    }
  };

export const handleCommentDraftSelectionChanged = (rootId: string, cursorPosition: number) => ({
  type: ViewTypes.COMMENT_DRAFT_SELECTION_CHANGED,
  rootId,
  cursorPosition,
});

// --- Typing ---

export const userTyping =
  (channelId: string, parentId = ''): PlainThunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const state = getState();
    if (state.websocket.connected) tellTyping(state, channelId, parentId);
  };

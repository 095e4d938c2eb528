import type { PlainThunk } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import { generateId } from '@/common/generate-id';
import { buildFileUploadData } from '@/entities/files/helpers';
import type { AnyFile } from '@/entities/files/kinds';
import { handlePostDraftChanged } from '@/shell/chat/channel';
import { addToDraft } from '@/shell/chat/drafts';
import { userTyping as tellTyping } from '@/shell/live/typing';
import type { DraftFile, DraftPlace } from '@/store/state';

// Each of them names the draft that it changes, whatever channel is open.

type Picked = AnyFile & { uri: string; height?: number; width?: number };

// --- Files ---

function toDraftFile(file: Picked): DraftFile {
  const { name, type, extension } = buildFileUploadData(file);
  const { uri, height, width } = file;
  return { clientId: generateId(), localPath: uri, name, type, extension, height, width };
}

/** Adds files to the draft. Whoever shows them uploads them. */
export const initUploadFiles = (place: DraftPlace, files: readonly Picked[]) => ({
  ...place,
  type: ViewTypes.SET_TEMP_UPLOAD_FILES_FOR_POST_DRAFT,
  clientIds: files.map(toDraftFile),
});

export const retryFileUpload = (place: DraftPlace, { clientId }: Pick<DraftFile, 'clientId'>) => ({
  ...place,
  type: ViewTypes.RETRY_UPLOAD_FILE_FOR_POST,
  clientId,
});

export const handleRemoveFile = (place: DraftPlace, clientId: string) => ({
  ...place,
  type: ViewTypes.REMOVE_FILE_FROM_POST_DRAFT,
  clientId,
});

const onPlace =
  <Type extends string>(type: Type) =>
  (place: DraftPlace) => ({ ...place, type });

export const handleClearFiles = onPlace(ViewTypes.CLEAR_FILES_FOR_POST_DRAFT);
export const handleClearFailedFiles = onPlace(ViewTypes.CLEAR_FAILED_FILES_FOR_POST_DRAFT);
export const handleRemoveLastFile = onPlace(ViewTypes.REMOVE_LAST_FILE_FROM_POST_DRAFT);

// --- Text ---

export const handleCommentDraftChanged =
  ({ rootId = '' }: DraftPlace, draft: string): PlainThunk =>
  (dispatch, getState) => {
    if (getState().views.thread.drafts[rootId]?.draft !== draft) {
      dispatch({ type: ViewTypes.COMMENT_DRAFT_CHANGED, rootId, draft });
    }
  };

/** The change itself, for those who make it together with others. */
export const draftTextChanged = ({ channelId, rootId }: DraftPlace, draft: string) =>
  rootId
    ? { type: ViewTypes.COMMENT_DRAFT_CHANGED, rootId, draft }
    : { type: ViewTypes.POST_DRAFT_CHANGED, channelId, draft };

export const handleCommentDraftSelectionChanged = ({ rootId }: DraftPlace, cursorPosition: number) => ({
  type: ViewTypes.COMMENT_DRAFT_SELECTION_CHANGED,
  rootId,
  cursorPosition,
});

export const changeDraft = (place: DraftPlace, draft: string): PlainThunk =>
  place.rootId ? handleCommentDraftChanged(place, draft) : handlePostDraftChanged(place.channelId, draft);

/** Puts what the server will never take back into a draft. */
export const takeBack =
  (place: DraftPlace, message: string, files: readonly DraftFile[]): PlainThunk =>
  (dispatch, getState) =>
    void dispatch(addToDraft(getState(), place, message, files));

// --- Typing ---

export const userTyping =
  ({ channelId, rootId = '' }: DraftPlace): PlainThunk<Promise<void>> =>
  async (_dispatch, getState) => {
    const state = getState();
    if (state.websocket.connected) tellTyping(state, channelId, rootId);
  };

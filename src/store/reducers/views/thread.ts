import { PostTypes } from '@/client/action-types/posts';
import { ViewTypes } from '@/client/constants/views';
import type { Dict } from '@/client/records';
import { combine, keyReducer } from '@/store/reducers/create';
import { draftFiles, editDraft, openDraft } from '@/store/reducers/views/drafts';
import type { DraftEntry, ThreadViewState } from '@/store/state';

export const thread = combine<ThreadViewState>({
  /** By root post, or by a key of `shell/chat/drafts.ts` for what is written elsewhere. */
  drafts: keyReducer<Dict<DraftEntry>>(
    {},
    {
      [ViewTypes.COMMENT_DRAFT_CHANGED]: (state, { rootId, draft, bulletin }) =>
        rootId ? editDraft(state, rootId, bulletin ? { draft, bulletin } : { draft }) : state,
      [ViewTypes.SET_COMMENT_DRAFT]: (state, { rootId, draft, files }) =>
        rootId ? editDraft(state, rootId, { draft, cursorPosition: 0, files }) : state,
      [ViewTypes.COMMENT_DRAFT_SELECTION_CHANGED]: (state, { rootId, cursorPosition }) =>
        rootId ? editDraft(state, rootId, { cursorPosition }) : state,
      [PostTypes.RECEIVED_POST_SELECTED]: (state, { data }) => openDraft(state, data),
      ...draftFiles(({ rootId }) => rootId),
    },
  ),
});

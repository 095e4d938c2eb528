import type { StoreAction } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import { getDraft } from '@/shell/chat/selectors';
import type { DraftFile, DraftPlace, StoreState } from '@/store/state';

/** A bulletin has no channel before its topic is chosen, so its draft stands among those of the threads. */
export const NEW_BULLETIN = 'new-bulletin';

/** Puts words and files into a draft, before what has been written there since. */
export function addToDraft(
  state: StoreState,
  place: DraftPlace,
  message: string,
  files: readonly DraftFile[],
): StoreAction {
  const since = getDraft(state, place);
  return {
    ...place,
    type: place.rootId ? ViewTypes.SET_COMMENT_DRAFT : ViewTypes.SET_POST_DRAFT,
    draft: [message, since.draft].filter(Boolean).join('\n'),
    files: [...files, ...since.files],
  };
}

/** Moves words and files from one draft into another, before what is there. */
export function moveDraft(state: StoreState, from: DraftPlace, to: DraftPlace): StoreAction[] {
  const { draft, files } = getDraft(state, from);
  if (!draft && !files.length) return [];
  return [
    addToDraft(state, to, draft, files),
    { ...from, type: from.rootId ? ViewTypes.SET_COMMENT_DRAFT : ViewTypes.SET_POST_DRAFT, draft: '', files: [] },
  ];
}

import type { StoreAction } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import { getPost } from '@/entities/posts/selectors';
import { getDraft, getThreadDraft } from '@/shell/chat/selectors';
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

/**
 * An answer that ends unsent stays in the text box: it goes to the draft that this shows from then on, that of the next
 * answer or of the channel.
 */
export function passOnAnswer(state: StoreState, rootId: string, nextRootId?: string): StoreAction[] {
  const channelId = getPost(state, rootId)?.channel_id;
  const { draft, files } = getThreadDraft(state, rootId);
  if (!channelId || !(draft || files.length)) return [];
  return [
    addToDraft(state, { channelId, rootId: nextRootId }, draft, files),
    { type: ViewTypes.SET_COMMENT_DRAFT, rootId, draft: '', files: [] },
  ];
}

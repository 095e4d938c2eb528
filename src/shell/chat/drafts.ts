import type { StoreAction } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import type { PostRecord } from '@/client/records';
import { getAllPosts } from '@/entities/posts/selectors';
import { getDraft } from '@/shell/chat/selectors';
import type { DraftFile, DraftPlace, StoreState } from '@/store/state';

/** A bulletin has no channel before its topic is chosen, so its draft stands among those of the threads. */
export const NEW_BULLETIN = 'new-bulletin';

/** So do the new words of a message that is being changed. Once it has been changed elsewhere they are out of date. */
export const getEditKey = ({ id, edit_at }: PostRecord): string => `edit-${id}-${edit_at}`;

/** And what was written about a company and not sent yet. */
export const getReviewKey = (teamId: string): string => `review-${teamId}`;

/** Puts words and files in place of what a draft holds. Without any it is emptied. */
export const setDraft = (place: DraftPlace, draft = '', files: DraftFile[] = []): StoreAction => ({
  ...place,
  type: place.rootId ? ViewTypes.SET_COMMENT_DRAFT : ViewTypes.SET_POST_DRAFT,
  draft,
  files,
});

/** Puts words and files into a draft, before what has been written there since. */
export function addToDraft(
  state: StoreState,
  place: DraftPlace,
  message: string,
  files: readonly DraftFile[],
): StoreAction {
  const since = getDraft(state, place);
  return setDraft(place, [message, since.draft].filter(Boolean).join('\n'), [...files, ...since.files]);
}

/** A channel that is closed to the user takes its messages along, but not its draft: what could not be sent goes there. */
export function keepFailed(state: StoreState, channelId: string): StoreAction[] {
  const failed = Object.values(getAllPosts(state)).flatMap((post) =>
    post?.failed && post.channel_id === channelId && post.message ? post : [],
  );
  // After a start the newest one is the first.
  const words = failed.sort((a, b) => a.create_at - b.create_at).map(({ message }) => message);
  return words.length ? [addToDraft(state, { channelId }, words.join('\n'), [])] : [];
}

/** Moves words and files from one draft into another, before what is there. */
export function moveDraft(state: StoreState, from: DraftPlace, to: DraftPlace): StoreAction[] {
  const { draft, files } = getDraft(state, from);
  return draft || files.length ? [addToDraft(state, to, draft, files), setDraft(from)] : [];
}

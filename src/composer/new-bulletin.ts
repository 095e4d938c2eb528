import type { PlainThunk } from '@/client/actions/types';
import { ViewTypes } from '@/client/constants/views';
import type { ChannelRecord } from '@/client/records';
import { getChannelOrTopic } from '@/entities/channels/selectors';
import { getThreadDraft } from '@/shell/chat/selectors';
import type { DraftFile, StoreState } from '@/store/state';

/** A bulletin has no channel before its topic is chosen, so its draft stands among those of the threads. */
export const NEW_BULLETIN = 'new-bulletin';

/** Keeps what the server refused for the next opening of the composer. */
export const keepRefusedBulletin = (title: string, message: string, topicId: string, files: DraftFile[] = []) => ({
  type: ViewTypes.COMMENT_DRAFT_CHANGED,
  rootId: NEW_BULLETIN,
  draft: message,
  bulletin: { title, topicId, files },
});

export const forgetRefusedBulletin = () => keepRefusedBulletin('', '', '');

export const beginWithFiles = (files: DraftFile[]) => ({
  type: ViewTypes.SET_COMMENT_DRAFT,
  rootId: NEW_BULLETIN,
  draft: '',
  files,
});

type RefusedBulletin = { title: string; message: string; topic?: ChannelRecord; files: DraftFile[] };

export function getRefusedBulletin(state: StoreState): RefusedBulletin {
  const { draft, bulletin } = getThreadDraft(state, NEW_BULLETIN);
  const { title = '', topicId = '', files = [] } = bulletin ?? {};
  return { title, message: draft, topic: getChannelOrTopic(state, topicId), files };
}

/** Keeps what was refused at another try, before what is kept already. */
export const takeBackBulletin =
  (title: string, message: string, topicId: string, files: DraftFile[]): PlainThunk =>
  (dispatch, getState) => {
    const kept = getRefusedBulletin(getState());
    const text = [message, kept.title, kept.message].filter(Boolean).join('\n');
    dispatch(keepRefusedBulletin(title, text, topicId, [...files, ...kept.files]));
  };

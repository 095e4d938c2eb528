import { ViewTypes } from '@/client/constants/views';
import type { ChannelRecord } from '@/client/records';
import { getChannelOrTopic } from '@/entities/channels/selectors';
import { getThreadDraft } from '@/shell/chat/selectors';
import type { StoreState } from '@/store/state';

/** A bulletin has no channel before its topic is chosen, so its draft stands among those of the threads. */
export const NEW_BULLETIN = 'new-bulletin';

/** Keeps what the server refused for the next opening of the composer. */
export const keepRefusedBulletin = (title: string, message: string, topicId: string) => ({
  type: ViewTypes.COMMENT_DRAFT_CHANGED,
  rootId: NEW_BULLETIN,
  draft: message,
  bulletin: { title, topicId },
});

export const forgetRefusedBulletin = () => keepRefusedBulletin('', '', '');

export function getRefusedBulletin(state: StoreState): { title: string; message: string; topic?: ChannelRecord } {
  const { draft, bulletin } = getThreadDraft(state, NEW_BULLETIN);
  const { title = '', topicId = '' } = bulletin ?? {};
  return { title, message: draft, topic: getChannelOrTopic(state, topicId) };
}

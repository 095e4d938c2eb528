import { WebsocketEvents } from '@/client/constants/websocket-events';
import { perSession } from '@/common/per-session';
import { getCurrentChannelId, getCurrentUserId, getUsers } from '@/entities/base';
import { getCurrentChannelStats } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { getProfilesByIds } from '@/entities/users/profiles';
import { getStatusForUserId } from '@/entities/users/selectors';
import { getStatusesByIds } from '@/entities/users/statuses';
import { type EventAction, textOf } from '@/shell/live/frame';
import { WebSocketClient } from '@/shell/live/websocket-client';
import type { StoreState } from '@/store/state';

const getInterval = (state: StoreState): number =>
  Number.parseInt(getConfig(state).TimeBetweenUserTypingUpdatesMilliseconds ?? '', 10);

export const handleUserTypingEvent: EventAction = (frame) => async (dispatch, getState) => {
  const state = getState();
  const { channel_id } = frame.broadcast;
  if (channel_id !== getCurrentChannelId(state)) return { data: true };

  const userId = textOf(frame, 'user_id');
  const data = { id: channel_id + textOf(frame, 'parent_id'), userId, now: Date.now() };
  dispatch({ type: WebsocketEvents.TYPING, data });
  // The time in it spares whoever has gone on typing.
  setTimeout(() => {
    if (getState().entities.typing[data.id]) dispatch({ type: WebsocketEvents.STOP_TYPING, data });
  }, getInterval(state));

  if (!getUsers(state)[userId] && userId !== getCurrentUserId(state)) void dispatch(getProfilesByIds([userId]));
  if (getStatusForUserId(state, userId) !== 'online') void dispatch(getStatusesByIds([userId]));
  return { data: true };
};

const last = perSession(() => ({ sentAt: 0 }));

/** Tells the others that the user is writing, but not too often and not in crowded channels. */
export function userTyping(state: StoreState, channelId: string, parentId: string): void {
  const { EnableUserTypingMessages, MaxNotificationsPerChannel } = getConfig(state);
  const members = getCurrentChannelStats(state)?.member_count ?? 0;
  const now = Date.now();
  if (
    now - last.current.sentAt > getInterval(state) &&
    members < Number.parseInt(MaxNotificationsPerChannel ?? '', 10) &&
    EnableUserTypingMessages === 'true'
  ) {
    WebSocketClient.userTyping(channelId, parentId);
    last.current.sentAt = now;
  }
}

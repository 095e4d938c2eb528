import { NotificationTypes } from '@/client/action-types/posts';
import { UserTypes } from '@/client/action-types/users';
import type { ActivityNotification, Dict } from '@/client/records';
import { notificationListToMap } from '@/common/list-maps';
import { keepSame, keyReducer, type Reducer } from '@/store/reducers/create';
import { put } from '@/store/reducers/maps';
import type { NotificationsState } from '@/store/state';

type List = Dict<ActivityNotification>;

let showBadge: (visible: boolean) => void = () => {};

/** Registers what shows the dot on the tab of the notifications; it is called while an action is reduced. */
export function registerNotificationBadge(show: (visible: boolean) => void): void {
  showBadge = show;
}

const list = keyReducer<List>(
  {},
  {
    [NotificationTypes.RECEIVED_NOTIFICATION]: (state, { data }) => (data ? notificationListToMap(data) : state),
    // A record that is held may have been read since this copy was made.
    [NotificationTypes.ADDED_NOTIFICATION]: (state, { data }) => (data ? { [data.id]: data, ...state } : state),
    [NotificationTypes.UPDATED_NOTIFICATION]: (state, { data }) => (data ? put(state, data.id, data) : state),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  },
);

const seen = keyReducer<number>(0, {
  [NotificationTypes.SEEN_NOTIFICATIONS]: (_, { data }) => data,
  [UserTypes.LOGOUT_SUCCESS]: 'initial',
});

/** Counts the unread ones, and shows the dot for one that was not unread before. With the last one the dot goes. */
function countUnread(next: List, before: List = {}): number {
  const unread = Object.values(next).filter(({ is_read }) => !is_read);
  const isNews = ({ id }: ActivityNotification) => !before[id] || before[id].is_read;
  if (unread.some(isNews)) showBadge(true);
  else if (!unread.length && Object.values(before).some(({ is_read }) => !is_read)) showBadge(false);
  return unread.length;
}

/** The count is that of the list, wherever its notifications were read. */
export const notifications: Reducer<NotificationsState, Partial<NotificationsState>> = (state, action) => {
  const before = state?.notifications;
  const next = list(before, action);
  const unreadCount = before === next ? state?.unreadCount : countUnread(next, before);
  const seenUntil = seen(state?.seenUntil, action);
  return keepSame<NotificationsState>(state, { notifications: next, unreadCount: unreadCount ?? 0, seenUntil });
};

import { NotificationTypes } from '@/client/action-types/posts';
import { UserTypes } from '@/client/action-types/users';
import type { ActivityNotification, Dict } from '@/client/records';
import { notificationListToMap } from '@/common/list-maps';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { put } from '@/store/reducers/maps';
import type { NotificationsState } from '@/store/state';

type OneNotification = With<{ data?: ActivityNotification }>;

let showBadge: (visible: boolean) => void = () => {};

/** Registers what shows the dot on the tab of the notifications; it is called while an action is reduced. */
export function registerNotificationBadge(show: (visible: boolean) => void): void {
  showBadge = show;
}

export const notifications = combine<NotificationsState>({
  notifications: keyReducer<Dict<ActivityNotification>>(
    {},
    {
      [NotificationTypes.RECEIVED_NOTIFICATION]: (state, { data }: With<{ data?: ActivityNotification[] }>) =>
        data ? notificationListToMap(data) : state,
      // A record that is held may have been read since this copy was made.
      [NotificationTypes.ADDED_NOTIFICATION]: (state, { data }: OneNotification) =>
        data ? { [data.id]: data, ...state } : state,
      [NotificationTypes.UPDATED_NOTIFICATION]: (state, { data }: OneNotification) =>
        data ? put(state, data.id, data) : state,
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  unreadCount: keyReducer<number>(0, {
    ...each<number>(
      [NotificationTypes.ADDED_NOTIFICATION, NotificationTypes.UPDATED_NOTIFICATION],
      (count, { data }: OneNotification) => {
        if (!data) {
          return count;
        }
        if (data.is_read) {
          return Math.max(0, count - 1);
        }
        showBadge(true);
        return count + 1;
      },
    ),
    [UserTypes.LOGOUT_SUCCESS]: 'initial',
  }),
});

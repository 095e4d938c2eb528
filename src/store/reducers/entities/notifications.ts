import { combine, keyReducer } from '@/store/reducers/create';
import type { NotificationsState } from '@/store/state';

export const notifications = combine<NotificationsState>({
  notifications: keyReducer<NotificationsState['notifications']>({}, {}),
  unreadCount: keyReducer<NotificationsState['unreadCount']>(0, {}),
});

import { NotificationTypes } from '@/client/action-types/posts';
import { bindClientFunc } from '@/client/actions/helpers';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { ActivityNotification } from '@/client/records';
import { onlyLog, request } from '@/entities/request';

export const getNotifications = (page = 0, perPage: number = General.PAGE_SIZE_DEFAULT) =>
  bindClientFunc({
    clientFunc: Client4.getNotifications,
    onRequest: NotificationTypes.GET_NOTIFICATION_REQUEST,
    onSuccess: [NotificationTypes.GET_NOTIFICATION_SUCCESS, NotificationTypes.RECEIVED_NOTIFICATION],
    onFailure: NotificationTypes.GET_NOTIFICATION_FAILURE,
    params: [page, perPage],
  });

export const readNotification = (notificationId: string): Thunk<ActivityNotification> =>
  request({
    call: () => Client4.readNotification(notificationId),
    store: (notification) => ({ type: NotificationTypes.UPDATED_NOTIFICATION, data: notification }),
    fail: onlyLog,
  });

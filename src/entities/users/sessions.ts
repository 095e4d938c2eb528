import { UserTypes } from '@/client/action-types/users';
import { Client4 } from '@/client/client4';
import { request } from '@/entities/request';

export const getSessions = (userId: string) =>
  request({
    call: () => Client4.getSessions(userId),
    store: (sessions) => ({ type: UserTypes.RECEIVED_SESSIONS, data: sessions }),
  });

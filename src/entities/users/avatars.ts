import { AvatarTypes } from '@/client/action-types/users';
import { Client4 } from '@/client/client4';
import type { AvatarRecord } from '@/client/records';
import { onlyLog, request } from '@/entities/request';
import type { StoreState } from '@/store/state';

/** The pictures that the server has for people who take none of themselves. */
export const selectAvatars = (state: StoreState): AvatarRecord[] => state.entities.avatars.avatars;

export const getAvatars = () =>
  request({
    call: () => Client4.getAvatarList(),
    store: (avatars) => ({ type: AvatarTypes.RECEIVED_AVATARS, data: avatars }),
    fail: onlyLog,
  });

import { AvatarTypes, UserTypes } from '@/client/action-types/users';
import type { AvatarRecord } from '@/client/records';
import { combine, each, keyReducer } from '@/store/reducers/create';
import type { AvatarsState } from '@/store/state';

export const avatars = combine<AvatarsState>({
  avatars: keyReducer<AvatarRecord[]>([], {
    [AvatarTypes.RECEIVED_AVATARS]: (_, { data }) => data,
    ...each<AvatarRecord[]>([AvatarTypes.CLEAR_AVATARS, UserTypes.LOGOUT_SUCCESS], 'initial'),
  }),
});

import { UserTypes } from '@/client/action-types/users';
import type { UserRecord } from '@/client/records';

// How users get into the store, whoever has received them.

/** Makes the user the current one. */
export const receivedMe = (user: UserRecord) => ({ type: UserTypes.RECEIVED_ME, data: user });
export const receivedProfile = (user: UserRecord) => ({ type: UserTypes.RECEIVED_PROFILE, data: user });
export const receivedProfiles = (users: readonly UserRecord[]) => ({
  type: UserTypes.RECEIVED_PROFILES_LIST,
  data: users,
});

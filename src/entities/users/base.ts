import type { ChannelMembership, Dict, UserRecord } from '@/client/records';
import type { StoreState } from '@/store/state';

// What the selectors of all areas start from. This file knows no other area, so that they can all read it.

export const getCurrentUserId = (state: StoreState): string => state.entities.users.currentUserId;
export const getUsers = (state: StoreState): Dict<UserRecord> => state.entities.users.profiles;
export const getCurrentUser = (state: StoreState): UserRecord | undefined => getUsers(state)[getCurrentUserId(state)];

export const getCurrentChannelId = (state: StoreState): string => state.entities.channels.currentChannelId;
export const getMyChannelMemberships = (state: StoreState): Dict<ChannelMembership> =>
  state.entities.channels.myMembers;
export const getMyCurrentChannelMembership = (state: StoreState): ChannelMembership | null =>
  getMyChannelMemberships(state)[getCurrentChannelId(state)] ?? null;

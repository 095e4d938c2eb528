import { ChannelTypes } from '@/client/action-types/channels';
import { UserTypes } from '@/client/action-types/users';
import type { ActionOf } from '@/client/actions/types';
import type { Dict } from '@/client/records';
import { keyReducer, type With } from '@/store/reducers/create';
import { addIds, removeIdEverywhere, removeIds } from '@/store/reducers/id-sets';
import type { IdSets } from '@/store/state';

/** A team or channel and one of its users. */
type One = With<{ data: { id: string; user_id: string } }>;
type List = With<{ id: string; data?: readonly { id: string }[] }>;
type Keys = With<{ id: string; data: Dict<unknown> }>;
type ChannelUser = With<{ data: { channel_id: string; user_id: string } }>;
/** The members of several channels, as they are asked for together. */
type BatchedProfiles = ActionOf<'RECEIVED_BATCHED_PROFILES_IN_CHANNEL'>;

const idsOf = (users: readonly { id: string }[]) => users.map((user) => user.id);

const addOne = (sets: IdSets, { data }: One) => addIds(sets, data.id, [data.user_id]);
const addList = (sets: IdSets, { id, data }: List) => (data ? addIds(sets, id, idsOf(data)) : sets);
const addKeys = (sets: IdSets, { id, data }: Keys) => addIds(sets, id, Object.keys(data));
const replaceList = (sets: IdSets, { id, data }: List) => (data ? { ...sets, [id]: new Set(idsOf(data)) } : sets);
const removeOne = (sets: IdSets, { data }: One) => removeIds(sets, data.id, [data.user_id]);
const removeList = (sets: IdSets, { id, data }: List) => (data ? removeIds(sets, id, idsOf(data)) : sets);
/** Takes the users of a loaded list out of the opposite set, where there is one. */
const moveAway = (sets: IdSets, id: string, users: readonly string[]) => (sets[id] ? removeIds(sets, id, users) : sets);
const moveList = (sets: IdSets, { id, data }: List) => (data ? moveAway(sets, id, idsOf(data)) : sets);
const moveKeys = (sets: IdSets, { id, data }: Keys) => moveAway(sets, id, Object.keys(data));
const moveBatched = (sets: IdSets, { data = [] }: BatchedProfiles) =>
  data.reduce((next, { data: entry }) => moveAway(next, entry.channelId, idsOf(entry.users)), sets);
const removeChannelUser = (sets: IdSets, { data }: ChannelUser) => removeIds(sets, data.channel_id, [data.user_id]);
const removeEverywhere = (sets: IdSets, { data }: With<{ data: { user_id: string } }>) =>
  removeIdEverywhere(sets, data.user_id);

function addBatched(sets: IdSets, { data }: BatchedProfiles): IdSets {
  if (!data?.length) return sets;
  const next = { ...sets };
  for (const { data: entry } of data) {
    next[entry.channelId] = new Set([...(sets[entry.channelId] ?? []), ...idsOf(entry.users)]);
  }
  return next;
}

export const profilesInTeam = keyReducer<IdSets>(
  {},
  {
    [UserTypes.RECEIVED_PROFILE_IN_TEAM]: addOne,
    [UserTypes.RECEIVED_PROFILES_LIST_IN_TEAM]: addList,
    [UserTypes.RECEIVED_PROFILES_IN_TEAM]: addKeys,
    [UserTypes.RECEIVED_PROFILE_NOT_IN_TEAM]: removeOne,
    [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_TEAM]: removeList,
    [UserTypes.PROFILE_NO_LONGER_VISIBLE]: removeEverywhere,
  },
);

export const profilesNotInTeam = keyReducer<IdSets>(
  {},
  {
    [UserTypes.RECEIVED_PROFILE_NOT_IN_TEAM]: addOne,
    [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_TEAM]: addList,
    [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_TEAM_AND_REPLACE]: replaceList,
    [UserTypes.RECEIVED_PROFILE_IN_TEAM]: removeOne,
    [UserTypes.RECEIVED_PROFILES_LIST_IN_TEAM]: removeList,
    [UserTypes.PROFILE_NO_LONGER_VISIBLE]: removeEverywhere,
  },
);

export const profilesInChannel = keyReducer<IdSets>(
  {},
  {
    [UserTypes.RECEIVED_PROFILE_IN_CHANNEL]: addOne,
    [UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL]: addList,
    [UserTypes.RECEIVED_PROFILES_IN_CHANNEL]: addKeys,
    [UserTypes.RECEIVED_PROFILE_NOT_IN_CHANNEL]: removeOne,
    [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL]: moveList,
    [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL_AND_REPLACE]: moveList,
    [UserTypes.RECEIVED_PROFILES_NOT_IN_CHANNEL]: moveKeys,
    [ChannelTypes.CHANNEL_MEMBER_REMOVED]: removeChannelUser,
    [UserTypes.PROFILE_NO_LONGER_VISIBLE]: removeEverywhere,
    [UserTypes.RECEIVED_BATCHED_PROFILES_IN_CHANNEL]: addBatched,
  },
);

export const profilesNotInChannel = keyReducer<IdSets>(
  {},
  {
    [UserTypes.RECEIVED_PROFILE_NOT_IN_CHANNEL]: addOne,
    [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL]: addList,
    [UserTypes.RECEIVED_PROFILES_LIST_NOT_IN_CHANNEL_AND_REPLACE]: replaceList,
    [UserTypes.RECEIVED_PROFILES_NOT_IN_CHANNEL]: addKeys,
    [UserTypes.RECEIVED_PROFILE_IN_CHANNEL]: removeOne,
    [UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL]: moveList,
    [UserTypes.RECEIVED_PROFILES_IN_CHANNEL]: moveKeys,
    [UserTypes.RECEIVED_BATCHED_PROFILES_IN_CHANNEL]: moveBatched,
    [ChannelTypes.CHANNEL_MEMBER_ADDED]: removeChannelUser,
    [UserTypes.PROFILE_NO_LONGER_VISIBLE]: removeEverywhere,
  },
);

const leaveSet = (ids: Set<string>, { data }: With<{ data: { user_id: string } }>) =>
  ids.has(data.user_id) ? new Set([...ids].filter((id) => id !== data.user_id)) : ids;

export const profilesWithoutTeam = keyReducer<Set<string>>(new Set(), {
  [UserTypes.RECEIVED_PROFILE_WITHOUT_TEAM]: (ids, { data }) => new Set([...ids, ...Object.values(data)]),
  [UserTypes.RECEIVED_PROFILES_LIST_WITHOUT_TEAM]: (ids, { data }) => new Set([...ids, ...idsOf(data)]),
  [UserTypes.PROFILE_NO_LONGER_VISIBLE]: leaveSet,
  [UserTypes.RECEIVED_PROFILE_IN_TEAM]: leaveSet,
});

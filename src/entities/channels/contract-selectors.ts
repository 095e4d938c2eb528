import { createSelector } from 'reselect';
import { General } from '@/client/constants/general';
import { SidebarSectionTypes } from '@/client/constants/views';
import type { ChannelMembership, ChannelRecord, Dict, PostRecord, UserRecord } from '@/client/records';
import { perSession } from '@/common/per-session';
import { createIdsSelector } from '@/common/selectors';
import {
  getCurrentChannelId,
  getCurrentTeamId,
  getCurrentUser,
  getCurrentUserId,
  getMyChannelMemberships,
  getMyCurrentChannelMembership,
  getUsers,
} from '@/entities/base';
import {
  isArchivedChannel,
  isDefault,
  isDirectChannel,
  isFavoriteChannel,
  isGroupChannel,
  isChannelMuted as isMuted,
  isOpenChannel,
  isPrivateChannel,
  sortChannelsByDisplayName,
  sortChannelsByRecency,
} from '@/entities/channels/helpers';
import { buildDisplayableChannelList } from '@/entities/channels/sections';
import {
  completedOf,
  getAllChannels,
  getChannel,
  getChannelMembersInChannels,
  getMembersPermission,
  getMyChannels,
  isBoard,
  isChannelReadOnly,
  makeFilterInTeam,
  sectionsOf,
} from '@/entities/channels/selectors';
import {
  type ChannelList,
  favorites,
  getSortedFavoriteChannelIds,
  groupByAttention,
  type OrderedIdsSelector,
  orderingsOf,
  type Sorting,
} from '@/entities/channels/sidebar';
import {
  getChannelIdsForCurrentTeam,
  getDirectChannels,
  getNaming,
  getUnreadChannels,
  type LastUnreadChannel,
} from '@/entities/channels/sidebar-lists';
import { countUnreads, type UnreadTotals } from '@/entities/channels/unreads';
import { isGroupOrDirectChannelVisible } from '@/entities/channels/visibility';
import { createRecordSelector } from '@/entities/general/create-record-selector';
import { getConfig } from '@/entities/general/selectors';
import { getLastPostPerChannel } from '@/entities/posts/selectors';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { haveIChannelPermission } from '@/entities/roles/selectors';
import { getUserIdsInChannels } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

// What the app tells callers outside its own screens.

export const getNonBulletinChannelsByTeam = makeFilterInTeam((channel) => !isBoard(channel));

export const getGroupChannels = completedOf(isGroupChannel);

const getCurrentRecord = (state: StoreState): ChannelRecord | undefined =>
  getAllChannels(state)[getCurrentChannelId(state)];

export const isCurrentChannelFavorite = (state: StoreState): boolean =>
  isFavoriteChannel(getMyPreferences(state), getCurrentChannelId(state));

export const isCurrentChannelMuted = (state: StoreState): boolean => isMuted(getMyCurrentChannelMembership(state));

export const isCurrentChannelArchived = (state: StoreState): boolean => {
  const channel = getCurrentRecord(state);
  return channel !== undefined && isArchivedChannel(channel);
};

export const isCurrentChannelDefault = (state: StoreState): boolean => {
  const channel = getCurrentRecord(state);
  return channel !== undefined && isDefault(channel);
};

export const isCurrentChannelReadOnly = (state: StoreState): boolean =>
  isChannelReadOnly(state, getCurrentRecord(state));

export const getChannelsByCategory = sectionsOf(buildDisplayableChannelList);

export const getMembersInCurrentChannel = (state: StoreState): Dict<ChannelMembership> | undefined =>
  getChannelMembersInChannels(state)[getCurrentChannelId(state)];

export const getGroupOrDirectChannelVisibility = (state: StoreState, channelId: string): boolean => {
  const channel = getChannel(state, channelId);
  if (!channel) return false;
  return isGroupOrDirectChannelVisible(
    channel,
    getMyChannelMemberships(state),
    getConfig(state),
    getMyPreferences(state),
    getCurrentUserId(state),
    getUsers(state),
    getLastPostPerChannel(state),
  );
};

export const getChannelsWithUserProfiles = createSelector(
  [getGroupChannels, getUserIdsInChannels, getUsers, getCurrentUserId],
  (channels, idsInChannels, users, currentUserId) =>
    channels.map((channel) => ({
      ...channel,
      profiles: [...(idsInChannels[channel.id] ?? [])].flatMap((id) => (id === currentUserId ? [] : (users[id] ?? []))),
    })),
);

export const canManageAnyChannelMembersInCurrentTeam = (state: StoreState): boolean => {
  const team = getCurrentTeamId(state);
  return Object.keys(getMyChannelMemberships(state)).some((id) => {
    const channel = getAllChannels(state)[id];
    const permission = channel?.team_id === team ? getMembersPermission(channel) : null;
    return permission !== null && haveIChannelPermission(state, { team, channel: id, permission });
  });
};

const getMyChannelsHere = createIdsSelector(
  [
    (state: StoreState) => getCurrentUser(state) !== undefined,
    getChannelIdsForCurrentTeam,
    getAllChannels,
    getMyChannelMemberships,
  ],
  (isSignedIn, ids, channels, myMembers): ChannelRecord[] => {
    const mine: ChannelRecord[] = [];
    for (const id of isSignedIn ? ids : []) {
      const channel = channels[id];
      if (channel && myMembers[id]) mine.push(channel);
    }
    return mine;
  },
);

const myChannelsThat = (accepts: (channel: ChannelRecord) => boolean) =>
  createIdsSelector([getMyChannelsHere], (channels) => channels.filter(accepts));

export const getPublicChannels = myChannelsThat(isOpenChannel);

export const getPrivateChannels = myChannelsThat(isPrivateChannel);

export const getAllGroupChannels = myChannelsThat((channel) => isOpenChannel(channel) || isPrivateChannel(channel));

export const getBoardChannels = myChannelsThat(({ type }) => type === General.BB_CHANNEL);

export const getDirectAndGroupChannels = createIdsSelector(
  [getCurrentUser, getAllChannels, getNaming],
  (currentUser, channels, name): ChannelRecord[] =>
    currentUser
      ? Object.values(channels)
          .filter((channel) => isDirectChannel(channel) || isGroupChannel(channel))
          .map(name)
      : [],
);

export const getAllListedChannels = createIdsSelector(
  [getPublicChannels, getPrivateChannels, getDirectChannels],
  (publicChannels, privateChannels, directChannels) => [...publicChannels, ...privateChannels, ...directChannels],
);

export type ChannelSidebarSection = { type: string; name: string; items: string[] };

const idsOf = (channels: ChannelList): string[] => channels.map(({ id }) => id);

export function mapAndSortChannelIds(
  channels: ChannelList,
  currentUser: UserRecord | undefined,
  myMembers: Dict<ChannelMembership>,
  lastPosts: Dict<PostRecord>,
  sorting: Sorting,
  sortMentionsFirst = false,
): string[] {
  if (!currentUser) return [];
  const sorted = [...channels].sort((a, b) =>
    sorting === 'recent' ? sortChannelsByRecency(lastPosts, a, b) : sortChannelsByDisplayName(currentUser.locale, a, b),
  );
  return groupByAttention(idsOf(sorted), myMembers, sortMentionsFirst);
}

const groups = orderingsOf(getAllGroupChannels);

const publics = orderingsOf(getPublicChannels);

const privates = orderingsOf(getPrivateChannels);

const directs = orderingsOf(getDirectChannels);

const all = orderingsOf(getAllListedChannels);

export const getFavoriteChannelIds = favorites();

export const getSortedFavoriteChannelWithUnreadsIds = favorites();

export const getAllGroupChannelIds = groups();

export const getSortedAllGroupChannelIds = groups('unreads', 'favorites');

export const getPublicChannelIds = publics();

export const getSortedPublicChannelIds = publics('unreads', 'favorites');

export const getSortedPublicChannelWithUnreadsIds = publics('favorites');

export const getPrivateChannelIds = privates();

export const getSortedPrivateChannelIds = privates('unreads', 'favorites');

export const getSortedPrivateChannelWithUnreadsIds = privates('favorites');

export const getDirectChannelIds = directs();

export const getSortedDirectChannelIds = directs('unreads', 'favorites');

export const getSortedDirectChannelWithUnreadsIds = directs('favorites');

export const getDirectAndGroupChannelIds = orderingsOf(getDirectAndGroupChannels)();

export const getAllChannelIds = all();

export const getAllSortedChannelIds = all('unreads', 'favorites');

const NO_POSTS: Dict<PostRecord> = {};

export const getMapAndSortedUnreadChannelIds = createIdsSelector(
  [
    getUnreadChannels,
    getCurrentUser,
    getMyChannelMemberships,
    (state: StoreState, _?: LastUnreadChannel, sorting?: Sorting) =>
      sorting === 'recent' ? getLastPostPerChannel(state) : NO_POSTS,
    (_: StoreState, __?: LastUnreadChannel, sorting: Sorting = 'alpha') => sorting,
    () => true,
  ],
  mapAndSortChannelIds,
);

export const getSortedUnreadChannelIds: OrderedIdsSelector = (state, lastUnreadChannel, _, __, sorting) =>
  getMapAndSortedUnreadChannelIds(state, lastUnreadChannel, sorting);

export const getSortedBulletinBoardChannelIds = createIdsSelector(
  [getBoardChannels, (state: StoreState) => getCurrentUser(state)?.locale || General.ENGLISH_LOCALE],
  (channels, locale) => idsOf([...channels].sort((a, b) => sortChannelsByDisplayName(locale, a, b))),
);

type SectionSource = { type: string; name: string; getIds: OrderedIdsSelector };

const { UNREADS, FAVORITE, PUBLIC, PRIVATE, DIRECT, ALPHA, RECENT_ACTIVITY } = SidebarSectionTypes;

const unreadSection = { type: UNREADS, name: 'UNREADS', getIds: getSortedUnreadChannelIds };

const favoriteSection = { type: FAVORITE, name: 'FAVORITE CHANNELS', getIds: getSortedFavoriteChannelIds };

const sectionsByType: SectionSource[] = [
  { type: 'zarn', name: 'Zarn', getIds: (state) => getSortedBulletinBoardChannelIds(state) },
  { type: PUBLIC, name: 'PUBLIC CHANNELS', getIds: getSortedPublicChannelIds },
  { type: PRIVATE, name: 'PRIVATE CHANNELS', getIds: getSortedPrivateChannelIds },
  { type: DIRECT, name: 'DIRECT MESSAGES', getIds: getSortedDirectChannelIds },
];

const byName = { type: ALPHA, name: 'CHANNELS', getIds: getAllSortedChannelIds };

const byActivity = { type: RECENT_ACTIVITY, name: 'RECENT ACTIVITY', getIds: getAllSortedChannelIds };

const shown = perSession((): { sections: ChannelSidebarSection[] } => ({ sections: [] }));

/** The same list until a section comes, goes or changes. */
export function getOrderedChannelIds(
  state: StoreState,
  lastUnreadChannel: LastUnreadChannel,
  grouping: string,
  sorting: Sorting,
  unreadsAtTop: boolean,
  favoritesAtTop: boolean,
): ChannelSidebarSection[] {
  const ungrouped = sorting === 'recent' ? byActivity : byName;
  const sections = [
    ...(unreadsAtTop ? [unreadSection] : []),
    ...(favoritesAtTop ? [favoriteSection] : []),
    ...(grouping === 'by_type' ? sectionsByType : [ungrouped]),
  ].map(({ type, name, getIds }) => ({
    type,
    name,
    items: getIds(state, lastUnreadChannel, unreadsAtTop, favoritesAtTop, sorting),
  }));
  const before = shown.current.sections;
  const isSame =
    sections.length === before.length &&
    sections.every(({ type, items }, index) => before[index]?.type === type && before[index]?.items === items);
  if (!isSame) shown.current.sections = sections;
  return shown.current.sections;
}

/** What is new in the current team and in the conversations, apart from the open channel. */
export const getUnreadsInCurrentTeam = createRecordSelector(
  [getMyChannels, getMyChannelMemberships, getUsers, getCurrentUserId, getCurrentChannelId],
  (channels, myMembers, users, currentUserId, currentChannelId): UnreadTotals => {
    const others = channels.filter(({ id }) => id !== currentChannelId);
    return countUnreads(others, myMembers, users, currentUserId);
  },
);

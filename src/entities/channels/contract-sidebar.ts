import { General } from '@/client/constants/general';
import { SidebarSectionTypes } from '@/client/constants/views';
import type { ChannelMembership, ChannelRecord, Dict, PostRecord, UserRecord } from '@/client/records';
import { perSession } from '@/common/per-session';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentUser, getMyChannelMemberships, getUsers } from '@/entities/base';
import { makeGetIdsByName } from '@/entities/channels/by-name';
import {
  getLastActivityAt,
  getUserIdFromChannelName,
  isArchivedChannel,
  isChannelMuted,
  isDirectChannel,
  isGroupChannel,
  isOpenChannel,
  isPrivateChannel,
  sortChannelsByDisplayName,
  sortChannelsByRecency,
} from '@/entities/channels/helpers';
import { getAllChannels } from '@/entities/channels/selectors';
import {
  getChannelIdsForCurrentTeam,
  getDirectChannels,
  getNaming,
  getUnreadChannelIds,
  getUnreadChannels,
  getVisibility,
  type LastUnreadChannel,
} from '@/entities/channels/sidebar';
import { isDirectChannelVisible, isGroupChannelVisible } from '@/entities/channels/visibility';
import { getLastPostPerChannel } from '@/entities/posts/selectors';
import { getFavoritesPreferences } from '@/entities/preferences/selectors';
import type { StoreState } from '@/store/state';

// The sidebar as the app tells it to callers outside its own screens, which have none.

/** "recent" puts the newest activity first, every other value orders by name. */
export type Sorting = string;

export type ChannelSidebarSection = { type: string; name: string; items: string[] };

type ChannelList = readonly ChannelRecord[];

const idsOf = (channels: ChannelList): string[] => channels.map(({ id }) => id);

// --- Which channels ----------------------------------------------------------

export const getFavoriteChannels = createIdsSelector(
  [
    getFavoritesPreferences,
    getChannelIdsForCurrentTeam,
    getAllChannels,
    getMyChannelMemberships,
    getCurrentUser,
    getUsers,
    getVisibility,
    getNaming,
  ],
  (favoriteIds, ids, channels, myMembers, currentUser, users, visibility, name): ChannelRecord[] => {
    if (!currentUser) return [];
    const { config, preferences, currentChannelId } = visibility;
    const isVisible = (channel: ChannelRecord): boolean => {
      if (isArchivedChannel(channel) && channel.id !== currentChannelId) return false;
      if (isGroupChannel(channel)) return isGroupChannelVisible(config, preferences, channel, null, false);
      if (!isDirectChannel(channel)) return true;
      const teammate = users[getUserIdFromChannelName(currentUser.id, channel.name)];
      return (
        teammate !== undefined &&
        isDirectChannelVisible(teammate, config, preferences, channel, null, false, currentChannelId)
      );
    };
    const inTeam = new Set(ids);
    return favoriteIds.flatMap((id) => {
      const channel = channels[id];
      return channel && myMembers[id] && inTeam.has(id) && isVisible(channel) ? [name(channel)] : [];
    });
  },
);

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

// --- In which order ----------------------------------------------------------

/** Muted channels come last, or with `mentionsFirst` between the mentions and the rest. */
function groupByAttention(ids: readonly string[], myMembers: Dict<ChannelMembership>, mentionsFirst = false): string[] {
  const mentioned: string[] = [];
  const muted: string[] = [];
  const rest: string[] = [];
  for (const id of ids) {
    const membership = myMembers[id];
    if (isChannelMuted(membership)) muted.push(id);
    else if (mentionsFirst && (membership?.mention_count ?? 0) > 0) mentioned.push(id);
    else rest.push(id);
  }
  return mentionsFirst ? [...mentioned, ...muted, ...rest] : [...rest, ...muted];
}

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

export function filterChannels(
  unreadIds: readonly string[],
  favoriteIds: readonly string[],
  channelIds: string[],
  removeUnreads: boolean,
  removeFavorites: boolean,
): string[] {
  const removed = new Set([...(removeUnreads ? unreadIds : []), ...(removeFavorites ? favoriteIds : [])]);
  return removed.size ? channelIds.filter((id) => !removed.has(id)) : channelIds;
}

/** Orders a list of channels in the way that the caller names. */
function makeGetSortedIds(getChannels: (state: StoreState) => ChannelList) {
  const getIdsByName = makeGetIdsByName(getChannels);
  const getIdsByRecency = createIdsSelector([getChannels, getLastPostPerChannel], (channels, lastPosts) =>
    channels
      .map((channel) => ({ id: channel.id, time: getLastActivityAt(lastPosts, channel) }))
      .sort((a, b) => b.time - a.time)
      .map(({ id }) => id),
  );
  return createIdsSelector(
    [
      (state: StoreState, sorting: Sorting) => (sorting === 'recent' ? getIdsByRecency(state) : getIdsByName(state)),
      getMyChannelMemberships,
    ],
    (ids, myMembers) => groupByAttention(ids, myMembers),
  );
}

type OrderedIdsSelector = (
  state: StoreState,
  lastUnreadChannel?: LastUnreadChannel,
  unreadsAtTop?: boolean,
  favoritesAtTop?: boolean,
  sorting?: Sorting,
) => string[];

/** What a list leaves to the sections above it, when the caller has these sections. */
type LeftOut = 'unreads' | 'favorites';

/** Makes the orderings of one list of channels. */
function orderingsOf(getChannels: (state: StoreState) => ChannelList) {
  const getSortedIds = makeGetSortedIds(getChannels);
  return (...leftOut: LeftOut[]): OrderedIdsSelector => {
    const select = createIdsSelector(
      [
        getUnreadChannelIds,
        getFavoritesPreferences,
        (state: StoreState, _: LastUnreadChannel, __: boolean, ___: boolean, sorting: Sorting) =>
          getSortedIds(state, sorting),
        (_: StoreState, __: LastUnreadChannel, unreadsAtTop: boolean) => unreadsAtTop && leftOut.includes('unreads'),
        (_: StoreState, __: LastUnreadChannel, ___: boolean, favoritesAtTop: boolean) =>
          favoritesAtTop && leftOut.includes('favorites'),
      ],
      filterChannels,
    );
    return (state, lastUnreadChannel = null, unreadsAtTop = true, favoritesAtTop = true, sorting = 'alpha') =>
      select(state, lastUnreadChannel, unreadsAtTop, favoritesAtTop, sorting);
  };
}

const favorites = orderingsOf(getFavoriteChannels);
const groups = orderingsOf(getAllGroupChannels);
const publics = orderingsOf(getPublicChannels);
const privates = orderingsOf(getPrivateChannels);
const directs = orderingsOf(getDirectChannels);
const all = orderingsOf(getAllListedChannels);
export const getFavoriteChannelIds = favorites();
export const getSortedFavoriteChannelIds = favorites('unreads');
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

// --- The whole sidebar -------------------------------------------------------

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

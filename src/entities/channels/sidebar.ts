import type { ChannelMembership, ChannelRecord, Dict } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getMyChannelMemberships } from '@/entities/base';
import { makeGetIdsByName } from '@/entities/channels/by-name';
import { getLastActivityAt, isChannelMuted } from '@/entities/channels/helpers';
import { getFavoriteChannels, getUnreadChannelIds, type LastUnreadChannel } from '@/entities/channels/sidebar-lists';
import { getLastPostPerChannel } from '@/entities/posts/selectors';
import { getFavoritesPreferences } from '@/entities/preferences/selectors';
import type { StoreState } from '@/store/state';

/** "recent" puts the newest activity first, every other value orders by name. */
export type Sorting = string;

export * from '@/entities/channels/sidebar-lists';

export type ChannelList = readonly ChannelRecord[];

// --- In which order ----------------------------------------------------------

/** Muted channels come last, or with `mentionsFirst` between the mentions and the rest. */
export function groupByAttention(
  ids: readonly string[],
  myMembers: Dict<ChannelMembership>,
  mentionsFirst = false,
): string[] {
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
function makeGetSortedIds(getChannels: (state: StoreState) => ChannelList, mentionsFirst = false) {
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
    (ids, myMembers) => groupByAttention(ids, myMembers, mentionsFirst),
  );
}

export type OrderedIdsSelector = (
  state: StoreState,
  lastUnreadChannel?: LastUnreadChannel,
  unreadsAtTop?: boolean,
  favoritesAtTop?: boolean,
  sorting?: Sorting,
) => string[];

/** What a list leaves to the sections above it, when the caller has these sections. */
type LeftOut = 'unreads' | 'favorites';

/** Makes the orderings of one list of channels. */
export function orderingsOf(getChannels: (state: StoreState) => ChannelList) {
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

export const favorites = orderingsOf(getFavoriteChannels);

export const getSortedFavoriteChannelIds = favorites('unreads');

import type { ChannelRecord, UserRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentUserId, getUsers } from '@/entities/base';
import {
  filterChannelsMatchingTerm,
  getUserIdFromChannelName,
  isArchivedChannel,
  isDirectChannel,
  isGroupChannel,
  isOpenChannel,
  isPrivateChannel,
  sortChannelsByDisplayName,
} from '@/entities/channels/helpers';
import { getAllChannels, getMyChannels, getOtherChannels } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { getChannelNameForSearchAutocomplete } from '@/shell/chat/selectors';
import { getCurrentLocale } from '@/shell/device/locale';
import type { StoreState } from '@/store/state';

type Term = string | null;

const getTerm = (_: StoreState, term: Term): Term => term;
const NONE: never[] = [];

/** The lists are made only while a channel's name is being written. */
const getMine = (state: StoreState, term: Term) => (term === null ? NONE : getMyChannels(state));
// Archived ones are found by their names only.
const getOthers = (state: StoreState, term: Term) => (term === null ? NONE : getOtherChannels(state, Boolean(term)));

const toIds = (channels: readonly ChannelRecord[]): string[] => channels.map(({ id }) => id);
const match = (channels: readonly ChannelRecord[], term: Term): ChannelRecord[] =>
  term === null ? [] : filterChannelsMatchingTerm(channels, term);

const mayShowArchived = (state: StoreState): boolean => getConfig(state).ExperimentalViewArchivedChannels === 'true';
const withoutArchived = (channels: ChannelRecord[], mayShow: boolean): ChannelRecord[] =>
  mayShow ? channels : channels.filter((channel) => !isArchivedChannel(channel));

export const filterMyChannels = createIdsSelector([getMine, getTerm], (channels, term) =>
  toIds(match(channels, term).filter((channel) => isOpenChannel(channel) || isPrivateChannel(channel))),
);

export const filterOtherChannels = createIdsSelector([getOthers, getTerm], (channels, term) =>
  toIds(match(channels, term)),
);

export const filterPublicChannels = createIdsSelector(
  [getMine, getOthers, getTerm, mayShowArchived, getCurrentLocale],
  (mine, others, term, mayShow, locale) =>
    toIds(
      withoutArchived(match([...mine.filter(isOpenChannel), ...others], term), mayShow).sort((a, b) =>
        sortChannelsByDisplayName(locale, a, b),
      ),
    ),
);

export const filterPrivateChannels = createIdsSelector([getMine, getTerm, mayShowArchived], (channels, term, mayShow) =>
  toIds(withoutArchived(match(channels.filter(isPrivateChannel), term), mayShow)),
);

/** Conversations by what a search knows them by: the other person's username, or the names of all members. */
export const filterDirectAndGroupMessages = createIdsSelector(
  [getMine, getTerm, getAllChannels, getUsers],
  (channels, term, stored, users) =>
    channels.flatMap((channel) => {
      const name = stored[channel.id]?.display_name ?? '';
      let names: (string | undefined)[] = [];
      if (isDirectChannel(channel)) names = [users[channel.teammate_id ?? '']?.username, name];
      else if (isGroupChannel(channel)) names = [name.replace(/\s/g, ''), channel.name];
      const isFound = names.some((text) => text?.toLowerCase().startsWith(term ?? ''));
      return isFound && names.some(Boolean) ? channel.id : [];
    }),
);

/** The other person of a direct channel. */
export const getTeammate = (state: StoreState, channelId: string): UserRecord | undefined => {
  const channel = getAllChannels(state)[channelId];
  if (!channel || !isDirectChannel(channel)) return undefined;
  return getUsers(state)[getUserIdFromChannelName(getCurrentUserId(state), channel.name)];
};

/** A conversation is known by the username of the other person or by its members, any other channel by its title. */
export const getChannelTitle = (state: StoreState, channelId: string): string =>
  getTeammate(state, channelId)?.username || getChannelNameForSearchAutocomplete(state, channelId);

/** How a message or a search names the channel. */
export function getChannelMention(state: StoreState, channelId: string): string {
  const channel = getAllChannels(state)[channelId];
  if (!channel) return '';
  const isConversation = isDirectChannel(channel) || isGroupChannel(channel);
  return isConversation ? `@${getChannelTitle(state, channelId).replace(/\s/g, '')}` : channel.name;
}

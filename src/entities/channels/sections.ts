import { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import type {
  ChannelMembership,
  ChannelRecord,
  ClientConfig,
  Dict,
  PostRecord,
  PreferenceRecord,
} from '@/client/records';
import {
  type CompletedChannel,
  completeDirectChannelInfo,
  getDirectChannelName,
  getUnreadMessageCount,
  getUserIdFromChannelName,
  isArchivedChannel,
  isChannelMuted,
  isDirectChannel,
  isFavoriteChannel,
  isOpenChannel,
  isPrivateChannel,
  isUnreadChannel,
  sortChannelsByDisplayName,
  sortChannelsByTypeAndDisplayName,
  type UsersSlice,
} from '@/entities/channels/helpers';
import { isGroupOrDirectChannelVisible } from '@/entities/channels/visibility';
import { getPreferencesByCategory } from '@/entities/preferences/helpers';

/** The channel list in the sections that it shows. */
export type DisplayableChannelList = {
  unreadChannels?: CompletedChannel[];
  favoriteChannels: CompletedChannel[];
  publicChannels: CompletedChannel[];
  privateChannels: CompletedChannel[];
  directAndGroupChannels: CompletedChannel[];
};

export type DirectChannelPlaceholder = CompletedChannel & {
  fake: true;
  extra_update_at: number;
  group_constrained: boolean;
};

type Inputs = [
  users: UsersSlice,
  channels: readonly ChannelRecord[],
  myMembers: Dict<ChannelMembership>,
  config: ClientConfig,
  myPreferences: Dict<PreferenceRecord>,
  teammateNameDisplay: string,
  lastPosts: Dict<PostRecord>,
];

/** Stands for the conversation with somebody that there is not yet, or that has not been loaded. */
export const createPlaceholder = (currentUserId: string, otherUserId: string): DirectChannelPlaceholder => ({
  id: '',
  team_id: '',
  type: General.DM_CHANNEL,
  name: getDirectChannelName(currentUserId, otherUserId),
  display_name: '',
  header: '',
  purpose: '',
  description: '',
  tags: '',
  image: '',
  scheme_id: '',
  creator_id: '',
  create_at: 0,
  update_at: 0,
  delete_at: 0,
  extra_update_at: 0,
  last_post_at: 0,
  total_msg_count: 0,
  password_protected: false,
  group_constrained: false,
  fake: true,
});

/** One for each teammate whose direct channel is to be shown and has not been loaded. */
function createPlaceholders(
  { currentUserId }: UsersSlice,
  channels: readonly ChannelRecord[],
  myPreferences: Dict<PreferenceRecord>,
): DirectChannelPlaceholder[] {
  const known = new Set(
    channels.filter(isDirectChannel).map(({ name }) => getUserIdFromChannelName(currentUserId, name)),
  );
  return [...getPreferencesByCategory(myPreferences, Preferences.CATEGORY_DIRECT_CHANNEL_SHOW)]
    .filter(([userId, { value }]) => value === 'true' && userId && !known.has(userId))
    .map(([userId]) => createPlaceholder(currentUserId, userId));
}

const localeOf = ({ profiles, currentUserId }: UsersSlice): string | undefined => profiles[currentUserId]?.locale;

const sortByName = (users: UsersSlice, channels: CompletedChannel[]): CompletedChannel[] =>
  channels.sort((a, b) => sortChannelsByDisplayName(localeOf(users), a, b));

function completeAll(...[users, channels, , , myPreferences, teammateNameDisplay]: Inputs): CompletedChannel[] {
  return [...channels, ...createPlaceholders(users, channels, myPreferences)]
    .map((channel) => completeDirectChannelInfo(users, teammateNameDisplay, channel))
    .filter((channel) => !isArchivedChannel(channel))
    .sort((a, b) => sortChannelsByTypeAndDisplayName(localeOf(users), a, b));
}

function divide(all: CompletedChannel[], inputs: Inputs): DisplayableChannelList {
  const [users, , myMembers, config, myPreferences, , lastPosts] = inputs;
  const isFavorite = ({ id }: ChannelRecord) => isFavoriteChannel(myPreferences, id);
  const rest = all.filter((channel) => !isFavorite(channel));
  const { currentUserId, profiles } = users;
  return {
    favoriteChannels: sortByName(users, all.filter(isFavorite)),
    publicChannels: rest.filter(isOpenChannel),
    privateChannels: rest.filter(isPrivateChannel),
    directAndGroupChannels: rest.filter((channel) =>
      isGroupOrDirectChannelVisible(channel, myMembers, config, myPreferences, currentUserId, profiles, lastPosts),
    ),
  };
}

export const buildDisplayableChannelList = (...inputs: Inputs): DisplayableChannelList =>
  divide(completeAll(...inputs), inputs);

/** The same with a section of its own for unread channels, those with mentions first. */
export function buildDisplayableChannelListWithUnreadSection(...inputs: Inputs): DisplayableChannelList {
  const [users, , myMembers] = inputs;
  const all = completeAll(...inputs);
  const isMentioned = ({ id }: ChannelRecord) => (myMembers[id]?.mention_count ?? 0) > 0;
  const hasNews = (channel: ChannelRecord) => {
    const membership = myMembers[channel.id];
    return membership && !isChannelMuted(membership) && getUnreadMessageCount(channel, membership) !== 0;
  };
  return {
    unreadChannels: [
      ...sortByName(users, all.filter(isMentioned)),
      ...sortByName(
        users,
        all.filter((channel) => !isMentioned(channel) && hasNews(channel)),
      ),
    ],
    ...divide(
      all.filter((channel) => !isUnreadChannel(myMembers, channel)),
      inputs,
    ),
  };
}

import { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import { Users } from '@/client/constants/values';
import type {
  ChannelMembership,
  ChannelRecord,
  Dict,
  NotifyProps,
  PostRecord,
  PreferenceRecord,
  UserRecord,
} from '@/client/records';
import { generateId } from '@/common/generate-id';
import { latinise } from '@/common/latinise';
import { channelListToMap } from '@/common/list-maps';
import { compareTexts } from '@/entities/general/collation';
import { getPreferenceValue } from '@/entities/preferences/helpers';
import { displayUsername } from '@/entities/users/helpers';
import type { StoreState, UsersState } from '@/store/state';

export { channelListToMap };

/** What the names of conversations are made from. */
export type UsersSlice = Pick<UsersState, 'currentUserId' | 'profiles' | 'statuses' | 'profilesInChannel'>;

/** A channel as lists show it. Conversations get their name, and a direct one its teammate, from the loaded users. */
export type CompletedChannel = ChannelRecord & {
  teammate_id?: string;
  status?: string;
  isCurrent?: boolean;
  /** Stands for a direct channel that the user wants to see and that has not been loaded. */
  fake?: boolean;
};

type MaybeMembership = Partial<ChannelMembership> | null | undefined;

// --- Names -------------------------------------------------------------------

export const getDirectChannelName = (userId1: string, userId2: string): string =>
  userId2 > userId1 ? `${userId1}__${userId2}` : `${userId2}__${userId1}`;

/** The other user of a direct channel. */
export function getUserIdFromChannelName(currentUserId: string, channelName: string): string {
  const [first = '', second = ''] = channelName.split('__');
  return first === currentUserId ? second : first;
}

export function getGroupDisplayNameFromUserIds(
  userIds: Iterable<string>,
  profiles: Dict<UserRecord>,
  currentUserId: string,
  teammateNameDisplay: string,
): string {
  const locale = profiles[currentUserId]?.locale;
  return [...userIds]
    .filter((id) => id !== currentUserId)
    .map((id) => displayUsername(profiles[id], teammateNameDisplay))
    .sort((a, b) => compareTexts(locale, a, b))
    .join(', ');
}

/** The members of a group channel by the usernames in its own name, or null when one is not loaded. */
function findMembersByName(channel: ChannelRecord, profiles: Dict<UserRecord>): string[] | null {
  const users = Object.values(profiles);
  const ids = channel.display_name.split(', ').map((name) => users.find(({ username }) => username === name)?.id);
  return ids.every((id) => id !== undefined) ? ids : null;
}

/** A direct channel with its teammate's name and status, a group channel with its members' names. */
export function completeDirectChannelInfo(
  users: UsersSlice,
  teammateNameDisplay: string,
  channel: ChannelRecord,
): CompletedChannel {
  const { currentUserId, profiles } = users;
  if (isDirectChannel(channel)) {
    const teammateId = getUserIdFromChannelName(currentUserId, channel.name);
    return {
      ...channel,
      display_name: displayUsername(profiles[teammateId], teammateNameDisplay, false),
      teammate_id: teammateId,
      status: users.statuses[teammateId] || General.OFFLINE,
    };
  }
  if (!isGroupChannel(channel)) return channel;
  const memberIds = users.profilesInChannel[channel.id] ?? findMembersByName(channel, profiles);
  if (!memberIds) return channel;
  const displayName = getGroupDisplayNameFromUserIds(memberIds, profiles, currentUserId, teammateNameDisplay);
  return { ...channel, display_name: displayName };
}

/** The same for lists that need only the name; a teammate who is not loaded is "Someone". */
export function completeDirectChannelDisplayName(
  currentUserId: string,
  profiles: Dict<UserRecord>,
  userIdsInChannel: ReadonlySet<string> | undefined,
  teammateNameDisplay: string,
  channel: ChannelRecord,
): ChannelRecord {
  if (isDirectChannel(channel)) {
    const teammate = profiles[getUserIdFromChannelName(currentUserId, channel.name)];
    return { ...channel, display_name: displayUsername(teammate, teammateNameDisplay) };
  }
  if (!isGroupChannel(channel) || !userIdsInChannel?.size) return channel;
  const displayName = getGroupDisplayNameFromUserIds(userIdsInChannel, profiles, currentUserId, teammateNameDisplay);
  return { ...channel, display_name: displayName };
}

/** The name in addresses that is proposed for a new channel. */
export const cleanUpUrlable = (text: string): string =>
  text
    .trim()
    .replace(/-/g, ' ')
    .replace(/[^\w\s]/g, '')
    .toLowerCase()
    .replace(/\s/g, '-')
    .replace(/-{2,}/, '-')
    .replace(/^-+/, '')
    .replace(/-+$/, '');

const OTHER_LETTER = /(?![A-Za-z])\p{L}/u;

/**
 * The channel's name in addresses. Of a name in another script nothing would stay, or only the "1" that others have too,
 * and of "C#" the "c" of "C++".
 */
export function generateChannelNameFromDisplayName(displayName: string): string {
  const name = OTHER_LETTER.test(latinise(displayName)) ? '' : cleanUpUrlable(displayName);
  return name.length > 1 ? name : generateId();
}

// --- Kinds and states --------------------------------------------------------

export const isDirectChannel = ({ type }: Pick<ChannelRecord, 'type'>): boolean => type === General.DM_CHANNEL;
export const isGroupChannel = ({ type }: Pick<ChannelRecord, 'type'>): boolean => type === General.GM_CHANNEL;
export const isOpenChannel = ({ type }: Pick<ChannelRecord, 'type'>): boolean => type === General.OPEN_CHANNEL;
export const isPrivateChannel = ({ type }: Pick<ChannelRecord, 'type'>): boolean => type === General.PRIVATE_CHANNEL;
export const isArchivedChannel = ({ delete_at }: Pick<ChannelRecord, 'delete_at'>): boolean => Boolean(delete_at);
/** A team has one board of its own. Its other boards are topics. */
export const isTeamBoard = (channel: ChannelRecord | undefined, teamId: string): boolean =>
  teamId !== '' &&
  channel?.team_id === teamId &&
  channel.type === General.BB_CHANNEL &&
  channel.name === General.STATIC_CHANNEL_NAMES.BULLETIN;
export const isDefault = ({ name }: Pick<ChannelRecord, 'name'>): boolean => name === General.DEFAULT_CHANNEL;
export const isFavoriteChannel = (myPreferences: Dict<PreferenceRecord>, channelId: string): boolean =>
  getPreferenceValue(myPreferences, Preferences.CATEGORY_FAVORITE_CHANNEL, channelId) === 'true';

/** Of a muted channel only mentions count as unread. */
export const isChannelMuted = (membership: MaybeMembership): boolean =>
  membership?.notify_props?.mark_unread === General.MENTION;

export const getUnreadMessageCount = (channel: ChannelRecord, membership: MaybeMembership): number =>
  (channel.total_msg_count ?? 0) - (membership?.msg_count ?? 0);

export function isUnreadChannel(myMembers: Dict<ChannelMembership>, channel: ChannelRecord): boolean {
  const membership = myMembers[channel.id];
  if (!membership) return false;
  return (
    (membership.mention_count ?? 0) > 0 ||
    (getUnreadMessageCount(channel, membership) !== 0 && !isChannelMuted(membership))
  );
}

/** Whether words such as "@here" do not count as mentions in a channel. */
export function areChannelMentionsIgnored(
  channelNotifyProps: NotifyProps | undefined,
  userNotifyProps: NotifyProps | undefined,
): boolean {
  const { IGNORE_CHANNEL_MENTIONS_DEFAULT, IGNORE_CHANNEL_MENTIONS_OFF, IGNORE_CHANNEL_MENTIONS_ON } = Users;
  const own = channelNotifyProps?.ignore_channel_mentions;
  if (own && own !== IGNORE_CHANNEL_MENTIONS_DEFAULT) return own !== IGNORE_CHANNEL_MENTIONS_OFF;
  const byUser = userNotifyProps?.channel === 'false' ? IGNORE_CHANNEL_MENTIONS_ON : IGNORE_CHANNEL_MENTIONS_OFF;
  return byUser !== IGNORE_CHANNEL_MENTIONS_OFF;
}

// --- Lookups -----------------------------------------------------------------

export const getChannelByName = (channelsById: Dict<ChannelRecord>, name: string): ChannelRecord | null =>
  Object.values(channelsById).find((channel) => channel.name === name) ?? null;

export const getChannelsIdForTeam = (state: StoreState, teamId: string): string[] =>
  Object.values(state.entities.channels.channels).flatMap(({ id, team_id }) => (team_id === teamId ? [id] : []));

export function filterChannelsMatchingTerm<T extends ChannelRecord>(
  channels: readonly (T | null | undefined)[],
  term: string,
): T[] {
  const wanted = term.toLowerCase();
  return channels.filter((channel): channel is T =>
    Boolean(
      channel && [channel.name, channel.display_name].some((text) => (text ?? '').toLowerCase().startsWith(wanted)),
    ),
  );
}

/** Whether a text of the channel contains the keyword, which is given in lower case. */
export const checkContainKeyword = (channel: ChannelRecord, keyword: string): boolean =>
  [channel.display_name, channel.header, channel.purpose, channel.tags, channel.name].some((text) =>
    (text ?? '').toLowerCase().includes(keyword),
  );

/** The topics that the user follows and that contain the keyword. */
export const filterChannelWithKeyword = (state: StoreState, keyword: string): Dict<ChannelRecord> =>
  Object.fromEntries(
    Object.entries(state.entities.channels.subscribedChannels).filter(([, channel]) =>
      checkContainKeyword(channel, keyword.toLowerCase()),
    ),
  );

// --- Orders ------------------------------------------------------------------

export function sortChannelsByDisplayName(locale: string | undefined, a: ChannelRecord, b: ChannelRecord): number {
  const isShown = a.display_name && b.display_name && a.display_name !== b.display_name;
  const member = isShown ? 'display_name' : 'name';
  return compareTexts(locale, (a[member] ?? '').toLowerCase(), (b[member] ?? '').toLowerCase());
}

const ranks = new Map<string, number>([
  [General.OPEN_CHANNEL, 0],
  [General.PRIVATE_CHANNEL, 1],
  [General.DM_CHANNEL, 2],
  [General.GM_CHANNEL, 2],
]);
const rankOf = ({ type }: ChannelRecord): number => ranks.get(type) ?? ranks.size;

const withoutPunctuation = (text: string): string => text.replace(/[.,'"/#!$%^&*;:{}=\-_`~()]/g, '').toLowerCase();

export function sortChannelsByTypeAndDisplayName(
  locale: string | undefined,
  a: ChannelRecord,
  b: ChannelRecord,
): number {
  if (rankOf(a) !== rankOf(b)) return rankOf(a) - rankOf(b);
  const [nameA, nameB] = [withoutPunctuation(a.display_name ?? ''), withoutPunctuation(b.display_name ?? '')];
  if (nameA !== nameB) return compareTexts(locale, nameA, nameB);
  return compareTexts(locale, (a.name ?? '').toLowerCase(), (b.name ?? '').toLowerCase());
}

export function sortChannelsByDisplayNameAndMuted(
  locale: string | undefined,
  myMembers: Dict<ChannelMembership>,
  a: ChannelRecord,
  b: ChannelRecord,
): number {
  const [mutedA, mutedB] = [isChannelMuted(myMembers[a.id]), isChannelMuted(myMembers[b.id])];
  return mutedA === mutedB ? sortChannelsByDisplayName(locale, a, b) : Number(mutedA) - Number(mutedB);
}

/** When something last happened in the channel; a loaded post can be newer than the record. */
export const getLastActivityAt = (lastPosts: Dict<PostRecord>, channel: ChannelRecord): number =>
  Math.max(channel.last_post_at ?? 0, lastPosts[channel.id]?.create_at ?? 0);

export const sortChannelsByRecency = (lastPosts: Dict<PostRecord>, a: ChannelRecord, b: ChannelRecord): number =>
  getLastActivityAt(lastPosts, b) - getLastActivityAt(lastPosts, a);

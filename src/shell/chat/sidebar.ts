import { ChannelTypes } from '@/client/action-types/channels';
import { PreferenceTypes } from '@/client/action-types/preferences';
import { RoleTypes, UserTypes } from '@/client/action-types/users';
import type { StoreAction, ThunkResult } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { Preferences } from '@/client/constants/preferences';
import type {
  ChannelMembership,
  ChannelRecord,
  Dict,
  PostRecord,
  PreferenceRecord,
  UserRecord,
} from '@/client/records';
import { toError } from '@/common/errors';
import { getCurrentChannelId, getCurrentUserId, getUsers } from '@/entities/base';
import { getUserIdFromChannelName, isDirectChannel, isGroupChannel } from '@/entities/channels/helpers';
import { isAutoClosed } from '@/entities/channels/visibility';
import { getConfig } from '@/entities/general/selectors';
import { toServerTime } from '@/entities/general/server-time';
import { getLastCreateAt, isPostPendingOrFailed } from '@/entities/posts/helpers';
import { buildPreference, getPreferenceValue } from '@/entities/preferences/helpers';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { removeUserFromList } from '@/entities/users/helpers';
import { getUserIdsInChannels } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';

export { newMessageActions as markChannelAsUnread } from '@/entities/channels/counts';

// Nothing here changes the store: the answers are actions that the caller puts into its own batch.

type MyPreferences = Dict<PreferenceRecord>;
type ProfilesInChannel = { data: { channelId: string; users: UserRecord[] } };

const receivedPreferences = (data: PreferenceRecord[]) => ({ type: PreferenceTypes.RECEIVED_PREFERENCES, data });

// --- What the user's preferences say of a channel ---

export const isDirectChannelVisible = (
  currentUserId: string,
  myPreferences: MyPreferences,
  channel: Pick<ChannelRecord, 'name'>,
): boolean => {
  const otherId = getUserIdFromChannelName(currentUserId, channel.name);
  return getPreferenceValue(myPreferences, Preferences.CATEGORY_DIRECT_CHANNEL_SHOW, otherId) === 'true';
};

export const isGroupChannelVisible = (myPreferences: MyPreferences, channel: Pick<ChannelRecord, 'id'>): boolean =>
  getPreferenceValue(myPreferences, Preferences.CATEGORY_GROUP_CHANNEL_SHOW, channel.id) === 'true';

/** From when on a channel's posts are asked for: what was missed while there was no connection, else the newest post. */
export function getChannelSinceValue(state: StoreState, channelId: string, postIds: readonly string[]): number {
  const last = state.views.channel.lastGetPosts[channelId];
  if (last && last < (state.websocket.lastConnectAt || 0)) return toServerTime(state, last);
  // What was not sent carries the time of this device and says nothing of what the server has.
  const sent = postIds.flatMap((id): PostRecord[] => {
    const post = state.entities.posts.posts[id];
    return post && !isPostPendingOrFailed(post) ? [post] : [];
  });
  return getLastCreateAt(sent);
}

// --- Conversations in the sidebar ---

async function loadProfilesInChannel(
  state: StoreState,
  channelId: string,
): Promise<ProfilesInChannel | { error: unknown }> {
  try {
    const users = await Client4.getProfilesInChannel(channelId);
    return { data: { channelId, users: removeUserFromList(getCurrentUserId(state), users) } };
  } catch (error) {
    return { error };
  }
}

type ProfileFetch = ReturnType<typeof loadProfilesInChannel>;
type Partner = { channelId: string; userId: string };
type SidebarUpdate = { preferences: PreferenceRecord[]; fetch?: ProfileFetch; partner?: Partner };

const receivedProfiles = (data: ProfilesInChannel[]) => ({
  type: UserTypes.RECEIVED_BATCHED_PROFILES_IN_CHANNEL,
  data,
});

/** One request for all: there can be hundreds of them, and what the user looks at would wait behind as many. */
async function loadPartners(state: StoreState, partners: Partner[]): Promise<Awaited<ProfileFetch>[]> {
  if (!partners.length) return [];
  const users = await Client4.getProfilesByIds(partners.map(({ userId }) => userId)).catch(() => null);
  // One failure would leave all conversations out of the list. Asked for one by one, it leaves out one.
  if (!users) return Promise.all(partners.map(({ channelId }) => loadProfilesInChannel(state, channelId)));
  const usersOf = (userId: string) => users.filter(({ id }) => id === userId);
  return partners.map(({ channelId, userId }) => ({ data: { channelId, users: usersOf(userId) } }));
}

async function buildBatchedProfilesAction(state: StoreState, partners: Partner[], fetches: ProfileFetch[]) {
  if (!partners.length && !fetches.length) return null;
  const results = await Promise.all([loadPartners(state, partners), Promise.all(fetches)]);
  return receivedProfiles(results.flat().filter((result): result is ProfilesInChannel => 'data' in result));
}

/** The preferences that show a conversation again. */
const showAgain = (category: string, userId: string, name: string, channelId: string): PreferenceRecord[] => [
  buildPreference(category, userId, name),
  buildPreference(Preferences.CATEGORY_CHANNEL_OPEN_TIME, userId, channelId, String(Date.now())),
];

/** A hidden direct channel comes back for a mention. */
function prepareDirectChannelForSidebar(
  state: StoreState,
  channel: ChannelRecord,
  member: ChannelMembership | undefined,
  knownMemberIds: readonly string[],
): SidebarUpdate {
  const currentUserId = getCurrentUserId(state);
  const myPreferences = getMyPreferences(state);
  const otherId = getUserIdFromChannelName(currentUserId, channel.name);
  const archivedAt = getUsers(state)[otherId]?.delete_at ?? 0;
  const current = getCurrentChannelId(state);
  const isShown =
    isDirectChannelVisible(currentUserId, myPreferences, channel) &&
    !isAutoClosed(getConfig(state), myPreferences, channel, channel.last_post_at, archivedAt, current);
  const isMentioned = (member?.mention_count ?? 0) > 0;
  // Somebody who is gone is not among the members that the server tells, however often it is asked.
  const isGone = getUserIdsInChannels(state)[channel.id] !== undefined && getUsers(state)[otherId] !== undefined;
  const isKnown = otherId === currentUserId || knownMemberIds.includes(otherId) || isGone;
  const isNeeded = (isMentioned || isShown) && !isKnown;

  const category = Preferences.CATEGORY_DIRECT_CHANNEL_SHOW;
  return {
    preferences: !isShown && isMentioned ? showAgain(category, currentUserId, otherId, channel.id) : [],
    partner: isNeeded ? { channelId: channel.id, userId: otherId } : undefined,
  };
}

/** A hidden group channel comes back for anything unread. */
function prepareGroupChannelForSidebar(
  state: StoreState,
  channel: ChannelRecord,
  member: ChannelMembership | undefined,
  knownMemberIds: readonly string[],
): SidebarUpdate {
  const currentUserId = getCurrentUserId(state);
  const myPreferences = getMyPreferences(state);
  const isShown =
    isGroupChannelVisible(myPreferences, channel) &&
    !isAutoClosed(getConfig(state), myPreferences, channel, channel.last_post_at, 0);
  const isActive = member ? member.mention_count > 0 || member.msg_count < channel.total_msg_count : false;

  const category = Preferences.CATEGORY_GROUP_CHANNEL_SHOW;
  return {
    preferences: !isShown && isActive ? showAgain(category, currentUserId, channel.id, channel.id) : [],
    // The list of conversations shows hidden ones, too, with the pictures of their members.
    fetch: knownMemberIds.length ? undefined : loadProfilesInChannel(state, channel.id),
  };
}

/** What the sidebar needs after a team's channels were loaded: which conversations show again, and who is in them. */
export async function loadSidebarDirectMessagesProfiles(
  state: StoreState,
  channels: readonly ChannelRecord[] | Dict<ChannelRecord>,
  channelMembers: readonly ChannelMembership[],
): Promise<StoreAction[]> {
  const currentUserId = getCurrentUserId(state);
  const membersInChannels = getUserIdsInChannels(state);
  const memberships = new Map(channelMembers.map((member) => [member.channel_id, member]));
  const actions: StoreAction[] = [];
  const withStatus = new Set<string>();
  const updates: SidebarUpdate[] = [];
  for (const channel of Object.values(channels)) {
    if (!isDirectChannel(channel) && !isGroupChannel(channel)) continue;
    const known = [...(membersInChannels[channel.id] ?? [])].filter((id) => id !== currentUserId);
    for (const id of known) withStatus.add(id);
    const prepare = isDirectChannel(channel) ? prepareDirectChannelForSidebar : prepareGroupChannelForSidebar;
    updates.push(prepare(state, channel, memberships.get(channel.id), known));
  }

  const preferences = updates.flatMap((update) => update.preferences);
  if (preferences.length) {
    // Should the server refuse, the next load asks it again.
    Client4.savePreferences(currentUserId, preferences).catch(() => undefined);
    actions.push(receivedPreferences(preferences));
  }

  const profiles = await buildBatchedProfilesAction(
    state,
    updates.flatMap(({ partner }) => partner ?? []),
    updates.flatMap(({ fetch }) => fetch ?? []),
  );
  if (profiles) {
    actions.push(profiles);
    for (const { id } of profiles.data.flatMap(({ data }) => data.users)) withStatus.add(id);
  }

  if (withStatus.size) {
    const statuses = await Client4.getStatusesByIds([...withStatus]).catch(() => []);
    if (statuses?.length) actions.push({ type: UserTypes.RECEIVED_STATUSES, data: statuses });
  }
  return actions;
}

/** Shows a direct channel, on this device only. */
export function makeDirectChannelVisibleIfNecessary(state: StoreState, otherUserId: string): StoreAction | null {
  const category = Preferences.CATEGORY_DIRECT_CHANNEL_SHOW;
  const value = getPreferenceValue(getMyPreferences(state), category, otherUserId);
  if (value && value !== 'false') return null;
  return receivedPreferences([buildPreference(category, getCurrentUserId(state), otherUserId)]);
}

/** Shows a group channel, on this device only, with its members. */
export async function makeGroupMessageVisibleIfNecessary(
  state: StoreState,
  channelId: string,
): Promise<StoreAction[] | null> {
  const category = Preferences.CATEGORY_GROUP_CHANNEL_SHOW;
  const value = getPreferenceValue(getMyPreferences(state), category, channelId);
  if (value && value !== 'false') return null;
  const profiles = await loadProfilesInChannel(state, channelId);
  return [
    ...('data' in profiles ? [receivedProfiles([profiles])] : []),
    receivedPreferences([buildPreference(category, getCurrentUserId(state), channelId)]),
  ];
}

/** The profiles that direct channels need which were shown on another device. */
export async function getAddedDmUsersIfNecessary(
  state: StoreState,
  preferences: readonly PreferenceRecord[],
): Promise<StoreAction[]> {
  const ids = preferences
    .filter(({ category, value }) => category === Preferences.CATEGORY_DIRECT_CHANNEL_SHOW && value === 'true')
    .map(({ name }) => name);
  const isMissing = (id: string) => !getUsers(state)[id] && id !== getCurrentUserId(state);
  if (!ids.some(isMissing)) return [];
  // The preferences count also when the profiles cannot be had now.
  const profiles = await Client4.getProfilesByIds(ids).catch(() => []);
  return profiles?.length ? [{ type: UserTypes.RECEIVED_PROFILES_LIST, data: profiles }] : [];
}

// --- Channels that the store lacks ---

async function answer<T>(request: Promise<T>): Promise<ThunkResult<T>> {
  try {
    return { data: await request };
  } catch (thrown) {
    return { error: toError(thrown) };
  }
}

export const fetchMyChannel = (channelId: string): Promise<ThunkResult<ChannelRecord>> =>
  answer(Client4.getChannel(channelId));
export const fetchMyChannelMember = (channelId: string): Promise<ThunkResult<ChannelMembership>> =>
  answer(Client4.getMyChannelMember(channelId));

/** A channel, the user's membership and its roles; without what could not be had. */
export async function fetchChannelAndMyMember(channelId: string): Promise<StoreAction[]> {
  const actions: StoreAction[] = [];
  try {
    const [channel, member] = await Promise.all([Client4.getChannel(channelId), Client4.getMyChannelMember(channelId)]);
    actions.push(
      { type: ChannelTypes.RECEIVED_CHANNEL, data: channel },
      { type: ChannelTypes.RECEIVED_MY_CHANNEL_MEMBER, data: member },
    );
    const roles = await Client4.getRolesByNames(member.roles.split(' '));
    if (roles?.length) actions.push({ type: RoleTypes.RECEIVED_ROLES, data: roles });
  } catch {
    // The caller goes on with what has come.
  }
  return actions;
}

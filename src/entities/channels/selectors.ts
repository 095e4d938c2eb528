import { createSelector } from 'reselect';
import { General } from '@/client/constants/general';
import { Permissions } from '@/client/constants/permissions';
import type { ChannelMembership, ChannelRecord, ChannelStats, Dict, PostRecord } from '@/client/records';
import { createIdsSelector } from '@/common/selectors';
import {
  getCurrentChannelId,
  getCurrentCompanyTeamId,
  getCurrentTeamId,
  getCurrentUser,
  getCurrentUserId,
  getMyChannelMemberships,
  getUsers,
} from '@/entities/base';
import { makeGetIdsByName } from '@/entities/channels/by-name';
import {
  type CompletedChannel,
  completeDirectChannelInfo,
  getChannelByName as findChannelByName,
  getUserIdFromChannelName,
  isArchivedChannel,
  isDefault,
  isDirectChannel,
  isGroupChannel,
  isOpenChannel,
  isPrivateChannel,
  isTeamBoard,
  sortChannelsByDisplayName,
  type UsersSlice,
} from '@/entities/channels/helpers';
import { canManageMembersOldPermissions } from '@/entities/channels/permissions';
import {
  type buildDisplayableChannelList,
  buildDisplayableChannelListWithUnreadSection,
} from '@/entities/channels/sections';
import { createRecordSelector } from '@/entities/general/create-record-selector';
import { keyBy } from '@/entities/general/key-by';
import { getConfig, hasNewPermissions } from '@/entities/general/selectors';
import { getAllPosts, getLastPostPerChannel } from '@/entities/posts/selectors';
import { getMyPreferences, getTeammateNameDisplaySetting, getVisibleTeammate } from '@/entities/preferences/selectors';
import { haveIChannelPermission, haveITeamPermission } from '@/entities/roles/selectors';
import { getCurrentTeamMembership, getMyTeams } from '@/entities/teams/selectors';
import { getUserIdsInChannels, getUserStatuses, isCurrentUserSystemAdmin } from '@/entities/users/selectors';
import type { IdSets, StoreState } from '@/store/state';

// --- Records -----------------------------------------------------------------

export const getAllChannels = (state: StoreState): Dict<ChannelRecord> => state.entities.channels.channels;
export const getAllChannelStats = (state: StoreState): Dict<ChannelStats> => state.entities.channels.stats;
export const getChannelsInTeam = (state: StoreState): IdSets => state.entities.channels.channelsInTeam;
export const getChannelMembersInChannels = (state: StoreState): Dict<Dict<ChannelMembership>> =>
  state.entities.channels.membersInChannel;

export const isManuallyUnread = (state: StoreState, channelId: string | null | undefined): boolean =>
  Boolean(channelId && state.entities.channels.manuallyUnread[channelId]);

/** The first of the name; every team has its own "general". */
export const getChannelByName = (state: StoreState, name: string): ChannelRecord | null =>
  findChannelByName(getAllChannels(state), name);
export const getChannelIdByName = (channelsById: Dict<ChannelRecord>, name: string): string | undefined =>
  findChannelByName(channelsById, name)?.id;

export const getMyChannelMember = (state: StoreState, channelId: string): ChannelMembership | null =>
  getMyChannelMemberships(state)[channelId] ?? null;

// --- Boards and topics -------------------------------------------------------

export const isBoard = ({ type }: ChannelRecord): boolean => type === General.BB_CHANNEL;

export const makeFilterInTeam = (accepts: (channel: ChannelRecord) => boolean) =>
  createRecordSelector([getAllChannels, (_: StoreState, teamId: string) => teamId], (channels, teamId) =>
    Object.fromEntries(
      Object.entries(channels).filter(([, channel]) => channel.team_id === teamId && accepts(channel)),
    ),
  );

export const getBulletinChannelsInTeam = makeFilterInTeam(isBoard);

export const getCurrentBBChannelInTeam = (state: StoreState, teamId: string): string =>
  Object.values(getAllChannels(state)).find((channel) => channel.team_id === teamId && isBoard(channel))?.id ?? '';

const findTeamBoardId = (channels: Dict<ChannelRecord>, teamId: string): string | undefined =>
  Object.values(channels).find((channel) => isTeamBoard(channel, teamId))?.id;

/** The board of the user's company, once it is loaded. */
export const getCompanyBulletinChannelId = createSelector([getAllChannels, getCurrentCompanyTeamId], findTeamBoardId);
/** The board of the open team, once it is loaded. */
export const getCurrentTeamBoardId = createSelector([getAllChannels, getCurrentTeamId], findTeamBoardId);

/** The topics that the user follows. */
export const getSubscribedChannels = (state: StoreState): Dict<ChannelRecord> =>
  state.entities.channels.subscribedChannels;
export const getTopic = (state: StoreState, channelId: string): ChannelRecord | undefined =>
  getSubscribedChannels(state)[channelId];

/** Followed topics are known before the channels of their team are loaded. */
export const getChannelOrTopic = (state: StoreState, channelId: string): ChannelRecord | undefined =>
  getAllChannels(state)[channelId] ?? getTopic(state, channelId);

// --- Conversations get their names -------------------------------------------

export const getDirectChannelsSet = createSelector(
  [(state: StoreState) => getChannelsInTeam(state)['']],
  (ids): ReadonlySet<string> => new Set(ids),
);

const getTeammateIds = createIdsSelector(
  [getAllChannels, getCurrentUserId, getVisibleTeammate],
  (channels, currentUserId, visibleTeammates) => [
    ...visibleTeammates,
    ...Object.values(channels)
      .filter(isDirectChannel)
      .map(({ name }) => getUserIdFromChannelName(currentUserId, name)),
  ],
);

/** Only these statuses show in channel lists; the others may come and go without the lists being made again. */
const getTeammateStatuses = createRecordSelector(
  [getUserStatuses, getTeammateIds],
  (statuses, ids): Dict<string> =>
    Object.fromEntries(ids.flatMap((id) => (statuses[id] === undefined ? [] : [[id, statuses[id]]]))),
);

const getUsersSlice = createSelector(
  [getCurrentUserId, getUsers, getTeammateStatuses, getUserIdsInChannels],
  (currentUserId, profiles, statuses, profilesInChannel): UsersSlice => ({
    currentUserId,
    profiles,
    statuses,
    profilesInChannel,
  }),
);

const completedCopies = new WeakMap<ChannelRecord, CompletedChannel>();

/** The earlier copy serves on while it says the same, so that rows and lists stay the same objects. */
function complete(users: UsersSlice, teammateNameDisplay: string, channel: ChannelRecord): CompletedChannel {
  const copy = completeDirectChannelInfo(users, teammateNameDisplay, channel);
  if (copy === channel) return channel;
  const known = completedCopies.get(channel);
  if (
    known?.display_name === copy.display_name &&
    known.status === copy.status &&
    known.teammate_id === copy.teammate_id
  ) {
    return known;
  }
  completedCopies.set(channel, copy);
  return copy;
}

export const getChannel = createSelector(
  [
    (state: StoreState, channelId: string) => getAllChannels(state)[channelId],
    getUsersSlice,
    getTeammateNameDisplaySetting,
  ],
  (channel, users, teammateNameDisplay) => channel && complete(users, teammateNameDisplay, channel),
);
export const makeGetChannel =
  () =>
  (state: StoreState, { id }: { id: string }): CompletedChannel | undefined =>
    getChannel(state, id);

export const completedOf = (accepts: (channel: ChannelRecord) => boolean) =>
  createIdsSelector(
    [getAllChannels, getDirectChannelsSet, getUsersSlice, getTeammateNameDisplaySetting],
    (channels, ids, users, teammateNameDisplay) =>
      [...ids].flatMap((id) => {
        const channel = channels[id];
        return channel && accepts(channel) ? [complete(users, teammateNameDisplay, channel)] : [];
      }),
  );

export const getAllDirectChannels = completedOf(() => true);

// --- The current channel -----------------------------------------------------

export const getCurrentChannel = (state: StoreState): CompletedChannel | undefined =>
  getChannel(state, getCurrentChannelId(state));
export const getCurrentChannelStats = (state: StoreState): ChannelStats | undefined =>
  getAllChannelStats(state)[getCurrentChannelId(state)];

type MaybeChannel = ChannelRecord | null | undefined;

/** A rule for "general" that the server switches on and that leaves administrators out. */
const appliesToDefaultChannel =
  (setting: string) =>
  (state: StoreState, channel: MaybeChannel): boolean =>
    Boolean(channel && isDefault(channel)) && getConfig(state)[setting] === 'true' && !isCurrentUserSystemAdmin(state);

export const isChannelReadOnly = appliesToDefaultChannel('ExperimentalDefaultChannelIsReadOnly');
export const shouldHideDefaultChannel = appliesToDefaultChannel('ExperimentalHideDefaultChannelInSidebar');
export const isChannelReadOnlyById = (state: StoreState, channelId: string): boolean =>
  isChannelReadOnly(state, getAllChannels(state)[channelId]);

/** Whether the user may add and remove members of a channel. */
export const canManageMembersOf = (state: StoreState, channelId: string): boolean => {
  const channel = getAllChannels(state)[channelId];
  const user = getCurrentUser(state);
  if (!channel || isArchivedChannel(channel)) return false;
  if (isDirectChannel(channel) || isGroupChannel(channel) || isDefault(channel)) return false;
  if (hasNewPermissions(state)) {
    const permission = getMembersPermission(channel);
    return !permission || haveIChannelPermission(state, { team: channel.team_id, channel: channelId, permission });
  }
  const membership = getMyChannelMember(state, channelId);
  const teamMembership = getCurrentTeamMembership(state);
  return Boolean(
    user && membership && canManageMembersOldPermissions(channel, user, teamMembership, membership, getConfig(state)),
  );
};
export const canManageChannelMembers = (state: StoreState): boolean =>
  canManageMembersOf(state, getCurrentChannelId(state));

export function getMembersPermission(channel: ChannelRecord): string | null {
  if (isOpenChannel(channel)) return Permissions.MANAGE_PUBLIC_CHANNEL_MEMBERS;
  return isPrivateChannel(channel) ? Permissions.MANAGE_PRIVATE_CHANNEL_MEMBERS : null;
}

// --- The channels of a team --------------------------------------------------

const getLocale = (state: StoreState): string | undefined => getCurrentUser(state)?.locale;

export const getChannelSetInCurrentTeam = (state: StoreState): Set<string> | undefined =>
  getChannelsInTeam(state)[getCurrentTeamId(state)];

const getIdsInCurrentTeamByName = makeGetIdsByName(
  createIdsSelector([getAllChannels, getChannelSetInCurrentTeam], (channels, ids) =>
    [...(ids ?? [])].flatMap((id) => channels[id] ?? []),
  ),
);
export const getChannelsInCurrentTeam = createIdsSelector(
  [getAllChannels, getIdsInCurrentTeamByName],
  (channels, ids) => ids.flatMap((id) => channels[id] ?? []),
);

export const getChannelsNameMapInTeam = createRecordSelector(
  [getAllChannels, (state: StoreState, teamId: string) => getChannelsInTeam(state)[teamId]],
  (channels, ids) =>
    keyBy(
      [...(ids ?? [])].flatMap((id) => channels[id] ?? []),
      ({ name }) => name,
    ),
);
export const getChannelsNameMapInCurrentTeam = (state: StoreState): Dict<ChannelRecord> =>
  getChannelsNameMapInTeam(state, getCurrentTeamId(state));

/** The team's channels that the user is in, then the user's conversations. */
export const getMyChannels = createIdsSelector(
  [getChannelsInCurrentTeam, getAllDirectChannels, getMyChannelMemberships],
  (teamChannels, directChannels, myMembers): CompletedChannel[] =>
    [...teamChannels, ...directChannels].filter(({ id }) => myMembers[id]),
);

/** The open channels of the team that the user could join. */
export const getOtherChannels = createIdsSelector(
  [
    getChannelsInCurrentTeam,
    getMyChannelMemberships,
    (_: StoreState, includeDeleted?: boolean) => includeDeleted ?? true,
  ],
  (channels, myMembers, includeDeleted) =>
    channels.filter(
      (channel) => isOpenChannel(channel) && !myMembers[channel.id] && (includeDeleted || !isArchivedChannel(channel)),
    ),
);

export const getArchivedChannels = createIdsSelector(
  [getChannelsInCurrentTeam, getMyChannelMemberships],
  (channels, myMembers) => channels.filter((channel) => myMembers[channel.id] && isArchivedChannel(channel)),
);

const getMarkedChannels = createSelector([getMyChannels, getCurrentChannelId], (channels, currentId) =>
  channels.map((channel) => ({ ...channel, isCurrent: channel.id === currentId })),
);

export const sectionsOf = (build: typeof buildDisplayableChannelList) =>
  createSelector(
    [
      getUsersSlice,
      getMarkedChannels,
      getMyChannelMemberships,
      getConfig,
      getMyPreferences,
      getTeammateNameDisplaySetting,
      getLastPostPerChannel,
    ],
    build,
  );

export const getChannelsWithUnreadSection = sectionsOf(buildDisplayableChannelListWithUnreadSection);

// --- Where to go in a team ---------------------------------------------------

export const getDefaultChannel = (state: StoreState): ChannelRecord | undefined =>
  Object.values(getAllChannels(state)).find(
    (channel) => channel.team_id === getCurrentTeamId(state) && isDefault(channel),
  );

export const getDefaultChannelForTeams = createRecordSelector(
  [getAllChannels],
  (channels): Dict<ChannelRecord> =>
    Object.fromEntries(
      Object.values(channels)
        .filter(isDefault)
        .map((channel) => [channel.team_id, channel]),
    ),
);

/** The user's first channel by name in each team. */
export const getMyFirstChannelForTeams = createRecordSelector(
  [getAllChannels, getMyChannelMemberships, getMyTeams, getLocale],
  (channels, myMembers, teams, locale): Dict<ChannelRecord> => {
    const teamIds = new Set(teams.map(({ id }) => id));
    const first: Dict<ChannelRecord> = {};
    for (const channel of Object.values(channels)) {
      if (!myMembers[channel.id] || !teamIds.has(channel.team_id) || isBoard(channel) || isArchivedChannel(channel))
        continue;
      const known = first[channel.team_id];
      if (!known || sortChannelsByDisplayName(locale, channel, known) < 0) first[channel.team_id] = channel;
    }
    return first;
  },
);

/** The name of the channel to show when the user comes to a team or loses the channel that was open. */
export const getRedirectChannelNameForTeam = (state: StoreState, teamId: string): string => {
  const general = getDefaultChannelForTeams(state)[teamId];
  const isMember = Boolean(general && getMyChannelMember(state, general.id));
  const mayJoin =
    !hasNewPermissions(state) ||
    haveITeamPermission(state, { team: teamId, permission: Permissions.JOIN_PUBLIC_CHANNELS });
  if (isMember || mayJoin) return General.DEFAULT_CHANNEL;
  return getMyFirstChannelForTeams(state)[teamId]?.name ?? General.DEFAULT_CHANNEL;
};

// --- People and posts --------------------------------------------------------

/** The current user and everybody who shares a loaded channel. */
export const getKnownUsers = createSelector(
  [getChannelMembersInChannels, getCurrentUserId],
  (members, currentUserId): ReadonlySet<string> =>
    new Set([
      currentUserId,
      ...Object.values(members).flatMap((inChannel) => Object.values(inChannel).map(({ user_id }) => user_id)),
    ]),
);

/** A selector of the post ids that meet a condition on the post and its channel. */
export function filterPostIds(condition: (channel: ChannelRecord, post: PostRecord) => boolean) {
  if (typeof condition !== 'function') throw new TypeError(`${condition} is not a function`);
  return createIdsSelector(
    [getAllPosts, getAllChannels, (_: StoreState, postIds: readonly string[]) => postIds],
    (posts, channels, postIds) =>
      postIds.filter((id) => {
        const post = posts[id];
        const channel = post && channels[post.channel_id];
        return channel && condition(channel, post);
      }),
  );
}

import { ChannelTypes } from '@/client/action-types/channels';
import { GeneralTypes } from '@/client/action-types/general';
import { NotificationTypes } from '@/client/action-types/posts';
import { PreferenceTypes } from '@/client/action-types/preferences';
import { TeamTypes } from '@/client/action-types/teams';
import { EmploymentInfoTypes, RoleTypes, UserTypes } from '@/client/action-types/users';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction, Thunk, ThunkResult } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import type { ChannelMembership, ChannelRecord } from '@/client/records';
import { isRefused } from '@/common/errors';
import { EventEmitter } from '@/common/events';
import { perSession } from '@/common/per-session';
import { isMinimumServerVersion } from '@/common/versions';
import {
  getCurrentChannelId,
  getCurrentTeamId,
  getCurrentUserId,
  getMyChannelMemberships,
  getTeams,
  getUsers,
} from '@/entities/base';
import { getCountChanges } from '@/entities/channels/counts';
import { leftChannel } from '@/entities/channels/received';
import { getAllChannels, getChannelsInTeam, getMyChannelMember } from '@/entities/channels/selectors';
import { toServerTime } from '@/entities/general/server-time';
import { getPosts, getPostsSince, getPostThread } from '@/entities/posts/loading';
import { getNewestPostTime, getPost, getPostIdsInChannel } from '@/entities/posts/selectors';
import { loadRolesOf } from '@/entities/roles/actions';
import { removeUserFromList } from '@/entities/users/helpers';
import { getUserStatuses } from '@/entities/users/selectors';
import { getStatusesByIds } from '@/entities/users/statuses';
import { isReadingBack, loadChannelsForTeam, markChannelViewedAndReadOnReconnect } from '@/shell/chat/channel';
import { newestPostsLoaded } from '@/shell/chat/channel-posts';
import { keepFailed } from '@/shell/chat/drafts';
import { canViewArchivedChannels } from '@/shell/live/channels';
import { handleLeaveTeam } from '@/shell/live/session';
import { type LoadedSession, loadMe, withSavedMeanwhile } from '@/shell/session/session';
import type { StoreState } from '@/store/state';

// What was missed while there was no connection.

/** What was on its way when the server was last heard comes again; and this device's clock may have been set since. */
const OVERLAP = 5 * 60 * 1000;
const RETRY_TIME = 5000;
const LONGEST_RETRY_TIME = 60_000;
const MAX_RECOUNTS = 3;

/** Answers whether the load is still wanted: a newer one covers the same time. */
type IsWanted = () => boolean;

/** Rises with each load, so that an earlier one can tell that a newer one covers its time. */
let loads = 0;

/** Until when the store is known to be complete; null while nothing is missing. */
const complete = perSession((): { until: number | null } => ({ until: null }));

/** Channels whose loaded posts may have changed since then, to be looked at when they are opened. */
const outdated = perSession(() => new Map<string, number>());

const connected = (timestamp: number): StoreAction => ({ type: GeneralTypes.WEBSOCKET_SUCCESS, timestamp, data: null });

/** Loaded users who have changed since then. */
async function getChangedProfiles(state: StoreState, since: number): Promise<StoreAction[]> {
  const userIds = Object.keys(getUsers(state));
  if (!since || !userIds.length || !isMinimumServerVersion(Client4.serverVersion, 5, 14)) return [];
  const changed = await Client4.getProfilesByIds(userIds, { since });
  const others = removeUserFromList(getCurrentUserId(state), changed);
  return others.length ? [{ type: UserTypes.RECEIVED_PROFILES_LIST, data: others }] : [];
}

// --- Posts ---

/** What was deleted or left meanwhile is refused each time. */
const isWorthRepeating = ({ error }: ThunkResult): boolean => Boolean(error && !isRefused(error));

function markOutdated(state: StoreState, since: number): void {
  for (const channelId of Object.keys(state.entities.posts.lastPostTimes)) {
    if (!outdated.current.has(channelId)) outdated.current.set(channelId, since);
  }
}

/** Brings the posts of a channel that was loaded before the last break up to date, deletions included. */
export const updateOpenedChannel =
  (channelId: string): PlainThunk<Promise<boolean>> =>
  async (dispatch) => {
    const since = outdated.current.get(channelId);
    if (since === undefined) return true;
    outdated.current.delete(channelId);
    const result = await dispatch(getPostsSince(channelId, since));
    if (!isWorthRepeating(result)) return true;
    outdated.current.set(channelId, Math.min(since, outdated.current.get(channelId) ?? since));
    return false;
  };

/** The boards whose posts the feed shows. */
function getBoardsInFeed({ entities }: StoreState, feedId: string): string[] {
  const { posts, postsInChannel } = entities.posts;
  const ids = (postsInChannel[feedId] ?? []).flatMap((block) => block.order);
  return [...new Set(ids.flatMap((id) => posts[id]?.channel_id ?? []))];
}

/** Whether others have written in the channel since then. */
const hasNews = (state: StoreState, channelId: string, since: number): boolean =>
  (getPostIdsInChannel(state, channelId) ?? []).some((id) => {
    const post = getPost(state, id);
    return post !== undefined && post.create_at > since && post.user_id !== getCurrentUserId(state);
  });

/** What came to the open channel during the break is new there, and not what was read before it. */
const showNews =
  (channelId: string, seenUntil: number): PlainThunk =>
  (dispatch, getState) => {
    // Whoever is further up has not read it yet.
    if (isReadingBack(channelId)) return;
    const state = getState();
    const viewedAt = getMyChannelMember(state, channelId)?.last_viewed_at ?? 0;
    // On a slow line the channel counts as viewed before that has come.
    const last_viewed_at = [viewedAt, seenUntil].find((since) => hasNews(state, channelId, since));
    if (!last_viewed_at) return;
    dispatch({ type: ChannelTypes.RECEIVED_LAST_VIEWED_AT, data: { channel_id: channelId, last_viewed_at } });
  };

/** Loads what is on screen; other channels and threads wait until they are opened. */
const loadMissedPosts = (): PlainThunk<Promise<boolean>> => async (dispatch, getState) => {
  const time = Date.now();
  const state = getState();
  const channelId = getCurrentChannelId(state);
  const feedId = state.views.channel.homeChannelId;
  const rootId = state.entities.posts.selectedPostId;
  const isFeedLoaded = Boolean(state.entities.posts.postsInChannel[feedId]);
  const seenUntil = getNewestPostTime(state, channelId);

  const pages = await Promise.all([
    ...(channelId && getMyChannelMember(state, channelId) ? [dispatch(getPosts(channelId))] : []),
    ...(isFeedLoaded ? [dispatch(getPosts(feedId))] : []),
    ...(rootId ? [dispatch(getPostThread(rootId))] : []),
  ]);
  // The new pages say nothing of what was changed or deleted further back.
  const shown = new Set([channelId, ...getBoardsInFeed(state, feedId)]);
  const updates = await Promise.all([...shown].map((id) => dispatch(updateOpenedChannel(id))));

  if (!updates.every(Boolean) || pages.some(isWorthRepeating)) return false;

  if (isFeedLoaded) dispatch(newestPostsLoaded(feedId, time));
  if (channelId) {
    dispatch(newestPostsLoaded(channelId, time));
    if (channelId === getCurrentChannelId(getState())) {
      dispatch(showNews(channelId, seenUntil));
      // What has just appeared on screen is read, as a new message there would be.
      dispatch(markChannelViewedAndReadOnReconnect(channelId));
    }
  }
  return true;
};

// --- Session and channels ---

function sessionActions({ user, ...session }: LoadedSession): StoreAction[] {
  return [
    { type: UserTypes.RECEIVED_ME, data: user },
    { type: PreferenceTypes.RECEIVED_ALL_PREFERENCES, data: session.preferences },
    { type: TeamTypes.RECEIVED_TEAMS_LIST, data: session.teams },
    { type: TeamTypes.RECEIVED_MY_TEAM_MEMBERS, data: session.teamMembers },
    // After the memberships, whose own counts may be missing.
    { type: TeamTypes.RECEIVED_MY_TEAM_UNREADS, data: session.teamUnreads },
    { type: GeneralTypes.CLIENT_CONFIG_RECEIVED, data: session.config },
    { type: ChannelTypes.RECEIVED_SUBSCRIBED_CHANNELS, data: session.subscribedChannels },
    { type: EmploymentInfoTypes.RECEIVED_INDUSTRIES, data: session.industries },
    { type: EmploymentInfoTypes.RECEIVED_OCCUPATIONS, data: session.occupations },
    ...(session.roles?.length ? [{ type: RoleTypes.RECEIVED_ROLES, data: session.roles }] : []),
  ];
}

type TeamChannels = { sync: true; teamId: string; channels: ChannelRecord[]; channelMembers: ChannelMembership[] };

/** Stores the team's channels, without those that the user is no longer in. */
function channelActions(state: StoreState, data: TeamChannels): StoreAction[] {
  const joined = new Set(data.channelMembers.map((member) => member.channel_id));
  const left = Object.keys(getMyChannelMemberships(state)).flatMap((id): StoreAction[] => {
    const channel = getAllChannels(state)[id];
    const isGone = channel?.team_id === data.teamId && !joined.has(id);
    return isGone ? [...keepFailed(state, id), leftChannel(channel, getCurrentUserId(state))] : [];
  });
  return [...left, { type: ChannelTypes.RECEIVED_MY_CHANNELS_WITH_MEMBERS, data }];
}

/** Counts that an event has changed while they were on their way are asked for again. */
const recount =
  (teamId: string, countedAt: number, isWanted: IsWanted): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    let changes = countedAt;
    for (let attempt = 0; attempt < MAX_RECOUNTS && changes !== getCountChanges(); attempt++) {
      changes = getCountChanges();
      const [channels, channelMembers, unreads] = await Promise.all([
        Client4.getMyChannels(teamId),
        Client4.getMyChannelMembers(teamId),
        Client4.getMyTeamUnreads(),
      ]);
      if (!isWanted()) return;
      const data: TeamChannels = { sync: true, teamId, channels, channelMembers };
      const actions = [
        { type: TeamTypes.RECEIVED_MY_TEAM_UNREADS, data: unreads },
        ...channelActions(getState(), data),
      ];
      dispatch(batchActions(actions, 'BATCH_WS_RECONNECT'));
    }
  };

/** The open channel may have been left or archived meanwhile. */
function tellOfLostChannel(before: StoreState, state: StoreState, teamId: string): void {
  const channelId = getCurrentChannelId(state);
  const channel = getAllChannels(state)[channelId];
  if (!channelId || (channel?.team_id && channel.team_id !== teamId)) return;
  const isReadable = channel && (!channel.delete_at || canViewArchivedChannels(state));
  if (!isReadable || !getMyChannelMember(state, channelId)) {
    // A private channel is not even known any more.
    const { display_name: name = '' } = channel ?? getAllChannels(before)[channelId] ?? {};
    const lost = { name, isArchived: Boolean(channel?.delete_at) };
    EventEmitter.emit('switch_to_default_channel', teamId, lost);
  }
}

const leaveTeam = (userId: string, teamId: string) =>
  handleLeaveTeam({
    event: '',
    data: { user_id: userId, team_id: teamId },
    broadcast: { channel_id: '', team_id: '', user_id: '' },
  });

/** Loads the session and its channels anew, as a sign-in does, and then the posts. Answers whether all has come. */
const loadMissed =
  (since: number, isWanted: IsWanted): PlainThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const countedAt = getCountChanges();
    const before = getState();
    const { data: session } = await dispatch(loadMe(undefined, true, true));
    if (!session || !isWanted()) return false;

    const state = getState();
    const currentTeamId = getCurrentTeamId(state);
    const joined = session.teamMembers.filter((member) => !member.delete_at).map((member) => member.team_id);
    // Also those of the company, when its board was opened.
    const teamIds = joined.filter((id) => id === currentTeamId || getChannelsInTeam(state)[id]?.size);
    const [profiles, ...teams] = await Promise.all([
      getChangedProfiles(state, since),
      ...teamIds.map((teamId) => dispatch(loadChannelsForTeam(teamId, true))),
    ]);
    if (!isWanted()) return false;

    const loaded = teams.flatMap(({ data }): TeamChannels[] => {
      const { channels, channelMembers, teamId } = data ?? {};
      return channels && channelMembers && teamId ? [{ sync: true, teamId, channels, channelMembers }] : [];
    });
    const channels = loaded.flatMap((team) => channelActions(getState(), team));
    const current = withSavedMeanwhile(session, before, getState());
    dispatch(batchActions([...sessionActions(current), ...channels, ...profiles], 'BATCH_WS_RECONNECT'));
    void dispatch(loadRolesOf(...loaded.flatMap(({ channelMembers }) => channelMembers)));

    for (const teamId of Object.keys(getTeams(state))) {
      if (state.entities.teams.myMembers[teamId] && !joined.includes(teamId)) {
        dispatch(leaveTeam(session.user.id, teamId));
      }
    }
    if (joined.includes(currentTeamId)) {
      tellOfLostChannel(state, getState(), currentTeamId);
      await dispatch(recount(currentTeamId, countedAt, isWanted));
    }
    if (!isWanted()) return false;
    return (await dispatch(loadMissedPosts())) && loaded.length === teamIds.length;
  };

/** What is on screen beside channels and posts, if it was ever loaded. */
const loadMissedActivity = (): PlainThunk<Promise<void>> => async (dispatch, getState) => {
  const state = getState();
  const userIds = Object.keys(getUserStatuses(state));
  if (userIds.length) void dispatch(getStatusesByIds(userIds));
  if (Object.keys(state.entities.notifications.notifications).length) {
    dispatch({ type: NotificationTypes.RECEIVED_NOTIFICATION, data: await Client4.getNotifications() });
  }
};

/** Loads until all has come, the connection is lost again or somebody else has taken over. */
const catchUp =
  (load: number, retryTime = RETRY_TIME): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    const isWanted = () =>
      load === loads && getState().websocket.connected && userId !== '' && getCurrentUserId(getState()) === userId;
    if (!isWanted()) return;

    let isComplete = false;
    try {
      isComplete = await dispatch(loadMissed(complete.current.until ?? 0, isWanted));
      await dispatch(loadMissedActivity());
    } catch (error) {
      console.warn('What was missed could not be loaded', error);
      isComplete = false;
    }
    if (!isWanted()) return;
    if (isComplete) complete.current.until = null;
    else setTimeout(() => void dispatch(catchUp(load, Math.min(retryTime * 2, LONGEST_RETRY_TIME))), retryTime);
  };

// --- Connections ---

const getTimeBefore = (state: StoreState, time: number): number => Math.max(1, toServerTime(state, time) - OVERLAP);

/** Notes what may have changed. Answers since when; 0 in a new session, of which nothing was missed. */
function beginLoad(state: StoreState): number {
  loads += 1;
  const { lastDisconnectAt } = state.websocket;
  if (!lastDisconnectAt) return 0;
  const since = getTimeBefore(state, lastDisconnectAt);
  complete.current.until = Math.min(complete.current.until ?? since, since);
  markOutdated(state, complete.current.until);
  return complete.current.until;
}

/** What came after the channels were loaded and before the line was open. */
const loadStart =
  (load: number, since: number): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const channelId = getCurrentChannelId(state);
    const isLoaded = Boolean(state.entities.posts.postsInChannel[channelId]);
    if (isLoaded && !outdated.current.has(channelId)) outdated.current.set(channelId, since);
    await dispatch(updateOpenedChannel(channelId));
    const teamId = getCurrentTeamId(state);
    if (getChannelsInTeam(state)[teamId]?.size) await dispatch(recount(teamId, -1, () => load === loads));
  };

/** After a start: the session is being loaded, but stored users and posts are from the last time. */
export const doFirstConnect =
  (time: number): Thunk<true> =>
  async (dispatch, getState) => {
    const since = beginLoad(getState());
    dispatch(batchActions([connected(time)], 'BATCH_WS_CONNCET'));
    // Each channel is now looked at when it is opened.
    complete.current.until = null;
    try {
      const profiles = await getChangedProfiles(getState(), since);
      if (profiles.length) dispatch(batchActions(profiles, 'BATCH_WS_CONNCET'));
      await dispatch(loadStart(loads, getTimeBefore(getState(), time)));
    } catch (error) {
      console.warn('What has changed since the last time could not be loaded', error);
    }
    return { data: true };
  };

/** After a break: everything that may have changed comes anew. */
export const doReconnect =
  (time: number): Thunk<true> =>
  async (dispatch, getState) => {
    beginLoad(getState());
    dispatch(connected(time));
    await dispatch(catchUp(loads));
    return { data: true };
  };

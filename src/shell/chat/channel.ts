import { ChannelTypes } from '@/client/action-types/channels';
import { RoleTypes } from '@/client/action-types/users';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction, Thunk, ThunkResult } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { ChannelMembership, ChannelRecord, RoleRecord } from '@/client/records';
import { toError } from '@/common/errors';
import { EventEmitter } from '@/common/events';
import { perSession } from '@/common/per-session';
import { getCurrentChannelId, getCurrentTeamId, getCurrentUserId, getMyChannelMemberships } from '@/entities/base';
import { deleteChannel, fetchMyChannelsAndMembers, leaveChannel as leaveOnServer } from '@/entities/channels/actions';
import { getArrivals, getCountChanges, readActions } from '@/entities/channels/counts';
import { getChannelByName, getUnreadMessageCount, isDirectChannel, isGroupChannel } from '@/entities/channels/helpers';
import { receivedMyChannelMember } from '@/entities/channels/received';
import {
  getAllChannels,
  getBulletinChannelsInTeam,
  getChannelIdByName,
  getChannelsNameMapInTeam,
  getMyChannelMember,
  getRedirectChannelNameForTeam,
  isManuallyUnread,
} from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { toServerTime } from '@/entities/general/server-time';
import { getNewestPostTime } from '@/entities/posts/selectors';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { getTeamByName } from '@/entities/teams/selectors';
import { isOpen, updateProps } from '@/platform/navigation';
import { loadPostsIfNecessaryWithRetry, MAX_RETRIES } from '@/shell/chat/channel-posts';
import { loadUnreadChannelPosts } from '@/shell/chat/post';
import { INSERT_TO_COMMENT, INSERT_TO_DRAFT } from '@/shell/chat/post-box';
import { isDirectChannelVisible, isGroupChannelVisible, loadSidebarDirectMessagesProfiles } from '@/shell/chat/sidebar';
import { notePlace } from '@/shell/navigation/place';
import type { StoreState } from '@/store/state';

export const setChannelDisplayName = (displayName: string) => ({
  type: ViewTypes.SET_CHANNEL_DISPLAY_NAME,
  displayName,
});

// --- Marking as viewed and read ---

/** The user has seen the channel now and read what is in it. */
function viewedActions(state: StoreState, channelId: string, seenUntil: number): StoreAction[] {
  const member = getMyChannelMember(state, channelId);
  if (!member) return [];
  const channel = getAllChannels(state)[channelId];
  // It is held against the times of messages, and this device's clock may differ from the server's.
  const now = Date.now();
  const newest = Math.max(seenUntil, getNewestPostTime(state, channelId), channel?.last_post_at ?? 0);
  return [
    receivedMyChannelMember({ ...member, last_viewed_at: Math.max(newest, toServerTime(state, now)) || now }),
    ...(isManuallyUnread(state, channelId) ? [{ type: ChannelTypes.REMOVE_MANUALLY_UNREAD, data: { channelId } }] : []),
    ...(channel ? readActions(channel, member) : []),
  ];
}

/**
 * The channel becomes viewed and read. For the caller's batch; the server is told at once. `seenUntil` is the time of the
 * newest post that the batch brings.
 */
export function markAsViewedAndReadBatch(
  state: StoreState,
  channelId: string,
  markOnServer = true,
  seenUntil = 0,
): StoreAction[] {
  if (markOnServer) Client4.viewMyChannel(channelId).catch(() => undefined);
  return viewedActions(state, channelId, seenUntil);
}

export const markChannelViewedAndRead =
  (channelId: string, markOnServer = true): PlainThunk<{ data: true }> =>
  (dispatch, getState) => {
    const actions = markAsViewedAndReadBatch(getState(), channelId, markOnServer);
    dispatch(batchActions(actions, 'BATCH_MARK_CHANNEL_VIEWED_AND_READ'));
    return { data: true };
  };

/** Where somebody reads further up, and does not see what is written now. */
const readingBack = perSession(() => ({ channelId: '' }));

export const isReadingBack = (channelId: string): boolean => readingBack.current.channelId === channelId;

/** Whether what the user has not read yet stays unread although the channel is on the screen. */
const isKeptUnread = (state: StoreState, channelId: string): boolean =>
  isManuallyUnread(state, channelId) || isReadingBack(channelId);

export const markChannelViewedAndReadOnReconnect =
  (channelId: string): PlainThunk =>
  (dispatch, getState) => {
    if (!isKeptUnread(getState(), channelId)) dispatch(markChannelViewedAndRead(channelId));
  };

/** For the list of a channel, when its newest messages go out of sight or come back: what has come meanwhile is read then. */
export const setReadingBack =
  (channelId: string, isBack: boolean): PlainThunk =>
  (dispatch, getState) => {
    if (isBack === isReadingBack(channelId)) return;
    readingBack.current.channelId = isBack ? channelId : '';
    const state = getState();
    if (isBack || channelId !== getCurrentChannelId(state)) return;
    const [channel, member] = [getAllChannels(state)[channelId], getMyChannelMember(state, channelId)];
    if (channel && member && getUnreadMessageCount(channel, member)) {
      dispatch(markChannelViewedAndReadOnReconnect(channelId));
    }
  };

/** The list has gone, and nobody has seen more of it. */
export const endReadingBack = (channelId: string): void => {
  if (isReadingBack(channelId)) readingBack.current.channelId = '';
};

// --- The current channel ---

// What arrives in the current channel counts as read. So only a screen that shows a channel makes it current; while none
// does, the team's board is.

const select =
  (channelId: string): PlainThunk =>
  (dispatch, getState) => {
    const state = getState();
    const channel = getAllChannels(state)[channelId];
    if (!channel || channelId === getCurrentChannelId(state)) return;
    const member = getMyChannelMember(state, channelId) ?? undefined;
    const extra = { channel, member, teamId: channel.team_id || getCurrentTeamId(state) };
    dispatch({ type: ChannelTypes.SELECT_CHANNEL, data: channelId, extra });
  };

/** Makes a channel the current one. Its posts are loaded also when it is that already. */
export const handleSelectChannel =
  (channelId: string): PlainThunk<Promise<void>> =>
  async (dispatch) => {
    void dispatch(loadPostsIfNecessaryWithRetry(channelId));
    dispatch(select(channelId));
  };

/** For the screen that shows the channel, when it appears: the channel becomes current, and what is in it is read. */
export const viewChannel =
  (channelId: string): PlainThunk =>
  (dispatch, getState) => {
    const state = getState();
    const isBack = channelId === getCurrentChannelId(state);
    void dispatch(handleSelectChannel(channelId));
    // What was marked as unread by hand stays so until the channel is opened again.
    if (!isBack || !isKeptUnread(state, channelId)) dispatch(markChannelViewedAndRead(channelId));
  };

/** Makes the team's board the current channel again, or none where there is no board. */
export const selectInitialChannel =
  (teamId: string): PlainThunk =>
  (dispatch, getState) => {
    const state = getState();
    const boardId = getChannelIdByName(getBulletinChannelsInTeam(state, teamId), General.STATIC_CHANNEL_NAMES.BULLETIN);
    if (boardId && getMyChannelMember(state, boardId)) dispatch(select(boardId));
    else if (getCurrentChannelId(state)) dispatch(forgetCurrentChannel());
  };

export const forgetCurrentChannel = () => ({ type: ChannelTypes.SELECT_CHANNEL, data: '', extra: {} });

/** The current channel is gone. If it was an open conversation, that goes on to another channel. */
const moveOn =
  (channelId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!isOpen('Channel')) {
      dispatch(selectInitialChannel(getCurrentTeamId(getState())));
      return;
    }
    await dispatch(handleSelectChannel(channelId));
    await updateProps('Channel', { channelId });
  };

/** Whether the user can go on writing there: they are in the conversation, and the team's list shows it. */
function isUsable(state: StoreState, teamId: string, channelId: string): boolean {
  const channel = getAllChannels(state)[channelId];
  if (!channel || channel.delete_at || !getMyChannelMember(state, channelId)) return false;
  const myPreferences = getMyPreferences(state);
  if (isDirectChannel(channel)) return isDirectChannelVisible(getCurrentUserId(state), myPreferences, channel);
  if (isGroupChannel(channel)) return isGroupChannelVisible(myPreferences, channel);
  return channel.team_id === teamId && channel.type !== General.BB_CHANNEL;
}

export const selectDefaultChannel =
  (teamId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const byName = getChannelsNameMapInTeam(state, teamId);
    const channel = getChannelByName(byName, getRedirectChannelNameForTeam(state, teamId)) ?? Object.values(byName)[0];
    if (channel) await dispatch(moveOn(channel.id));
  };

/** Goes back to the conversation that was open before the current one. */
export const selectPenultimateChannel =
  (teamId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const [, ...earlier] = state.views.team.lastChannelForTeam[teamId] ?? [];
    const channelId = earlier.find((id) => isUsable(state, teamId, id));
    await dispatch(channelId ? moveOn(channelId) : selectDefaultChannel(teamId));
  };

// --- A team's channels ---

type TeamChannels = {
  sync: true;
  teamId: string;
  channels?: ChannelRecord[];
  channelMembers?: ChannelMembership[];
  roles?: RoleRecord[];
};

export const loadChannelsByTeamName =
  (teamName: string, onError?: () => void): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const team = getTeamByName(state, teamName);
    if (!team) onError?.();
    else if (team.id !== getCurrentTeamId(state)) await dispatch(fetchMyChannelsAndMembers(team.id));
  };

const requestTeamChannels = (teamId: string) =>
  Promise.all([Client4.getMyChannels(teamId), Client4.getMyChannelMembers(teamId)]);

const loadSidebar =
  (channels: ChannelRecord[], channelMembers: ChannelMembership[]): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const actions = await loadSidebarDirectMessagesProfiles(getState(), channels, channelMembers);
    if (actions.length) dispatch(batchActions(actions, 'BATCH_LOAD_SIDEBAR'));
  };

/** Counts what has come while new channels were on their way. What changes here meanwhile, as by reading, stays so. */
const countAgain =
  (teamId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    let isOld = true;
    for (let attempt = 0; isOld && attempt < MAX_RETRIES; attempt++) {
      const changes = getCountChanges();
      const before = getState().entities.channels;
      const answer = await requestTeamChannels(teamId).catch(() => null);
      if (!answer) continue;
      const now = getState().entities.channels;
      // What has just been read here may not be known to the server yet.
      const seenAt = new Map(answer[1].map((member) => [member.channel_id, member.last_viewed_at]));
      const isSame = (id: string) =>
        now.channels[id] === before.channels[id] &&
        now.myMembers[id] === before.myMembers[id] &&
        (now.myMembers[id]?.last_viewed_at ?? 0) <= (seenAt.get(id) ?? 0);
      const channels = answer[0].filter(({ id }) => isSame(id));
      const channelMembers = answer[1].filter(({ channel_id }) => isSame(channel_id));
      dispatch({ type: ChannelTypes.RECEIVED_MY_CHANNELS_WITH_MEMBERS, data: { teamId, channels, channelMembers } });
      isOld = changes !== getCountChanges();
    }
  };

/**
 * Loads the user's channels of a team, with retries. With `skipDispatch` the caller stores them. The error is null when
 * there are channels from an earlier load to go on with.
 */
export const loadChannelsForTeam =
  (
    teamId: string,
    skipDispatch = false,
  ): PlainThunk<Promise<ThunkResult<TeamChannels> | { error: null; data?: undefined }>> =>
  async (dispatch, getState) => {
    const data: TeamChannels = { sync: true, teamId };
    if (!getCurrentUserId(getState())) return { data };

    let isCountedAgain = false;
    let answer: Awaited<ReturnType<typeof requestTeamChannels>>;
    for (let attempt = 0; ; attempt++) {
      const arrivals = getArrivals();
      try {
        answer = await requestTeamChannels(teamId);
      } catch (thrown) {
        if (attempt < MAX_RETRIES) continue;
        return getState().entities.channels.channelsInTeam[teamId]?.size ? { error: null } : { error: toError(thrown) };
      }
      if (skipDispatch) break;
      const names = new Set(answer[1].flatMap((member) => member.roles.split(' ')).filter(Boolean));
      try {
        if (names.size) data.roles = await Client4.getRolesByNames([...names]);
      } catch (thrown) {
        return { error: toError(thrown) };
      }
      // A message that has come meanwhile is not in their counts. Channels that are not here yet do not wait for that.
      const isOld = arrivals !== getArrivals();
      const memberships = getMyChannelMemberships(getState());
      isCountedAgain = isOld && answer[1].some(({ channel_id }) => !memberships[channel_id]);
      if (!isOld || isCountedAgain || attempt >= MAX_RETRIES) break;
    }
    const [channels, channelMembers] = answer;
    Object.assign(data, { channels, channelMembers });

    if (!skipDispatch) {
      const received = { sync: true, teamId, channels, channelMembers };
      const actions: StoreAction[] = [{ type: ChannelTypes.RECEIVED_MY_CHANNELS_WITH_MEMBERS, data: received }];
      if (data.roles?.length) actions.push({ type: RoleTypes.RECEIVED_ROLES, data: data.roles });
      dispatch(batchActions(actions, 'BATCH_LOAD_CHANNELS_FOR_TEAM'));
      if (isCountedAgain) void dispatch(countAgain(teamId));
    }
    // Conversations belong to no team and are listed with each. Those of the open team bring what they need.
    const currentTeamId = getCurrentTeamId(getState());
    const isOpenTeam = !currentTeamId || teamId === currentTeamId;
    const own = isOpenTeam ? channels : channels.filter(({ team_id }) => team_id === teamId);
    void dispatch(loadSidebar(own, channelMembers));
    void dispatch(loadUnreadChannelPosts(own, channelMembers));
    return { data };
  };

// --- Leaving ---

/**
 * The user goes on to another channel before the server ends this one, and comes back when it refuses, unless they are
 * writing somewhere by then.
 */
const depart =
  (channelId: string, goOn: PlainThunk<Promise<void>>, end: Thunk<true>): Thunk<true> =>
  async (dispatch) => {
    const place = notePlace();
    await dispatch(goOn);
    const result = await dispatch(end);
    if (result.error && !place.isLeft()) await dispatch(moveOn(channelId));
    return result;
  };

/** Leaves a channel for good. With `reset` the user goes to the default channel also when another one is open. */
export const leaveChannel =
  (channel: Pick<ChannelRecord, 'id'>, reset = false): Thunk<true> =>
  async (dispatch, getState) => {
    const state = getState();
    const teamId = getCurrentTeamId(state);
    const isGoing = reset || channel.id === getCurrentChannelId(state);
    const leave: Thunk<true> = async () => {
      const left = await dispatch(leaveOnServer(channel.id));
      // The live connection may know that the user is out, when only the answer got lost.
      return getMyChannelMember(getState(), channel.id) ? left : { data: true };
    };
    const result = await dispatch(isGoing ? depart(channel.id, selectDefaultChannel(teamId), leave) : leave);
    if (result.data) {
      dispatch({ type: ViewTypes.REMOVE_LAST_CHANNEL_FOR_TEAM, data: { teamId, channelId: channel.id } });
    }
    return result;
  };

/** Archives a channel. The user stays in it where archived channels can be read. */
export const archiveChannel =
  ({ id, team_id }: Pick<ChannelRecord, 'id' | 'team_id'>): Thunk<true> =>
  async (dispatch, getState) => {
    const isReadable = getConfig(getState()).ExperimentalViewArchivedChannels === 'true';
    const archive = deleteChannel(id);
    return dispatch(isReadable ? archive : depart(id, selectPenultimateChannel(team_id), archive));
  };

// --- Drafts ---

export const handlePostDraftChanged =
  (channelId: string, draft: string): PlainThunk =>
  (dispatch, getState) => {
    if (getState().views.channel.drafts[channelId]?.draft !== draft) {
      dispatch({ type: ViewTypes.POST_DRAFT_CHANGED, channelId, draft });
    }
  };

/** Puts a text into the text box on screen: the thread's, when one is open. */
export const insertToDraft =
  (text: string): PlainThunk =>
  (_dispatch, getState) => {
    EventEmitter.emit(getState().entities.posts.selectedPostId ? INSERT_TO_COMMENT : INSERT_TO_DRAFT, text);
  };

import { ChannelTypes } from '@/client/action-types/channels';
import { TeamTypes } from '@/client/action-types/teams';
import { RoleTypes, UserTypes } from '@/client/action-types/users';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import type { ChannelMembership, ChannelRecord } from '@/client/records';
import { toError } from '@/common/errors';
import { EventEmitter } from '@/common/events';
import { inTurn } from '@/common/in-turn';
import { getCurrentChannelId, getCurrentTeamId, getCurrentUser, getCurrentUserId, getUsers } from '@/entities/base';
import { getSubscribedChannels } from '@/entities/channels/actions';
import { getCountChanges, readActions } from '@/entities/channels/counts';
import { leftChannel } from '@/entities/channels/received';
import {
  getAllChannels,
  getChannelMembersInChannels,
  getKnownUsers,
  getMyChannelMember,
  isManuallyUnread,
} from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { isGuest } from '@/entities/users/helpers';
import { loadChannelsForTeam, markChannelViewedAndRead } from '@/shell/chat/channel';
import { keepFailed } from '@/shell/chat/drafts';
import { fetchChannelAndMyMember } from '@/shell/chat/sidebar';
import { type EventAction, numberOf, recordOf, textOf } from '@/shell/live/frame';
import type { StoreState } from '@/store/state';

export const canViewArchivedChannels = (state: StoreState): boolean =>
  getConfig(state).ExperimentalViewArchivedChannels === 'true';

/** Users of whom a guest must not know any more. */
export const notVisibleUsersActions = (state: StoreState): StoreAction[] => {
  const known = getKnownUsers(state);
  return Object.keys(getUsers(state))
    .filter((userId) => !known.has(userId))
    .map((user_id) => ({ type: UserTypes.PROFILE_NO_LONGER_VISIBLE, data: { user_id } }));
};

/** The channels of the team as the server has them now. */
const reloadChannels =
  (teamId: string): PlainThunk<Promise<StoreAction[]>> =>
  async (dispatch) => {
    const countedAt = getCountChanges();
    let { data } = await dispatch(loadChannelsForTeam(teamId, true));
    // What was read while its counts were on their way would be unread again.
    if (countedAt !== getCountChanges()) ({ data } = await dispatch(loadChannelsForTeam(teamId, true)));
    const { channels, channelMembers } = data ?? {};
    return channels && channelMembers
      ? [
          {
            type: ChannelTypes.RECEIVED_MY_CHANNELS_WITH_MEMBERS,
            data: { sync: true, teamId, channels, channelMembers },
          },
        ]
      : [];
  };

const receivedStats = async (channelId: string): Promise<StoreAction> => ({
  type: ChannelTypes.RECEIVED_CHANNEL_STATS,
  data: await Client4.getChannelStats(channelId),
});

const storeChannelAndMember =
  (channelId: string, batch: string): PlainThunk<Promise<void>> =>
  async (dispatch) => {
    const actions = await fetchChannelAndMyMember(channelId);
    if (actions.length) dispatch(batchActions(actions, batch));
  };

/** What is unread in a channel that goes away no longer counts for its team. */
function nothingUnread(state: StoreState, channel: ChannelRecord): StoreAction[] {
  const member = getMyChannelMember(state, channel.id);
  return member ? readActions(channel, member) : [];
}

// --- Members ---

/** Whoever is added by mistake is removed at once: what is loaded for the first event must not come after the second. */
const oneByOne =
  (handle: EventAction): EventAction =>
  (frame) =>
  (dispatch) =>
    inTurn([`members ${frame.broadcast.channel_id || textOf(frame, 'channel_id')}`], async () =>
      dispatch(handle(frame)),
    );

export const handleUserAdded = oneByOne((frame) => async (dispatch, getState) => {
  const state = getState();
  const { channel_id } = frame.broadcast;
  const user_id = textOf(frame, 'user_id');
  const actions: StoreAction[] = [{ type: ChannelTypes.CHANNEL_MEMBER_ADDED, data: { channel_id, user_id } }];
  if (channel_id === getCurrentChannelId(state)) actions.push(await receivedStats(channel_id));
  if (textOf(frame, 'team_id') === getCurrentTeamId(state) && user_id === getCurrentUserId(state)) {
    actions.push(...(await fetchChannelAndMyMember(channel_id)));
  }
  dispatch(batchActions(actions, 'BATCH_WS_USER_ADDED'));
  // The boards that the user is in are the topics that they follow.
  if (user_id === getCurrentUserId(state)) await dispatch(getSubscribedChannels(user_id));
});

/** A guest knows only those with whom a channel is shared. */
function forgetUser(state: StoreState, user_id: string): StoreAction[] {
  const channel = getAllChannels(state)[getCurrentChannelId(state)];
  if (!channel || !isGuest(getCurrentUser(state))) return [];
  if (Object.values(getChannelMembersInChannels(state)).some((members) => members[user_id])) return [];
  return [
    { type: UserTypes.PROFILE_NO_LONGER_VISIBLE, data: { user_id } },
    { type: TeamTypes.REMOVE_MEMBER_FROM_TEAM, data: { team_id: channel.team_id, user_id } },
  ];
}

export const handleUserRemoved = oneByOne((frame) => async (dispatch, getState) => {
  const state = getState();
  const me = getCurrentUserId(state);
  const teamId = getCurrentTeamId(state);
  const user_id = textOf(frame, 'user_id');
  // The removed user is told apart from the members who stay, and the channel then stands elsewhere.
  const channel_id = textOf(frame, 'channel_id') || frame.broadcast.channel_id;
  const isOpen = channel_id === getCurrentChannelId(state);
  const isMe = frame.broadcast.user_id === me;

  const actions: StoreAction[] = [{ type: ChannelTypes.CHANNEL_MEMBER_REMOVED, data: { channel_id, user_id } }];
  if (user_id !== me) actions.push(...forgetUser(state, user_id));
  if (isMe && teamId) {
    actions.push(...(await dispatch(reloadChannels(teamId))));
    const channel = getAllChannels(state)[channel_id];
    if (channel) actions.push(...nothingUnread(state, channel), leftChannel(channel, me));
    if (isGuest(getCurrentUser(state))) actions.push(...notVisibleUsersActions(state));
  } else if (isOpen) {
    actions.push(await receivedStats(channel_id));
  }
  // On a slow line the user may be writing elsewhere by now.
  const isStillOpen = channel_id === getCurrentChannelId(getState());
  if (isMe) actions.unshift(...keepFailed(getState(), channel_id));
  dispatch(batchActions(actions, 'BATCH_WS_USER_REMOVED'));
  if (isMe && teamId && isStillOpen) {
    const name = getAllChannels(state)[channel_id]?.display_name ?? '';
    EventEmitter.emit('switch_to_default_channel', teamId, { name, isArchived: false });
  }
  if (isMe) await dispatch(getSubscribedChannels(me));
});

export const handleChannelMemberUpdated: EventAction = (frame) => async (dispatch, getState) => {
  const member = recordOf<ChannelMembership>(frame, 'channelMember');
  const roles = await Client4.getRolesByNames(member.roles.split(' '));
  // What was read while the roles were on their way stays read.
  const { msg_count, mention_count, last_viewed_at } = getMyChannelMember(getState(), member.channel_id) ?? member;
  const data = { ...member, msg_count, mention_count, last_viewed_at };
  const actions: StoreAction[] = [{ type: ChannelTypes.RECEIVED_MY_CHANNEL_MEMBER, data }];
  if (roles.length) actions.push({ type: RoleTypes.RECEIVED_ROLES, data: roles });
  dispatch(batchActions(actions, 'BATCH_WS_CHANNEL_MEMBER_UPDATE'));
};

// --- Channels ---

export const handleChannelCreated: EventAction = (frame) => async (dispatch, getState) => {
  const state = getState();
  const isMissing = !getAllChannels(state)[textOf(frame, 'channel_id')];
  if (textOf(frame, 'team_id') === getCurrentTeamId(state) && isMissing) {
    await dispatch(storeChannelAndMember(frame.broadcast.channel_id, 'BATCH_WS_CHANNEL_CREATED'));
  }
};

export const handleSchemeUpdated: EventAction = ({ broadcast }) =>
  storeChannelAndMember(broadcast.channel_id, 'BATCH_WS_SCHEME_UPDATE');
export const handleDirectAdded: EventAction = ({ broadcast }) =>
  storeChannelAndMember(broadcast.channel_id, 'BATCH_WS_DM_ADDED');

export const handleChannelDeleted: EventAction = (frame) => (dispatch, getState) => {
  const state = getState();
  const id = textOf(frame, 'channel_id');
  const { team_id } = frame.broadcast;
  const viewArchivedChannels = canViewArchivedChannels(state);
  const data = { id, deleteAt: numberOf(frame, 'delete_at'), team_id, viewArchivedChannels };
  const isOpen = id === getCurrentChannelId(state) && team_id === getCurrentTeamId(state);
  const channel = getAllChannels(state)[id];
  const kept = channel && !viewArchivedChannels ? [...nothingUnread(state, channel), ...keepFailed(state, id)] : [];
  dispatch(batchActions([...kept, { type: ChannelTypes.RECEIVED_CHANNEL_DELETED, data }], 'BATCH_WS_CHANNEL_ARCHIVED'));
  if (isOpen && !viewArchivedChannels) {
    const lost = { name: channel?.display_name ?? '', isArchived: true };
    EventEmitter.emit('switch_to_default_channel', team_id, lost);
  }
};

export const handleChannelRestored: EventAction = (frame) => async (dispatch, getState) => {
  const state = getState();
  const { team_id } = frame.broadcast;
  if (team_id !== getCurrentTeamId(state)) return;
  const viewArchivedChannels = canViewArchivedChannels(state);
  const data = { id: textOf(frame, 'channel_id'), team_id, deleteAt: 0, viewArchivedChannels };
  const channels = await dispatch(reloadChannels(team_id));
  const actions = [{ type: ChannelTypes.RECEIVED_CHANNEL_UNARCHIVED, data }, ...channels];
  dispatch(batchActions(actions, 'BATCH_WS_CHANNEL_UNARCHIVED'));
};

export const handleChannelUpdated: EventAction = (frame) => (dispatch, getState) => {
  let channel: ChannelRecord;
  try {
    channel = recordOf(frame, 'channel');
  } catch (thrown) {
    return { error: toError(thrown) };
  }
  const known = getAllChannels(getState())[channel.id];
  // New messages are counted as they come, and one of them may be on its way into the store.
  const counts = known && { total_msg_count: known.total_msg_count, last_post_at: known.last_post_at };
  dispatch({ type: ChannelTypes.RECEIVED_CHANNEL, data: { ...channel, ...counts } });
  if (channel.id === getCurrentChannelId(getState())) EventEmitter.emit('channel_updated', channel);
  return { data: true };
};

export const handleChannelConverted: EventAction = (frame) => (dispatch, getState) => {
  const channel = getAllChannels(getState())[textOf(frame, 'channel_id')];
  if (!channel) return;
  dispatch({ type: ChannelTypes.RECEIVED_CHANNEL, data: { ...channel, type: General.PRIVATE_CHANNEL } });
};

/** The user has read the channel, here or on another device. */
export const handleChannelViewed: EventAction = (frame) => (dispatch, getState) => {
  const state = getState();
  const channelId = textOf(frame, 'channel_id');
  // In the open channel only a mark by hand ends with that. What has come below the place where the user reads can be newer
  // than the report of this page itself, which a slow line holds up.
  const isNews = channelId !== getCurrentChannelId(state) || isManuallyUnread(state, channelId);
  if (isNews && frame.broadcast.user_id === getCurrentUserId(state)) {
    dispatch(markChannelViewedAndRead(channelId, false));
  }
};

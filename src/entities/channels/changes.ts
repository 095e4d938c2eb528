import { ChannelTypes } from '@/client/action-types/channels';
import { UserTypes } from '@/client/action-types/users';
import type { Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import type { ChannelMembership, ChannelNotifyProps, ChannelRecord } from '@/client/records';
import { getCurrentChannelId, getCurrentTeamId, getCurrentUserId } from '@/entities/base';
import { readActions } from '@/entities/channels/counts';
import {
  leftChannel,
  receivedChannel,
  receivedChannelMember,
  receivedMyChannelMember,
  selectChannel,
} from '@/entities/channels/received';
import {
  getChannelsNameMapInTeam,
  getMyChannelMember,
  getRedirectChannelNameForTeam,
} from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { done, request, silently, storing } from '@/entities/request';
import { loadRolesIfNeeded, loadRolesOf } from '@/entities/roles/actions';
import type { FilePart } from '@/platform/http';

// --- Changing a channel's record ---

export const update = (call: () => Promise<ChannelRecord>) =>
  request({
    call,
    onRequest: ChannelTypes.UPDATE_CHANNEL_REQUEST,
    store: (channel) => [receivedChannel(channel), { type: ChannelTypes.UPDATE_CHANNEL_SUCCESS }],
    onFailure: ChannelTypes.UPDATE_CHANNEL_FAILURE,
  });

export const patchChannel = (channelId: string, patch: Partial<ChannelRecord> & { password?: string }) =>
  update(() => Client4.patchChannel(channelId, patch));

export const setChannelAvatar = (channelId: string, image: FilePart) =>
  done(request({ call: () => Client4.setChannelAvatar(channelId, image), fail: silently }));

export const tracked =
  <T>(event: string, channelId: string | null | undefined, action: Thunk<T>): Thunk<T> =>
  (dispatch, getState) => {
    Client4.trackEvent('action', `action_channels_${event}`, channelId ? { channel_id: channelId } : {});
    return action(dispatch, getState);
  };

/** Archives the channel. Whoever has it open goes to the team's default channel, unless archived ones can be read. */
export const deleteChannel =
  (channelId: string): Thunk<true> =>
  async (dispatch, getState) => {
    const viewArchivedChannels = getConfig(getState()).ExperimentalViewArchivedChannels === 'true';
    return dispatch(
      done(
        request({
          call: () => Client4.deleteChannel(channelId),
          store: () => {
            const state = getState();
            const teamId = getCurrentTeamId(state);
            const goesAway = channelId === getCurrentChannelId(state) && !viewArchivedChannels;
            const next = getChannelsNameMapInTeam(state, teamId)[getRedirectChannelNameForTeam(state, teamId)];
            return [
              ...(goesAway && next ? [selectChannel(next.id)] : []),
              { type: ChannelTypes.DELETE_CHANNEL_SUCCESS, data: { id: channelId, viewArchivedChannels } },
            ];
          },
        }),
      ),
    );
  };

// --- The user's choices ---

/** Chooses the home feed that the board shows: one of `General.HOME_CHANNEL_ID`. */
export const selectHomeChannel = (homeChannelId: string) =>
  storing({ type: ChannelTypes.SORT_CHANNEL, data: homeChannelId });

export const updateChannelNotifyProps = (userId: string, channelId: string, props: ChannelNotifyProps) => {
  const body = { user_id: userId, channel_id: channelId, ...props };
  return done(
    request({
      call: () => Client4.updateChannelNotifyProps(body),
      store: (_, getState) => ({
        type: ChannelTypes.RECEIVED_CHANNEL_PROPS,
        data: {
          channel_id: channelId,
          notifyProps: { ...getMyChannelMember(getState(), channelId)?.notify_props, ...body },
        },
      }),
    }),
  );
};

// --- Making channels ---

const newMembership = (channel: ChannelRecord, userId: string, ...roles: string[]): ChannelMembership => ({
  channel_id: channel.id,
  user_id: userId,
  roles: roles.join(' '),
  last_viewed_at: 0,
  msg_count: 0,
  mention_count: 0,
  notify_props: { desktop: 'default', mark_unread: 'all' },
  last_update_at: channel.create_at,
  scheme_user: true,
  scheme_admin: roles.includes(General.CHANNEL_ADMIN_ROLE),
});

/** The live connection may have brought the channel before the answer; its copies stay. */
export const createChannel = (
  channel: Partial<ChannelRecord>,
  image: FilePart | null | undefined,
  password: string | undefined,
  userId: string,
): Thunk<ChannelRecord> =>
  request({
    call: () => Client4.createChannel(channel, image, password),
    onRequest: ChannelTypes.CREATE_CHANNEL_REQUEST,
    store: (created, getState) => {
      const { channels, myMembers } = getState().entities.channels;
      const member = newMembership(created, userId, General.CHANNEL_USER_ROLE, General.CHANNEL_ADMIN_ROLE);
      return [
        ...(channels[created.id] ? [] : [receivedChannel(created)]),
        ...(myMembers[created.id] ? [] : [receivedMyChannelMember(member)]),
        { type: ChannelTypes.CREATE_CHANNEL_SUCCESS },
      ];
    },
    afterwards: (_, dispatch) => dispatch(loadRolesIfNeeded([General.CHANNEL_USER_ROLE, General.CHANNEL_ADMIN_ROLE])),
    onFailure: ChannelTypes.CREATE_CHANNEL_FAILURE,
  });

/** Opens a conversation, a new one or the one that there is, whose membership tells what has been read. */
const openConversation =
  (userId: string, memberIds: string[], create: () => Promise<ChannelRecord>): Thunk<ChannelRecord> =>
  async (dispatch, getState) => {
    const { data, error } = await dispatch(
      request({
        call: async () => {
          const channel = await create();
          const fresh = newMembership(channel, userId, General.CHANNEL_USER_ROLE);
          if (!channel.total_msg_count) return { channel, member: fresh };
          const stored = getMyChannelMember(getState(), channel.id);
          if (stored) return { channel, member: stored };
          const loaded = await dispatch(request({ call: () => Client4.getMyChannelMember(channel.id) }));
          return { channel, member: loaded.data ?? fresh };
        },
        onRequest: ChannelTypes.CREATE_CHANNEL_REQUEST,
        store: ({ channel, member }) => [
          receivedChannel(channel),
          receivedMyChannelMember(member),
          { type: ChannelTypes.CREATE_CHANNEL_SUCCESS },
          {
            type: UserTypes.RECEIVED_PROFILES_LIST_IN_CHANNEL,
            id: channel.id,
            data: memberIds.map((id) => ({ id })),
          },
        ],
        afterwards: ({ member }) => dispatch(loadRolesOf(member)),
        onFailure: ChannelTypes.CREATE_CHANNEL_FAILURE,
      }),
    );
    return error ? { error } : { data: data.channel };
  };

export const createDirectChannel =
  (userId: string, otherUserId: string): Thunk<ChannelRecord> =>
  async (dispatch) => {
    const users = [userId, otherUserId];
    const opened = await dispatch(openConversation(userId, users, () => Client4.createDirectChannel(users)));
    if (opened.data) {
      void dispatch(
        savePreferences(userId, [
          buildPreference(Preferences.CATEGORY_DIRECT_CHANNEL_SHOW, userId, otherUserId),
          buildPreference(Preferences.CATEGORY_CHANNEL_OPEN_TIME, userId, opened.data.id, String(Date.now())),
        ]),
      );
    }
    return opened;
  };

export const markGroupChannelOpen =
  (channelId: string): Thunk<true> =>
  async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    return dispatch(
      savePreferences(userId, [
        buildPreference(Preferences.CATEGORY_GROUP_CHANNEL_SHOW, userId, channelId),
        buildPreference(Preferences.CATEGORY_CHANNEL_OPEN_TIME, userId, channelId, String(Date.now())),
      ]),
    );
  };

export const createGroupChannel =
  (userIds: string[]): Thunk<ChannelRecord> =>
  async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    const members = [...userIds, userId];
    const opened = await dispatch(openConversation(userId, members, () => Client4.createGroupChannel(userIds)));
    if (opened.data) void dispatch(markGroupChannelOpen(opened.data.id));
    return opened;
  };

// --- Members ---

type Joined = { channel: ChannelRecord; member: ChannelMembership; password?: string };

/** Joins by the channel's id, or by its name where that is all that is known. Conversations are only opened. */
export const joinChannel = (
  userId: string,
  teamId: string,
  channelId: string | null | undefined,
  channelName: string | null | undefined,
  password?: string,
): Thunk<Joined> =>
  tracked(
    'join',
    channelId,
    request({
      call: async () => {
        if (channelId) {
          const member = await Client4.addToChannel(userId, channelId, '', password);
          return { channel: await Client4.getChannel(channelId), member, password };
        }
        const channel = await Client4.getChannelByName(teamId, channelName ?? '', true);
        const isConversation = channel.type === General.DM_CHANNEL || channel.type === General.GM_CHANNEL;
        const member = isConversation
          ? await Client4.getChannelMember(channel.id, userId)
          : await Client4.addToChannel(userId, channel.id, '', password);
        return { channel, member, password };
      },
      store: ({ channel, member }) => [receivedChannel(channel), receivedMyChannelMember(member)],
      afterwards: ({ member }, dispatch) => dispatch(loadRolesOf(member)),
    }),
  );

/**
 * The channel stays, with its posts, until the server has let the user go. Screens use the one in shell/chat, which goes
 * on to another channel first.
 */
export const leaveChannel = (channelId: string): Thunk<true> =>
  tracked('leave', channelId, async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    const channel = getState().entities.channels.channels[channelId] ?? { id: channelId, team_id: '', type: '' };
    return dispatch(
      done(
        request({
          call: () => Client4.removeFromChannel(userId, channelId),
          store: () => {
            const known = getState().entities.channels.channels[channelId];
            const member = getMyChannelMember(getState(), channelId);
            return [...(known && member ? readActions(known, member) : []), leftChannel(channel, userId)];
          },
        }),
      ),
    );
  });

export const addChannelMember = (channelId: string, userId: string, postRootId = ''): Thunk<ChannelMembership> =>
  tracked(
    'add_member',
    channelId,
    request({
      call: () => Client4.addToChannel(userId, channelId, postRootId),
      store: (member) => [
        { type: UserTypes.RECEIVED_PROFILE_IN_CHANNEL, data: { id: channelId, user_id: userId } },
        receivedChannelMember(member),
        { type: ChannelTypes.ADD_CHANNEL_MEMBER_SUCCESS, id: channelId },
      ],
      batch: 'ADD_CHANNEL_MEMBER.BATCH',
    }),
  );

export const removeChannelMember = (channelId: string, userId: string): Thunk<true> =>
  tracked(
    'remove_member',
    channelId,
    done(
      request({
        call: () => Client4.removeFromChannel(userId, channelId),
        store: () => [
          { type: UserTypes.RECEIVED_PROFILE_NOT_IN_CHANNEL, data: { id: channelId, user_id: userId } },
          { type: ChannelTypes.REMOVE_CHANNEL_MEMBER_SUCCESS, id: channelId },
        ],
        batch: 'REMOVE_CHANNEL_MEMBER.BATCH',
      }),
    ),
  );

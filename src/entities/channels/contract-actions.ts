import { ChannelTypes } from '@/client/action-types/channels';
import { batchActions } from '@/client/actions/batch';
import { bindClientFunc } from '@/client/actions/helpers';
import type { PlainThunk, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import type { ChannelMembership, ChannelRecord } from '@/client/records';
import { getCurrentUserId, getMyChannelMemberships } from '@/entities/base';
import { tracked, update } from '@/entities/channels/changes';
import { newMessageActions, readActions } from '@/entities/channels/counts';
import { loadList, PAGE, receivedMyMembers } from '@/entities/channels/loading';
import { receivedChannelMember, receivedMyChannelMember } from '@/entities/channels/received';
import { getChannelMembersInChannels, isManuallyUnread } from '@/entities/channels/selectors';
import { deletePreferences, savePreferences } from '@/entities/preferences/actions';
import { getInt } from '@/entities/preferences/contract-selectors';
import { buildPreference } from '@/entities/preferences/helpers';
import { done, request, storing } from '@/entities/request';
import { loadRolesOf } from '@/entities/roles/actions';
import type { StoreState } from '@/store/state';

// Operations that the app offers to callers outside its own screens.

// --- Changing a channel's record ---

export const updateChannel = (channel: ChannelRecord) => update(() => Client4.updateChannel(channel));
export const convertChannelToPrivate = (channelId: string) => update(() => Client4.convertChannelToPrivate(channelId));

export const updateChannelPrivacy = (channelId: string, privacy: string) =>
  update(() => Client4.updateChannelPrivacy(channelId, privacy));

export const updateChannelScheme = (channelId: string, schemeId: string) =>
  bindClientFunc({
    clientFunc: async () => {
      await Client4.updateChannelScheme(channelId, schemeId);
      return { channelId, schemeId };
    },
    onSuccess: ChannelTypes.UPDATED_CHANNEL_SCHEME,
  });

/** Only in the store. */
export const updateChannelHeader = (channelId: string, header: string) =>
  tracked(
    'update_header',
    channelId,
    storing({ type: ChannelTypes.UPDATE_CHANNEL_HEADER, data: { channelId, header } }),
  );

/** Only in the store. */
export const updateChannelPurpose = (channelId: string, purpose: string) =>
  tracked(
    'update_purpose',
    channelId,
    storing({ type: ChannelTypes.UPDATE_CHANNEL_PURPOSE, data: { channelId, purpose } }),
  );

// --- The user's choices ---

export const favoriteChannel = (channelId: string): Thunk<true> =>
  tracked('favorite', null, async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    const favorite = buildPreference(Preferences.CATEGORY_FAVORITE_CHANNEL, userId, channelId);
    return dispatch(savePreferences(userId, [favorite]));
  });

export const unfavoriteChannel = (channelId: string): Thunk<true> =>
  tracked('unfavorite', null, async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    const favorite = buildPreference(Preferences.CATEGORY_FAVORITE_CHANNEL, userId, channelId, '');
    return dispatch(deletePreferences(userId, [favorite]));
  });

// --- Members ---

export const updateChannelMemberRoles = (channelId: string, userId: string, roles: string): Thunk<true> =>
  done(
    request({
      call: () => Client4.updateChannelMemberRoles(channelId, userId, roles),
      store: (_, getState) => {
        const member = getChannelMembersInChannels(getState())[channelId]?.[userId];
        return member ? receivedChannelMember({ ...member, roles }) : [];
      },
    }),
  );

export const updateChannelMemberSchemeRoles = (
  channelId: string,
  userId: string,
  isSchemeUser: boolean,
  isSchemeAdmin: boolean,
) =>
  bindClientFunc({
    clientFunc: async () => {
      await Client4.updateChannelMemberSchemeRoles(channelId, userId, isSchemeUser, isSchemeAdmin);
      return { channelId, userId, isSchemeUser, isSchemeAdmin };
    },
    onSuccess: ChannelTypes.UPDATED_CHANNEL_MEMBER_SCHEME_ROLES,
  });

export const getMyChannelMembers =
  (teamId: string): Thunk<ChannelMembership[]> =>
  async (dispatch, getState) => {
    const before = getState();
    return dispatch(
      request({
        call: () => Client4.getMyChannelMembers(teamId),
        store: (members) => receivedMyMembers(members, before, getState(), teamId),
        afterwards: (members) => dispatch(loadRolesOf(...members)),
      }),
    );
  };

export const getChannelMember = (channelId: string, userId: string) =>
  bindClientFunc({
    clientFunc: Client4.getChannelMember,
    onSuccess: ChannelTypes.RECEIVED_CHANNEL_MEMBER,
    params: [channelId, userId],
  });

export const getChannelMembersByIds = (channelId: string, userIds: string[]) =>
  bindClientFunc({
    clientFunc: Client4.getChannelMembersByIds,
    onSuccess: ChannelTypes.RECEIVED_CHANNEL_MEMBERS,
    params: [channelId, userIds],
  });

export const membersMinusGroupMembers = (
  channelId: string,
  groupIds: string[],
  page = 0,
  perPage: number = General.PROFILE_CHUNK_SIZE,
) =>
  bindClientFunc({
    clientFunc: Client4.channelMembersMinusGroupMembers,
    onSuccess: ChannelTypes.RECEIVED_CHANNEL_MEMBERS_MINUS_GROUP_MEMBERS,
    params: [channelId, groupIds, page, perPage],
  });

// --- The channels of a team ---

export const autocompleteChannels = (teamId: string, term: string) =>
  loadList(teamId, () => Client4.autocompleteChannels(teamId, term));

export const getJoinableChannels = (teamId: string) =>
  bindClientFunc({
    clientFunc: Client4.getJoinableChannels,
    onRequest: ChannelTypes.GET_JOINABLE_CHANNELS_REQUEST,
    onSuccess: [ChannelTypes.RECEIVED_JOINABLE_CHANNELS_LIST, ChannelTypes.GET_JOINABLE_CHANNELS_SUCCESS],
    onFailure: ChannelTypes.GET_JOINABLE_CHANNELS_FAILURE,
    params: [teamId],
  });

// --- The channels of all teams ---

type ChannelPage = ChannelRecord[] | { channels: ChannelRecord[]; total_count: number };

const loadAll = <T extends ChannelPage>(call: () => Promise<T>, withCount = false) =>
  request({
    call,
    onRequest: ChannelTypes.GET_ALL_CHANNELS_REQUEST,
    store: (answer) => {
      const [channels, count] = Array.isArray(answer) ? [answer] : [answer.channels, answer.total_count];
      return [
        { type: ChannelTypes.RECEIVED_ALL_CHANNELS, data: channels },
        { type: ChannelTypes.GET_ALL_CHANNELS_SUCCESS },
        ...(withCount && count !== undefined ? [{ type: ChannelTypes.RECEIVED_TOTAL_CHANNEL_COUNT, data: count }] : []),
      ];
    },
    onFailure: ChannelTypes.GET_ALL_CHANNELS_FAILURE,
  });

export const getAllChannels = (
  page = 0,
  perPage: number = PAGE,
  notAssociatedToGroup = '',
  excludeDefaultChannels = false,
) => loadAll(() => Client4.getAllChannels(page, perPage, notAssociatedToGroup, excludeDefaultChannels));

export const getAllChannelsWithCount = (
  page = 0,
  perPage: number = PAGE,
  notAssociatedToGroup = '',
  excludeDefaultChannels = false,
) => loadAll(() => Client4.getAllChannels(page, perPage, notAssociatedToGroup, excludeDefaultChannels, true), true);

export const searchAllChannels = (
  term: string,
  notAssociatedToGroup = '',
  excludeDefaultChannels = false,
  page?: number,
  perPage?: number,
) =>
  loadAll<ChannelPage>(() =>
    Client4.searchAllChannels(term, notAssociatedToGroup, excludeDefaultChannels, page, perPage),
  );

export const searchGroupChannels = (term: string) =>
  bindClientFunc({ clientFunc: Client4.searchGroupChannels, params: [term] });

// --- What has been read ---

/** The channel that the user comes from, unless it is to stay unread. */
const leftBehind = (state: StoreState, channelId: string | undefined): string =>
  channelId && !isManuallyUnread(state, channelId) ? channelId : '';

const removeManuallyUnread = (state: StoreState, channelId: string): StoreAction[] =>
  isManuallyUnread(state, channelId) ? [{ type: ChannelTypes.REMOVE_MANUALLY_UNREAD, data: { channelId } }] : [];

/** Everything in the channel has been read, and in the one that the user comes from. */
export const markChannelAsRead =
  (channelId: string, prevChannelId?: string, updateOnServer = true): Thunk<true> =>
  async (dispatch, getState) => {
    const state = getState();
    const previous = leftBehind(state, prevChannelId);
    if (updateOnServer) void dispatch(request({ call: () => Client4.viewMyChannel(channelId, previous) }));

    const { channels, myMembers } = state.entities.channels;
    const read = [channelId, previous].flatMap((id): StoreAction[] => {
      const [channel, member] = [channels[id], myMembers[id]];
      return channel && member ? readActions(channel, member) : [];
    });
    const actions = [...read, ...(channels[channelId] ? removeManuallyUnread(state, channelId) : [])];
    if (actions.length) dispatch(batchActions(actions));
    return { data: true };
  };

/** How old the stored time of the last visit may get. It only tells which conversations are out of use. */
const VIEW_TIME_PRECISION = 3 * 60 * 60 * 1000;

/** Notes the visit in the memberships. Nothing waits for it. */
export const markChannelAsViewed =
  (channelId: string, prevChannelId = ''): PlainThunk<{ data: true }> =>
  (dispatch, getState) => {
    const state = getState();
    const memberships = getMyChannelMemberships(state);
    const viewed = [channelId, leftBehind(state, prevChannelId)].flatMap((id) => memberships[id] ?? []);
    const now = Date.now();
    const actions = [
      ...viewed.map((member) => receivedMyChannelMember({ ...member, last_viewed_at: now })),
      ...(memberships[channelId] ? removeManuallyUnread(state, channelId) : []),
    ];
    if (actions.length) {
      dispatch(batchActions(actions));
      void dispatch(loadRolesOf(...viewed));
    }
    return { data: true };
  };

/** Tells the server of the visit, and then notes it here. */
export const viewChannel =
  (channelId: string, prevChannelId = ''): Thunk<true> =>
  async (dispatch, getState) => {
    const state = getState();
    const category = Preferences.CATEGORY_CHANNEL_APPROXIMATE_VIEW_TIME;
    const now = Date.now();
    if (getInt(state, category, channelId) < now - VIEW_TIME_PRECISION) {
      const userId = getCurrentUserId(state);
      const viewTime = buildPreference(category, userId, channelId, String(now));
      void dispatch(savePreferences(userId, [viewTime]));
    }
    const previous = leftBehind(state, prevChannelId);
    return dispatch(
      done(
        request({
          call: () => Client4.viewMyChannel(channelId, previous),
          afterwards: () => dispatch(markChannelAsViewed(channelId, previous)),
        }),
      ),
    );
  };

/** Counts one new message. `mentions` holds the ids of the users that it names. */
export const markChannelAsUnread =
  (teamId: string, channelId: string, mentions?: string | readonly string[]): Thunk<true> =>
  async (dispatch, getState) => {
    dispatch(batchActions(newMessageActions(getState(), teamId, channelId, mentions)));
    return { data: true };
  };

import { ChannelTypes } from '@/client/action-types/channels';
import { batchActions } from '@/client/actions/batch';
import type { PlainThunk, StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { Preferences } from '@/client/constants/preferences';
import { newMessageActions, readActions } from '@/entities/channels/counts';
import { receivedMyChannelMember } from '@/entities/channels/received';
import { isManuallyUnread } from '@/entities/channels/selectors';
import { buildPreference } from '@/entities/preferences/helpers';
import { savePreferences } from '@/entities/preferences/saving';
import { getInt } from '@/entities/preferences/selectors';
import { done, request } from '@/entities/request';
import { loadRolesOf } from '@/entities/roles/actions';
import { getCurrentUserId, getMyChannelMemberships } from '@/entities/users/base';
import type { StoreState } from '@/store/state';

/** How old the stored time of the last visit may get. It only tells which conversations are out of use. */
const VIEW_TIME_PRECISION = 3 * 60 * 60 * 1000;

/** The channel that the user comes from, unless it is to stay unread. */
const leftBehind = (state: StoreState, channelId: string | undefined): string =>
  channelId && !isManuallyUnread(state, channelId) ? channelId : '';

const removeManuallyUnread = (state: StoreState, channelId: string): StoreAction[] =>
  isManuallyUnread(state, channelId) ? [{ type: ChannelTypes.REMOVE_MANUALLY_UNREAD, data: { channelId } }] : [];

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

/** Counts one new message. `mentions` holds the ids of the users that it names. */
export const markChannelAsUnread =
  (teamId: string, channelId: string, mentions?: string | readonly string[]): Thunk<true> =>
  async (dispatch, getState) => {
    dispatch(batchActions(newMessageActions(getState(), teamId, channelId, mentions)));
    return { data: true };
  };

import type { PlainThunk, Thunk } from '@/client/actions/types';
import { Preferences } from '@/client/constants/preferences';
import type { ChannelRecord } from '@/client/records';
import { getCurrentChannelId, getCurrentTeamId, getCurrentUserId, getMyChannelMemberships } from '@/entities/base';
import { createDirectChannel, createGroupChannel } from '@/entities/channels/changes';
import { type CompletedChannel, getDirectChannelName } from '@/entities/channels/helpers';
import { getChannelByName } from '@/entities/channels/selectors';
import { savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { getProfilesByIds } from '@/entities/users/profiles';
import { getStatusesByIds } from '@/entities/users/statuses';
import { selectInitialChannel } from '@/shell/chat/channel';
import { tellRefusal } from '@/shell/tell-refusal';

// The channels of a few people, which have no name of their own and are listed as long as somebody wants them to be.

export const toggleDMChannel =
  (otherUserId: string, visible: string, channelId: string): Thunk =>
  async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    return dispatch(
      savePreferences(userId, [
        buildPreference(Preferences.CATEGORY_DIRECT_CHANNEL_SHOW, userId, otherUserId, visible),
        buildPreference(Preferences.CATEGORY_CHANNEL_OPEN_TIME, userId, channelId, String(Date.now())),
      ]),
    );
  };

export const toggleGMChannel =
  (channelId: string, visible: string): Thunk =>
  async (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    const preference = buildPreference(Preferences.CATEGORY_GROUP_CHANNEL_SHOW, userId, channelId, visible);
    return dispatch(savePreferences(userId, [preference]));
  };

/** The channel with one other person; it is created the first time, and shows in the lists. */
export const makeDirectChannel =
  (otherUserId: string): Thunk<ChannelRecord> =>
  async (dispatch, getState) => {
    const state = getState();
    const userId = getCurrentUserId(state);
    void dispatch(getProfilesByIds([otherUserId]));
    void dispatch(getStatusesByIds([otherUserId]));

    const known = getChannelByName(state, getDirectChannelName(userId, otherUserId));
    const isMember = known && getMyChannelMemberships(state)[known.id];
    if (known && isMember) void dispatch(toggleDMChannel(otherUserId, 'true', known.id));
    return known && isMember ? { data: known } : dispatch(createDirectChannel(userId, otherUserId));
  };

export const makeGroupChannel =
  (userIds: string[]): Thunk<ChannelRecord> =>
  async (dispatch, getState) => {
    void dispatch(getProfilesByIds(userIds));
    void dispatch(getStatusesByIds(userIds));
    const result = await dispatch(createGroupChannel([getCurrentUserId(getState()), ...userIds]));
    if (result.data) void dispatch(toggleGMChannel(result.data.id, 'true'));
    return result;
  };

/** Hides a conversation; the user goes elsewhere if it was open. */
const close =
  (channelId: string, hide: Thunk): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const isCurrent = getCurrentChannelId(getState()) === channelId;
    void dispatch(hide).then(({ error }) => error && dispatch(tellRefusal(error)));
    if (isCurrent) dispatch(selectInitialChannel(getCurrentTeamId(getState())));
  };

export const closeDMChannel = (channel: Pick<CompletedChannel, 'id' | 'teammate_id'>) =>
  close(channel.id, toggleDMChannel(channel.teammate_id ?? '', 'false', channel.id));
export const closeGMChannel = (channel: Pick<ChannelRecord, 'id'>) =>
  close(channel.id, toggleGMChannel(channel.id, 'false'));

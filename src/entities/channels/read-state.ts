import { ChannelTypes } from '@/client/action-types/channels';
import { batchActions } from '@/client/actions/batch';
import type { StoreAction, Thunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { readActions } from '@/entities/channels/counts';
import { isManuallyUnread } from '@/entities/channels/selectors';
import { request } from '@/entities/request';
import type { StoreState } from '@/store/state';

/** The channel that the user comes from, unless it is to stay unread. */
export const leftBehind = (state: StoreState, channelId: string | undefined): string =>
  channelId && !isManuallyUnread(state, channelId) ? channelId : '';

export const removeManuallyUnread = (state: StoreState, channelId: string): StoreAction[] =>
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

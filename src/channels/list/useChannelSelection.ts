import { useCallback } from 'react';
import { useDispatch, useStore } from 'react-redux';
import type { ChannelEntry, ChooseChannel } from '@/channels/list/channel-entry';
import type { Dispatch, PlainThunk, ThunkResult } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { ChannelRecord } from '@/client/records';
import { EventEmitter } from '@/common/events';
import { joinChannel as joinOnServer } from '@/entities/channels/actions';
import { getCurrentTeamId } from '@/entities/teams/selectors';
import { getCurrentUserId } from '@/entities/users/selectors';
import type { MessageDescriptor } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { goToScreen, showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { loadTimeCounters, TelemetryRecorder } from '@/shell/reports/telemetry';
import { makeDirectChannel } from '@/shell/session/team-selection';
import { handleSelectChannel, setChannelLoading } from '@/shell/views/channel';
import { alertErrorWithFallback } from '@/shell/views/utils';
import type { StoreState } from '@/store/state';

const JOIN_DELAY = 200;

/** Begins to measure how long a change of channel takes. */
export const logChannelSwitch =
  (channelId: string, currentChannelId: string): PlainThunk<Promise<void>> =>
  async (_dispatch, getState) => {
    if (channelId === currentChannelId) return;
    const isLoaded = getState().entities.posts.postsInChannel[channelId] !== undefined;
    TelemetryRecorder.reset();
    TelemetryRecorder.start([isLoaded ? 'channel:switch_loaded' : 'channel:switch_initial']);
  };

/** What is said when a channel cannot be joined, or the conversation with a person not opened. */
const failureOf = ({ type }: Pick<ChannelEntry, 'type'>): MessageDescriptor => ({
  id: type === General.DM_CHANNEL ? 'mobile.open_dm.error' : 'mobile.join_channel.error',
});

/** Opens the channels that are chosen in a list. Those that the user is not in are joined first. */
export function useChannelSelection(): { selectChannel: ChooseChannel; joinChannel: ChooseChannel } {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const intl = useIntl();

  const selectChannel = useCallback(
    (channel: Pick<ChannelRecord, 'id'> | undefined, currentChannelId: string) => {
      if (!channel) {
        alertErrorWithFallback(intl, null, { id: 'mobile.open_unknown_channel.error' });
        dispatch(setChannelLoading(false));
        return;
      }
      void dispatch(logChannelSwitch(channel.id, currentChannelId));
      loadTimeCounters.channelSwitch = Date.now();
      dispatch(setChannelLoading(channel.id !== currentChannelId));
      void dispatch(handleSelectChannel(channel.id));
      EventEmitter.emit('switch_channel', channel, currentChannelId);
      requestAnimationFrame(() => void goToScreen('Channel', '', {}, { topBar: { visible: false } }));
    },
    [dispatch, intl],
  );

  const joinChannel = useCallback(
    (entry: ChannelEntry, currentChannelId: string) => {
      const join = async (password?: string): Promise<ThunkResult<ChannelRecord>> => {
        if (entry.type === General.DM_CHANNEL) return dispatch(makeDirectChannel(entry.id, false));
        const state = store.getState();
        const action = joinOnServer(getCurrentUserId(state), getCurrentTeamId(state), entry.id, null, password);
        const { data, error } = await dispatch(action);
        return error ? { error } : { data: data.channel };
      };

      const finish = async (password?: string, close?: () => void) => {
        const { data, error } = await join(password);
        if (error) {
          alertErrorWithFallback(intl, error, failureOf(entry), { displayName: entry.display_name });
          dispatch(setChannelLoading(false));
          return;
        }
        close?.();
        requestAnimationFrame(() => selectChannel(data, currentChannelId));
      };

      if (entry.password_protected) {
        void showModalOverCurrentContext('JoinChannelAuth', { channel: entry, joinChannel: finish });
        return;
      }
      dispatch(setChannelLoading(entry.id !== currentChannelId));
      setTimeout(() => void finish(), JOIN_DELAY);
    },
    [dispatch, store, intl, selectChannel],
  );

  return { selectChannel, joinChannel };
}

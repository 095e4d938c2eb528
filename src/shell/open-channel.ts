import type { PlainThunk, Thunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { ChannelRecord } from '@/client/records';
import type { LostChannel } from '@/common/events';
import { getChannel, joinChannel, getMyChannelMember as loadMyMember } from '@/entities/channels/actions';
import { getChannelOrTopic, getCompanyBulletinChannelId, getMyChannelMember } from '@/entities/channels/selectors';
import { getCurrentTeamId } from '@/entities/teams/selectors';
import { getCurrentChannelId, getCurrentUserId } from '@/entities/users/base';
import { createIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { isOpen, popTo, updateProps } from '@/platform/navigation';
import { alertErrorWithFallback } from '@/shell/alerts';
import { selectDefaultChannel } from '@/shell/chat/channel';
import { makeDirectChannel, makeGroupChannel } from '@/shell/chat/conversations';
import { getCurrentLocale } from '@/shell/device/locale';
import { dismissAllModals, goToScreen, showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { loadTimeCounters, TelemetryRecorder } from '@/shell/reports/telemetry';
import type { StoreState } from '@/store/state';

// The one road to a channel, for lists, links, profiles, sheets, notifications and banners. It only opens the screen:
// the screen makes its channel the current one when it appears, so that nothing counts as read unseen.

/**
 * Shows a channel: the conversation on top takes it, else a new one opens. A public channel that the user is not in is
 * joined on the way. Whoever cannot get there is told so.
 */
export const openChannel =
  (channelId: string): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const state = getState();
    const channel = getChannelOrTopic(state, channelId);
    const { data, error } = channel ? { data: channel } : await dispatch(getChannel(channelId));
    if (!data) {
      alertErrorWithFallback(getIntl(state), error, { id: 'mobile.open_unknown_channel.error' });
    } else if (data.type === General.BB_CHANNEL) {
      await openBoard(getState(), data);
    } else if (getMyChannelMember(getState(), channelId)) {
      await showConversation(getState(), channelId);
    } else {
      await dispatch(enter(data));
    }
  };

/** Opens the conversation with these people. It is made the first time, and shows in the lists again if it was hidden. */
export const openConversation =
  (userIds: readonly string[]): Thunk<ChannelRecord> =>
  async (dispatch) => {
    const [first = '', ...others] = userIds;
    const result = await dispatch(others.length ? makeGroupChannel([first, ...others]) : makeDirectChannel(first));
    if (result.data) await dispatch(openChannel(result.data.id));
    return result;
  };

const getIntl = (state: StoreState) => createIntl(getCurrentLocale(state));

async function showConversation(state: StoreState, channelId: string): Promise<void> {
  if (channelId !== getCurrentChannelId(state)) {
    const isLoaded = state.entities.posts.postsInChannel[channelId] !== undefined;
    TelemetryRecorder.reset();
    TelemetryRecorder.start([isLoaded ? 'channel:switch_loaded' : 'channel:switch_initial']);
  }
  loadTimeCounters.channelSwitch = Date.now();
  void dismissAllModals();
  if (AppRuntimeState.getNavigationTopComponentId() === 'Channel') await updateProps('Channel', { channelId });
  else await goToScreen('Channel', '', { channelId }, { topBar: { visible: false } });
}

async function openBoard(state: StoreState, { id, display_name }: ChannelRecord): Promise<void> {
  const screen = id === getCompanyBulletinChannelId(state) ? 'CompanyBoard' : 'Topic';
  void dismissAllModals();
  await goToScreen(screen, '', { topicName: display_name, topicChannelId: id }, { topBar: { visible: false } });
}

/** The user may be in the channel although its membership was not loaded yet; else they join it. */
const enter =
  (channel: ChannelRecord): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { id, display_name: displayName, password_protected } = channel;
    const join = async (password?: string, close?: () => void) => {
      const state = getState();
      const { error } = await dispatch(
        joinChannel(getCurrentUserId(state), getCurrentTeamId(state), id, null, password),
      );
      if (error) {
        alertErrorWithFallback(getIntl(state), error, { id: 'mobile.join_channel.error' }, { displayName });
        return;
      }
      close?.();
      await showConversation(getState(), id);
    };

    const { data: member } = await dispatch(loadMyMember(id));
    if (member) await showConversation(getState(), id);
    else if (password_protected) await showModalOverCurrentContext('JoinChannelAuth', { channel, joinChannel: join });
    else await join();
  };

/** These tell of the channel on which they stand. */
const ABOUT_CHANNEL = new Set(['ChannelInfo', 'ChannelMembers', 'ChannelAddMembers', 'EditChannel']);

/** Closes what tells of a channel, down to its conversation. */
export async function returnToConversation(): Promise<void> {
  if (!ABOUT_CHANNEL.has(AppRuntimeState.getNavigationTopComponentId() ?? '')) return;
  await popTo('Channel').catch(() => undefined);
}

/** The open channel is closed to the user now. The conversation goes on to another one, and they are told why. */
export const leaveLostChannel =
  (teamId: string, { name, isArchived }: LostChannel): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const wasShown = isOpen('Channel');
    await dispatch(selectDefaultChannel(teamId));
    if (!wasShown) return;
    await returnToConversation();
    const intl = getIntl(getState());
    const reason = intl.formatMessage({
      id: isArchived ? 'search_item.channelArchived' : 'combined_system_message.removed_from_channel.one_you',
    });
    // The same words stand in messages, where they are marked.
    alert(name, reason.replaceAll('*', ''));
  };

import type { PlainThunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { ChannelRecord } from '@/client/records';
import { isRefused } from '@/common/errors';
import type { LostChannel } from '@/common/events';
import { getCurrentChannelId, getCurrentTeamId, getCurrentUserId, getUsers } from '@/entities/base';
import { getChannel, joinChannel, getMyChannelMember as loadMyMember } from '@/entities/channels/actions';
import { getChannelOrTopic, getCompanyBulletinChannelId, getMyChannelMember } from '@/entities/channels/selectors';
import { getTeammateNameDisplaySetting } from '@/entities/preferences/selectors';
import { displayUsername } from '@/entities/users/helpers';
import { createIntl } from '@/i18n/IntlProvider';
import { isOpen, popTo, updateProps } from '@/platform/navigation';
import { selectDefaultChannel } from '@/shell/chat/channel';
import { makeDirectChannel, makeGroupChannel } from '@/shell/chat/conversations';
import { getDraftForChannel, getThreadDraft } from '@/shell/chat/selectors';
import { getCurrentLocale } from '@/shell/device/locale';
import { tellWithWords } from '@/shell/kept-words';
import { dismissAllModals, goToScreen, popTopScreen, showModalOverCurrentContext } from '@/shell/navigation/navigation';
import { leavePlace, notePlace, type Place } from '@/shell/navigation/place';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { loadTimeCounters, TelemetryRecorder } from '@/shell/reports/telemetry';
import type { StoreState } from '@/store/state';

// The one road to a channel, for lists, links, profiles, sheets, notifications and banners. It only opens the screen:
// the screen makes its channel the current one when it appears, so that nothing counts as read unseen.

const getIntl = (state: StoreState) => createIntl(getCurrentLocale(state));

/**
 * Shows a channel: the conversation on top takes it, else a new one opens. A public channel that the user is not in is
 * joined on the way. Whoever cannot get there is told so.
 */
export const openChannel =
  (channelId: string, place = notePlace()): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const known = getChannelOrTopic(getState(), channelId);
    const { data: channel, error } = known ? { data: known } : await dispatch(getChannel(channelId));
    if (!channel) place.tell(getIntl(getState()), error, { id: 'mobile.open_unknown_channel.error' });
    // A board can be read from outside.
    else if (channel.type === General.BB_CHANNEL) await show(getState(), channel, place);
    else await dispatch(enterChannel(channel, place));
  };

/** Opens the conversation with these people. It is made the first time, and shows in the lists again if it was hidden. */
export const openConversation =
  (userIds: readonly string[]): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const place = notePlace();
    const [first = '', ...others] = userIds;
    const { data, error } = await dispatch(
      others.length ? makeGroupChannel([first, ...others]) : makeDirectChannel(first),
    );
    if (data) {
      await dispatch(openChannel(data.id, place));
      return;
    }
    const state = getState();
    const displayName = displayUsername(getUsers(state)[first], getTeammateNameDisplaySetting(state));
    const id = others.length ? 'mobile.open_gm.error' : 'mobile.open_dm.error';
    place.tell(getIntl(state), error, { id }, { displayName });
  };

/** Shows a channel to its members. Others join it first, with its password if it has one. */
export const enterChannel =
  (channel: ChannelRecord, place = notePlace()): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { id, display_name: displayName, password_protected } = channel;
    const join = async (from: Place, password?: string, close?: () => void) => {
      const state = getState();
      const { error } = await dispatch(
        joinChannel(getCurrentUserId(state), getCurrentTeamId(state), id, null, password),
      );
      if (error) {
        // It may have got a password since it was listed.
        const { data: now } = password === undefined && isRefused(error) ? await dispatch(getChannel(id)) : {};
        if (now?.password_protected) await dispatch(enterChannel(now, from));
        else from.tell(getIntl(state), error, { id: 'mobile.join_channel.error' }, { displayName });
        return;
      }
      if (!from.isLeft()) close?.();
      await show(getState(), channel, from);
    };

    // A membership may not have been loaded yet.
    const isMember = getMyChannelMember(getState(), id) || (await dispatch(loadMyMember(id))).data;
    if (isMember) {
      await show(getState(), channel, place);
    } else if (!password_protected) {
      await join(place);
    } else if (!place.isLeft()) {
      // A second press on a slow line would bring a second sheet.
      leavePlace();
      await showModalOverCurrentContext('JoinChannelAuth', {
        channel,
        joinChannel: (password, close) => join(notePlace(), password, close),
      });
    }
  };

async function show(state: StoreState, channel: ChannelRecord, place: Place): Promise<void> {
  if (place.isLeft()) return;
  // What was asked for before this one comes too late.
  leavePlace();
  void dismissAllModals();
  // Whoever followed a link in the announcement has read it.
  if (AppRuntimeState.getNavigationTopComponentId() === 'ExpandedAnnouncementBanner') popTopScreen();
  if (channel.type === General.BB_CHANNEL) await showBoard(state, channel);
  else await showConversation(state, channel.id);
}

async function showConversation(state: StoreState, channelId: string): Promise<void> {
  if (channelId !== getCurrentChannelId(state)) {
    const isLoaded = state.entities.posts.postsInChannel[channelId] !== undefined;
    TelemetryRecorder.reset();
    TelemetryRecorder.start([isLoaded ? 'channel:switch_loaded' : 'channel:switch_initial']);
  }
  loadTimeCounters.channelSwitch = Date.now();
  if (AppRuntimeState.getNavigationTopComponentId() === 'Channel') await updateProps('Channel', { channelId });
  else await goToScreen('Channel', '', { channelId }, { topBar: { visible: false } });
}

async function showBoard(state: StoreState, { id, display_name }: ChannelRecord): Promise<void> {
  const screen = id === getCompanyBulletinChannelId(state) ? 'CompanyBoard' : 'Topic';
  await goToScreen(screen, '', { topicName: display_name, topicChannelId: id }, { topBar: { visible: false } });
}

/** These tell of the channel on which they stand. */
const ABOUT_CHANNEL = new Set(['ChannelInfo', 'ChannelMembers', 'ChannelAddMembers', 'EditChannel']);

/** Closes what tells of a channel, down to its conversation. */
export async function returnToConversation(): Promise<void> {
  if (!ABOUT_CHANNEL.has(AppRuntimeState.getNavigationTopComponentId() ?? '')) return;
  await popTo('Channel').catch(() => undefined);
}

/** The open channel is closed to the user now. The conversation goes on to another one, and they are told why. */
export const leaveLostChannel =
  (teamId: string, { id, name, isArchived }: LostChannel): PlainThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const wasShown = isOpen('Channel');
    const before = getState();
    const answer = getThreadDraft(before, before.views.post.replyPostAction ?? '');
    const message = getDraftForChannel(before, id ?? getCurrentChannelId(before));
    const words = [answer.draft, message.draft].filter(Boolean).join('\n');
    await dispatch(selectDefaultChannel(teamId));
    if (!wasShown) return;
    await returnToConversation();
    const intl = getIntl(getState());
    const reason = intl.formatMessage({
      id: isArchived ? 'search_item.channelArchived' : 'combined_system_message.removed_from_channel.one_you',
    });
    // The same words stand in messages, where they are marked.
    tellWithWords(intl, name, reason.replaceAll('*', ''), words);
  };

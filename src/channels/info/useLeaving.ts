import { useDispatch } from 'react-redux';
import type { Dispatch, Thunk } from '@/client/actions/types';
import { useOneTask } from '@/common/useOneTask';
import { getChannel } from '@/entities/channels/actions';
import { type CompletedChannel, isDirectChannel, isOpenChannel } from '@/entities/channels/helpers';
import type { MessageDescriptor } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { t } from '@/i18n/t';
import { alert } from '@/platform/alert';
import { useClose } from '@/platform/navigation';
import { archiveChannel, leaveChannel } from '@/shell/chat/channel';
import { closeDMChannel, closeGMChannel } from '@/shell/chat/conversations';
import { popTopScreen } from '@/shell/navigation/navigation';
import { notePlace } from '@/shell/navigation/place';

const ALREADY_ARCHIVED = 'api.channel.delete_channel.deleted.app_error';

const QUESTIONS = {
  leave: {
    title: t('mobile.channel_info.alertTitleLeaveChannel'),
    text: t('mobile.channel_info.alertMessageLeaveChannel'),
  },
  archive: {
    title: t('mobile.channel_info.alertTitleDeleteChannel'),
    text: t('mobile.channel_info.alertMessageDeleteChannel'),
  },
};

/** The ways out of a channel, each behind a question. The info screen closes when the server has agreed. */
export function useLeaving(componentId: string, channel: CompletedChannel | undefined) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const [isLeaving, run] = useOneTask();
  const close = useClose();
  const name = channel?.display_name.trim() ?? '';

  const ask = (kind: keyof typeof QUESTIONS, act: () => void) => {
    const isOpen = channel && isOpenChannel(channel);
    const term = intl.formatMessage({
      id: isOpen ? 'mobile.channel_info.publicChannel' : 'mobile.channel_info.privateChannel',
    });
    const { title, text } = QUESTIONS[kind];
    alert(
      intl.formatMessage({ id: title }, { term }),
      intl.formatMessage({ id: text }, { term: term.toLowerCase(), name }),
      [
        { text: intl.formatMessage({ id: 'mobile.channel_info.alertNo' }), style: 'cancel' },
        { text: intl.formatMessage({ id: 'mobile.channel_info.alertYes' }), onPress: act },
      ],
    );
  };

  const end = (action: Thunk<true>, fallback: MessageDescriptor) =>
    run(async () => {
      const place = notePlace();
      const { error } = await dispatch(action);
      if (!error) {
        close();
        return;
      }
      place.tell(intl, error, fallback, { displayName: name });
      if (channel && error.server_error_id === ALREADY_ARCHIVED) await dispatch(getChannel(channel.id));
    });

  /** The conversation only leaves the user's list: the others keep it, and it comes back with the next message. */
  const hide = () => {
    if (!channel) return;
    void dispatch(isDirectChannel(channel) ? closeDMChannel(channel) : closeGMChannel(channel));
    popTopScreen(componentId);
    popTopScreen('Channel');
  };

  return {
    isLeaving,
    hide,
    handleLeave: () =>
      channel && ask('leave', () => void end(leaveChannel(channel, true), { id: 'mobile.request.invalid_response' })),
    handleArchive: () =>
      channel && ask('archive', () => void end(archiveChannel(channel), { id: 'mobile.channel_info.delete_failed' })),
    handleDelete: () => ask('archive', hide),
  };
}

import { useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { ChannelInfoRow } from '@/channels/info/ChannelInfoRow';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUserId } from '@/entities/base';
import { updateChannelNotifyProps } from '@/entities/channels/actions';
import { isChannelMuted } from '@/entities/channels/helpers';
import { getMyChannelMember } from '@/entities/channels/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { notePlace } from '@/shell/navigation/place';
import type { StoreState } from '@/store/state';

/** Switches the notifications of a channel. The switch moves at once, and back when the server refuses. */
export function MuteRow({ channelId }: { channelId: string }) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const currentUserId = useSelector(getCurrentUserId);
  const isMuted = useSelector((state: StoreState) => isChannelMuted(getMyChannelMember(state, channelId)));
  const [wanted, setWanted] = useState<boolean>();
  const [, run] = useOneTask();

  const handleMuteChannel = () =>
    run(async () => {
      const place = notePlace();
      setWanted(!isMuted);
      const mark_unread = isMuted ? 'all' : General.MENTION;
      const { error } = await dispatch(updateChannelNotifyProps(currentUserId, channelId, { mark_unread }));
      setWanted(undefined);
      if (error) place.tell(intl, error, { id: 'mobile.request.invalid_response' });
    });

  return (
    <ChannelInfoRow
      icon="notification-switch-regular"
      label={intl.formatMessage({ id: 'channel_notifications.notification', defaultMessage: 'Notification' })}
      value={!(wanted ?? isMuted)}
      action={() => void handleMuteChannel()}
    />
  );
}

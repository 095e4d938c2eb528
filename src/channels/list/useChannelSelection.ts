import { useCallback } from 'react';
import { useDispatch } from 'react-redux';
import type { ChannelEntry } from '@/channels/list/channel-entry';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { useIntl } from '@/i18n/IntlProvider';
import { alertErrorWithFallback } from '@/shell/alerts';
import { openChannel, openConversation } from '@/shell/open-channel';

/** Opens what is chosen in a list of channels: one of them, or a person to whom no channel leads yet. */
export function useChannelSelection(): (entry: ChannelEntry) => void {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  return useCallback(
    async ({ id, type, fake, display_name: displayName }: ChannelEntry) => {
      if (!fake || type !== General.DM_CHANNEL) {
        await dispatch(openChannel(id));
        return;
      }
      const { error } = await dispatch(openConversation([id]));
      if (error) alertErrorWithFallback(intl, error, { id: 'mobile.open_dm.error' }, { displayName });
    },
    [dispatch, intl],
  );
}

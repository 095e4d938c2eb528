import { useCallback } from 'react';
import { useDispatch } from 'react-redux';
import type { ChannelEntry } from '@/channels/list/channel-entry';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { openChannel, openConversation } from '@/shell/open-channel';

/** Opens what is chosen in a list of channels: one of them, or a person to whom no channel leads yet. */
export function useChannelSelection(): (entry: ChannelEntry) => void {
  const dispatch = useDispatch<Dispatch>();
  return useCallback(
    ({ id, type, fake }: ChannelEntry) =>
      void dispatch(fake && type === General.DM_CHANNEL ? openConversation([id]) : openChannel(id)),
    [dispatch],
  );
}

import { useEffect, useState } from 'react';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getChannelTimezones } from '@/entities/channels/actions';
import { afterInteractions } from '@/platform/navigation';

/** Only the wording of a question hangs on it, so it is asked for once. */
export function useTimezoneCount(channelId: string): number {
  const dispatch = useDispatch<Dispatch>();
  const [count, setCount] = useState(0);
  useEffect(() => {
    if (!channelId) return undefined;
    let isCurrent = true;
    const asking = afterInteractions(async () => {
      const { data } = await dispatch(getChannelTimezones(channelId));
      if (isCurrent) setCount(data?.length ?? 0);
    });
    return () => {
      isCurrent = false;
      asking.remove();
    };
  }, [dispatch, channelId]);
  return count;
}

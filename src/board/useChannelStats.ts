import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getChannelStats } from '@/entities/channels/actions';

/** Counts the people of a board: whoever writes to all of them is told how many they are. */
export function useChannelStats(channelId: string | undefined): void {
  const dispatch = useDispatch<Dispatch>();
  useEffect(() => {
    if (!channelId) return;
    const frame = requestAnimationFrame(() => void dispatch(getChannelStats(channelId)));
    return () => cancelAnimationFrame(frame);
  }, [dispatch, channelId]);
}

import { useCallback, useEffect, useState } from 'react';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getStickers } from '@/entities/stickers/actions';

/** Asks for the stickers whenever they are shown. Those that are known show meanwhile. */
export function useStickers() {
  const dispatch = useDispatch<Dispatch>();
  const [status, setStatus] = useState<'loading' | 'ready' | 'failed'>('loading');
  const load = useCallback(async () => {
    setStatus('loading');
    const { error } = await dispatch(getStickers());
    setStatus(error ? 'failed' : 'ready');
  }, [dispatch]);
  useEffect(() => void load(), [load]);
  return { status, load: () => void load() };
}

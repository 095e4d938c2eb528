import { useCallback, useEffect, useState } from 'react';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { ActionError } from '@/common/errors';
import { getAllStickers } from '@/entities/stickers/actions';

type Loading = { status: 'loading' | 'ready' | 'failed'; error?: ActionError };

/** Asks for the stickers whenever they are shown. Those that are known show meanwhile. */
export function useStickers() {
  const dispatch = useDispatch<Dispatch>();
  const [{ status, error }, setState] = useState<Loading>({ status: 'loading' });
  const load = useCallback(async () => {
    setState({ status: 'loading' });
    const { error } = await dispatch(getAllStickers());
    setState({ status: error ? 'failed' : 'ready', error });
  }, [dispatch]);
  useEffect(() => void load(), [load]);
  return { status, error, load: () => void load() };
}

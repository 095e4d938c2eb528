import { useCallback, useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { ActionError } from '@/common/errors';
import { loadThreadIfNecessary } from '@/shell/chat/channel-posts';
import type { StoreState } from '@/store/state';

/** Loads the comments of a bulletin unless they are there, and tells how that went. */
export function useThreadLoad(rootId: string) {
  const dispatch = useDispatch<Dispatch>();
  const [isLoaded, setIsLoaded] = useState(false);
  const [error, setError] = useState<ActionError>();

  const load = useCallback(async () => {
    setError(undefined);
    const result = await dispatch(loadThreadIfNecessary(rootId));
    setError(result.error);
    setIsLoaded(!result.error);
    return !result.error;
  }, [dispatch, rootId]);
  const lastConnectAt = useSelector((state: StoreState) => state.websocket.lastConnectAt);
  // biome-ignore lint/correctness/useExhaustiveDependencies: with each new connection comments may be missing
  useEffect(() => void load(), [load, lastConnectAt]);

  return { isLoaded, error, load };
}

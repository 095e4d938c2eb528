import { useEffect } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { getConfig } from '@/entities/general/selectors';
import { loadServerConfig } from '@/shell/root-actions';

const RETRY_TIME = 3000;

/** The server tells which ways there are to sign in. Whoever comes here without a connection gets them once it is back. */
export function useServerSettings(): void {
  const dispatch = useDispatch<Dispatch>();
  const hasConfig = Object.keys(useSelector(getConfig)).length > 0;
  useEffect(() => {
    if (hasConfig) return;
    const retry = setInterval(() => void dispatch(loadServerConfig()), RETRY_TIME);
    return () => clearInterval(retry);
  }, [hasConfig, dispatch]);
}

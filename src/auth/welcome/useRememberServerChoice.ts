import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { skipSelectServerScreen } from '@/entities/preferences/actions';
import { isSkippedSelectServerScreen } from '@/entities/preferences/selectors';

/** Remembers on the device that the server is chosen, so that the next start goes straight to the sign-in. */
export function useRememberServerChoice(): () => void {
  const dispatch = useDispatch<Dispatch>();
  const skippedSelectServerScreen = useSelector(isSkippedSelectServerScreen);
  return () => {
    if (!skippedSelectServerScreen) void dispatch(skipSelectServerScreen());
  };
}

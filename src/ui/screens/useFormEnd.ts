import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { ActionError } from '@/common/errors';
import { useIsMounted } from '@/common/useIsMounted';
import { useSteady } from '@/common/useSteady';
import { useClose } from '@/platform/navigation';
import { tellRefusal } from '@/shell/tell-refusal';

/**
 * For a form, when the server has answered. It closes unless something was refused. Whoever has left it by then stays
 * where they are, and is told of a refusal that the form cannot show any more.
 */
export function useFormEnd(): (error?: ActionError) => void {
  const dispatch = useDispatch<Dispatch>();
  const close = useClose();
  const isOpen = useIsMounted();
  return useSteady((error) => {
    if (!error) close();
    else if (!isOpen()) dispatch(tellRefusal(error));
  });
}

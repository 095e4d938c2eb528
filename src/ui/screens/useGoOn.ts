import { useCallback, useLayoutEffect, useState } from 'react';
import { useIsCovered } from '@/platform/navigation';

/**
 * Leads on from a form when the server has answered. Whoever has opened something over it is led on once they are back, and
 * who has left it for good is not. Only for forms over which no sheet opens: one does not cover them.
 */
export function useGoOn(): (go: () => void) => void {
  const isCovered = useIsCovered();
  const [next, setNext] = useState<{ go: () => void } | null>(null);
  // Before the form is painted once more, as if nothing had been sent.
  useLayoutEffect(() => {
    if (!next || isCovered) return;
    setNext(null);
    next.go();
  }, [next, isCovered]);
  return useCallback((go) => setNext({ go }), []);
}

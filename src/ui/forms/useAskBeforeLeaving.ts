import { useEffect } from 'react';
import { inBrowser } from '@/ui/touch/environment';

/** Lets the browser ask before a reload or a closed tab takes away what has been written and is kept nowhere else. */
export function useAskBeforeLeaving(isUnsaved: boolean): void {
  useEffect(() => {
    if (!inBrowser || !isUnsaved) return;
    const ask = (event: Event) => event.preventDefault();
    window.addEventListener('beforeunload', ask);
    return () => window.removeEventListener('beforeunload', ask);
  }, [isUnsaved]);
}

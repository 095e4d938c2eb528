import { useEffect } from 'react';
import { askBeforeLeaving } from '@/platform/leaving';
import { inBrowser } from '@/ui/touch/environment';

/** Lets the browser ask before a reload or a closed tab takes away what has been written and is kept nowhere else. */
export function useAskBeforeLeaving(isUnsaved: boolean): void {
  useEffect(() => (inBrowser && isUnsaved ? askBeforeLeaving() : undefined), [isUnsaved]);
}

import { useCallback, useRef } from 'react';
import type { Composer } from '@/composer/useComposer';
import { isOnButton } from '@/ui/touch/focus';

/** Sends what has been written. Once it is gone the button is of no use, and whoever came to it by key is back in the field. */
export function useSendAndWriteOn(composer: Composer): () => void {
  const latest = useRef(composer);
  latest.current = composer;
  return useCallback(() => {
    const isBackInField = isOnButton();
    latest.current.handleSendMessage();
    if (isBackInField) latest.current.focus();
  }, []);
}

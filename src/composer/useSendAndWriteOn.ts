import { useSteady } from '@/common/useSteady';
import type { Composer } from '@/composer/useComposer';
import { isOnButton } from '@/ui/touch/focus';

/** Sends what has been written. Once it is gone the button is of no use, and whoever came to it by key is back in the field. */
export function useSendAndWriteOn({ draft, sending }: Composer): () => void {
  return useSteady(() => {
    const isBackInField = isOnButton();
    sending.handleSendMessage();
    if (isBackInField) draft.focus();
  });
}

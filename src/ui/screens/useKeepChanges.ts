import { useAskBeforeLeaving } from '@/ui/forms/useAskBeforeLeaving';
import { useBackPress } from '@/ui/screens/useBackPress';
import { inBrowser } from '@/ui/touch/environment';

/**
 * Escape and a reload are easily pressed once too often. In the browser neither takes away at once what has been changed
 * in a screen: its own button leaves it.
 */
export function useKeepChanges(screenId: string, isChanged: boolean): void {
  useAskBeforeLeaving(isChanged);
  useBackPress(screenId, inBrowser && isChanged, () => {});
}

import { useBackPress } from '@/ui/screens/useBackPress';
import { inBrowser } from '@/ui/touch/environment';

/** Escape is easily pressed once too often. It leaves a screen open in which something has been changed. */
export const useKeepOnEscape = (screenId: string, isChanged: boolean): void =>
  useBackPress(screenId, inBrowser && isChanged, () => {});

import { useEffect } from 'react';
import { useSteady } from '@/common/useSteady';
import { onBackPress } from '@/platform/backButton';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';

/** Takes the back button for a part of a screen, as long as it has a use for it and nothing lies over the screen. */
export function useBackPress(screenId: string, isActive: boolean, handler: (byKey: boolean) => void): void {
  const press = useSteady(handler);
  useEffect(() => {
    if (!isActive) return;
    const back = onBackPress((byKey) => {
      if (AppRuntimeState.getNavigationTopComponentId() !== screenId) return false;
      press(byKey);
      return true;
    });
    return () => back.remove();
  }, [screenId, isActive, press]);
}

import { useEffect, useRef } from 'react';
import { AppState } from 'react-native';
import type { NotifyProps } from '@/client/records';
import { deepEqual } from '@/common/objects';
import { useSteady } from '@/common/useSteady';

/**
 * Hands back what was changed on a page, for when it is left. That may never happen once the app is out of sight, so it is
 * done then, too.
 */
export function useHandBack(changes: NotifyProps, onBack: (changes: NotifyProps) => void): () => void {
  const given = useRef(changes);
  const handBack = useSteady(() => {
    if (deepEqual(changes, given.current)) return;
    given.current = changes;
    onBack(changes);
  });
  useEffect(() => {
    const hiding = AppState.addEventListener('change', (state) => state !== 'active' && handBack());
    return () => hiding.remove();
  }, [handBack]);
  return handBack;
}

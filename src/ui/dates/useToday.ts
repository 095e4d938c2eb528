import { useMemo, useSyncExternalStore } from 'react';
import { startOfDay } from '@/ui/dates/days';
import { makeMoveToZone } from '@/ui/dates/time-zones';

const MINUTE = 60_000;

// One timer until midnight would ring late on a device that sleeps meanwhile.
function everyMinute(look: () => void): () => void {
  const timer = setInterval(look, MINUTE);
  return () => clearInterval(timer);
}

/** The day that it is in the zone; whoever asks is drawn again after midnight. */
export function useToday(zone: string | null): number {
  const moveToZone = useMemo(() => makeMoveToZone(zone), [zone]);
  return useSyncExternalStore(everyMinute, () => startOfDay(moveToZone(Date.now())));
}

import { useSyncExternalStore } from 'react';
import { useSelector } from 'react-redux';
import { getMoveToZone } from '@/ui/dates/clock';
import { startOfDay } from '@/ui/dates/days';

const MINUTE = 60_000;

// One timer until midnight would ring late on a device that sleeps meanwhile.
function everyMinute(look: () => void): () => void {
  const timer = setInterval(look, MINUTE);
  return () => clearInterval(timer);
}

/** The day that it is in the user's own zone; whoever asks is drawn again after midnight. */
export function useToday(): number {
  const moveToZone = useSelector(getMoveToZone);
  return useSyncExternalStore(everyMinute, () => startOfDay(moveToZone(Date.now())));
}

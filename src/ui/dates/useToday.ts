import { useSyncExternalStore } from 'react';
import { startOfDay } from '@/ui/dates/days';

const MINUTE = 60_000;

// One timer until midnight would ring late on a device that sleeps meanwhile.
function everyMinute(look: () => void): () => void {
  const timer = setInterval(look, MINUTE);
  return () => clearInterval(timer);
}

/** The day that it is; whoever asks is drawn again after midnight. */
export const useToday = (): number => useSyncExternalStore(everyMinute, () => startOfDay(Date.now()));

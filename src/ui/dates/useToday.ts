import { useSyncExternalStore } from 'react';
import { useSelector } from 'react-redux';
import { asTimePasses } from '@/ui/dates/as-time-passes';
import { getMoveToZone } from '@/ui/dates/clock';
import { startOfDay } from '@/ui/dates/days';

/** The day that it is in the user's own zone; whoever asks is drawn again after midnight. */
export function useToday(): number {
  const moveToZone = useSelector(getMoveToZone);
  // One timer until midnight would ring late on a device that sleeps meanwhile.
  return useSyncExternalStore(asTimePasses, () => startOfDay(moveToZone(Date.now())));
}

import type { UserRecord } from '@/client/records';
import { timeZone } from '@/platform/device';
import { dayjs } from '@/ui/dates/dayjs';

/** The zone that a person has chosen, or the one that their device has told. */
export function getUserCurrentTimezone(chosen?: Partial<UserRecord['timezone']> | null): string | null {
  if (!chosen) return null;
  // The server keeps the flag as text.
  const isAutomatic = String(chosen.useAutomaticTimezone) === 'true';
  return (isAutomatic ? chosen.automaticTimezone : chosen.manualTimezone) ?? null;
}

const DAY = 24 * 60 * 60_000;
const QUARTER = 15 * 60_000;

/**
 * Makes a function that moves a time so that the device's calendar shows what the clocks of the zone showed then.
 * Without a zone the time stays.
 */
export function makeMoveToZone(zone: string | null): (time: number) => number {
  if (!zone || zone === timeZone()) return (time) => time;
  const known = new Map<number, number>();
  const shiftAt = (time: number): number => {
    const shift = known.get(time) ?? minutesAhead(time, zone) * 60_000;
    known.set(time, shift);
    return shift;
  };
  return (time) => {
    // Asking for an offset takes long. Only on a day on which clocks are changed more than its ends are looked at.
    const day = time - (time % DAY);
    const shift = shiftAt(day);
    return time + (shift === shiftAt(day + DAY) ? shift : shiftAt(time - (time % QUARTER)));
  };
}

function minutesAhead(time: number, zone: string): number {
  const instant = dayjs(time);
  return instant.tz(zone).utcOffset() - instant.utcOffset();
}

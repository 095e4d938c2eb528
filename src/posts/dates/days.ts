import type { UserRecord } from '@/client/records';
import { dayjs } from '@/posts/dates/dayjs';

// --- Time zones ---

/** The zone that a person has chosen, or the one that their device has told. */
export function getUserCurrentTimezone(chosen?: Partial<UserRecord['timezone']> | null): string | null {
  if (!chosen) return null;
  // The server keeps the flag as text.
  const isAutomatic = String(chosen.useAutomaticTimezone) === 'true';
  return (isAutomatic ? chosen.automaticTimezone : chosen.manualTimezone) ?? null;
}

/** The city of a zone's name. */
export const getTimezoneRegion = (zone: string): string =>
  zone.includes('/') ? (zone.split('/').at(-1) ?? '').replace(/_/g, ' ') : zone;

const QUARTER = 15 * 60_000;

/**
 * Makes a function that moves a time so that the device's calendar shows what the clocks of the zone showed then.
 * Without a known zone the time stays.
 */
export function makeMoveToZone(zone: string | null | undefined): (time: number) => number {
  if (!zone) return (time) => time;
  let quarter = Number.NaN;
  let shift = 0;
  return (time) => {
    // Zones change their offset only at full quarters, and asking for it takes long.
    const now = Math.floor(time / QUARTER);
    if (now !== quarter) {
      quarter = now;
      shift = minutesAhead(time, zone) * 60_000;
    }
    return time + shift;
  };
}

function minutesAhead(time: number, zone: string): number {
  const instant = dayjs(time);
  try {
    return instant.tz(zone).utcOffset() - instant.utcOffset();
  } catch {
    return 0;
  }
}

// --- Days of the device's calendar ---

export const startOfDay = (time: number): number => new Date(time).setHours(0, 0, 0, 0);

export const isSameDay = (a: Date | number, b: Date | number): boolean =>
  new Date(a).toDateString() === new Date(b).toDateString();

export const isToday = (date: Date | number): boolean => isSameDay(date, Date.now());

export function isYesterday(date: Date | number): boolean {
  const yesterday = new Date();
  yesterday.setDate(yesterday.getDate() - 1);
  return isSameDay(date, yesterday);
}

import { Preferences } from '@/client/constants/preferences';

const { INTERVAL_IMMEDIATE, INTERVAL_FIFTEEN_MINUTES, INTERVAL_HOUR, INTERVAL_NEVER } = Preferences;

/** How often mails go out, in seconds. Only a server that gathers them knows more than "at once" and "never". */
export function getEmailInterval(enabled: boolean, batching: boolean, interval: number): number {
  if (!enabled) return INTERVAL_NEVER;
  const known: number[] = batching
    ? [INTERVAL_IMMEDIATE, INTERVAL_FIFTEEN_MINUTES, INTERVAL_HOUR, INTERVAL_NEVER]
    : [INTERVAL_IMMEDIATE, INTERVAL_NEVER];
  if (known.includes(interval)) return interval;
  return batching ? INTERVAL_FIFTEEN_MINUTES : INTERVAL_IMMEDIATE;
}

/** The same for the text that is stored. */
export const computeEmailInterval = (enabled: boolean, batching: boolean, stored: string): string =>
  String(getEmailInterval(enabled, batching, Number.parseInt(stored, 10)));

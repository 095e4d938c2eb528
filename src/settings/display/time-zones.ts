import { getTimezoneRegion } from '@/ui/dates/days';

/** The zones whose name or city holds the text, in whatever letters. */
export function filteredTimezones(timezones: readonly string[], text: string): readonly string[] {
  const term = text.toLowerCase();
  return term
    ? timezones.filter((zone) => [getTimezoneRegion(zone), zone].some((name) => name.toLowerCase().includes(term)))
    : timezones;
}

/** The city of a zone's name. */
export const getTimezoneRegion = (zone: string): string =>
  zone.includes('/') ? (zone.split('/').at(-1) ?? '').replace(/_/g, ' ') : zone;

/** The zones whose name or city holds the text, in whatever letters. */
export function filteredTimezones(timezones: readonly string[], text: string): readonly string[] {
  const term = text.toLowerCase();
  return term
    ? timezones.filter((zone) => [getTimezoneRegion(zone), zone].some((name) => name.toLowerCase().includes(term)))
    : timezones;
}

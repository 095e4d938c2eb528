export function addMonths(from: Date, months: number): { year: number; month: number } {
  const first = new Date(from.getFullYear(), from.getMonth() + months, 1);
  return { year: first.getFullYear(), month: first.getMonth() };
}

/** The days of a month in weeks from Sunday on; null where another month's day would stand. */
export function monthWeeks(year: number, month: number): (number | null)[][] {
  const blanks = new Date(year, month, 1).getDay();
  const days = new Date(year, month + 1, 0).getDate();
  const weeks = Math.ceil((blanks + days) / 7);
  return Array.from({ length: weeks }, (_, week) =>
    Array.from({ length: 7 }, (__, place) => {
      const day = week * 7 + place - blanks + 1;
      return day >= 1 && day <= days ? day : null;
    }),
  );
}

/** `month` counts from 0. */
export function toDateString(year: number, month: number, day: number): string {
  const two = (part: number) => String(part).padStart(2, '0');
  return `${String(year).padStart(4, '0')}-${two(month + 1)}-${two(day)}`;
}

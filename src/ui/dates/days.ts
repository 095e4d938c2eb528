// The days of the device's calendar.

export const startOfDay = (time: number): number => new Date(time).setHours(0, 0, 0, 0);
export const endOfDay = (time: number): number => new Date(time).setHours(24, 0, 0, 0);

const isSameDay = (a: Date | number, b: Date | number): boolean =>
  new Date(a).toDateString() === new Date(b).toDateString();

export const isToday = (date: Date | number, now = Date.now()): boolean => isSameDay(date, now);

export function isYesterday(date: Date | number, now = Date.now()): boolean {
  const yesterday = new Date(now);
  yesterday.setDate(yesterday.getDate() - 1);
  return isSameDay(date, yesterday);
}

import type { IntlShape } from '@/i18n/IntlProvider';
import { dayjs } from '@/ui/dates/dayjs';

const MINUTE = 60;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** From so many hours on, a begun day counts as a whole one. */
const HALF_DAY = 12;

/** How long ago something was, in a few letters; the date when it was not in this month of the user's own zone. */
export function describeAge(
  time: number,
  now: number,
  intl: Pick<IntlShape, 'formatMessage'>,
  moveToZone = (date: number) => date,
): string {
  const then = dayjs(moveToZone(time));
  const today = dayjs(moveToZone(now));
  if (then.year() !== today.year()) return then.format('MMM, YYYY');
  if (then.month() < today.month()) return then.format('MMM D');

  const elapsed = Math.floor((now - time) / 1000);
  const days = Math.trunc(elapsed / DAY);
  const hours = Math.trunc((elapsed % DAY) / HOUR);
  const minutes = Math.trunc((elapsed % HOUR) / MINUTE);
  const write = (count: number, unit: string, defaultMessage: string) =>
    `${count}${intl.formatMessage({ id: `bulletin.time_format.${unit}`, defaultMessage })} `;

  if (hours > HALF_DAY) return write(days + 1, 'day', 'd');
  if (days >= 1) return write(days, 'day', 'd');
  if (hours >= 1) return write(hours, 'hour', 'h');
  if (minutes >= 1) return write(minutes, 'minute', 'min');
  return intl.formatMessage({ id: 'bulletin.time_format.now' });
}

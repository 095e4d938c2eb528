import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import { timeZone } from '@/platform/device';

dayjs.extend(utc);
dayjs.extend(timezone);

/** A time on the clocks of the zone, or of the device. Finding out the clocks of another zone is slow. */
export function inZone(value: dayjs.ConfigType, zone?: string | null): dayjs.Dayjs {
  const time = dayjs(value);
  // Only the offset: Android's engine cannot read the text from which the plugin makes the date.
  // Counted on from UTC, where no hour is left out: the device's own clocks may change in between.
  return zone && zone !== timeZone() ? time.utc().add(time.tz(zone).utcOffset(), 'minute') : time;
}

export { dayjs };

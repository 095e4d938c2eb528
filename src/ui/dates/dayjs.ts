import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import { timeZone } from '@/platform/device';

dayjs.extend(utc);
dayjs.extend(timezone);

/** A time on the clocks of the zone, or of the device. Finding out the clocks of another zone is slow. */
export const inZone = (value: dayjs.ConfigType, zone?: string | null): dayjs.Dayjs =>
  zone && zone !== timeZone() ? dayjs(value).tz(zone) : dayjs(value);

export { dayjs };

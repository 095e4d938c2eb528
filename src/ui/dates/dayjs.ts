import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';

dayjs.extend(utc);
dayjs.extend(timezone);

/** A time on the clocks of the zone, or of the device. */
export const inZone = (value: dayjs.ConfigType, timeZone?: string | null): dayjs.Dayjs =>
  timeZone ? dayjs(value).tz(timeZone) : dayjs(value);

export { dayjs };

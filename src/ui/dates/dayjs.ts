import dayjs from 'dayjs';
import timezone from 'dayjs/plugin/timezone';
import utc from 'dayjs/plugin/utc';
import { timeZone } from '@/platform/device';

dayjs.extend(utc);
dayjs.extend(timezone);

let device = { zone: '', askedAt: Number.NEGATIVE_INFINITY };

/** Asking takes longer than drawing a time, and the device does not travel that fast. */
function getDeviceZone(): string {
  const now = Date.now();
  if (Math.abs(now - device.askedAt) > 1000) device = { zone: timeZone(), askedAt: now };
  return device.zone;
}

/** A time on the clocks of the zone, or of the device. Finding out the clocks of another zone is slow. */
export const inZone = (value: dayjs.ConfigType, zone?: string | null): dayjs.Dayjs =>
  zone && zone !== getDeviceZone() ? dayjs(value).tz(zone) : dayjs(value);

export { dayjs };

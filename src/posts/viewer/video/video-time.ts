const two = (value: number): string => String(value).padStart(2, '0');

/** A length or a place in a video, such as 01:05 or 01:02:05. */
export function humanizeVideoDuration(seconds: number): string {
  const whole = Math.floor(seconds);
  const parts = [Math.floor(whole / 60) % 60, whole % 60];
  return (whole >= 3600 ? [Math.floor(whole / 3600) % 24, ...parts] : parts).map(two).join(':');
}

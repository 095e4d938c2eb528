const DAY = 86_400;
const YEAR = 365 * DAY;

/** What is left until a tournament ends, in milliseconds, as a text. Nothing when it is over. */
export function secondsToString(ms: number): string | undefined {
  const total = Math.floor(ms / 1000);
  if (total < 0) return undefined;
  const rest = total % YEAR;
  const days = Math.floor(rest / DAY);
  const hours = Math.floor((rest % DAY) / 3600);
  const minutes = Math.floor((rest % 3600) / 60);
  const seconds = rest % 60;
  let text = 'Ends in ';
  if (days > 0) text += `${days}d : `;
  if (hours) text += `${hours}h : `;
  if (minutes) text += days ? `${minutes}m` : `${minutes}m : `;
  if (seconds && !days) text += `${seconds}sec `;
  return text;
}

import { secondsToString } from '@/channels/list/countdown';

const [SECOND, MINUTE, HOUR, DAY] = [1000, 60_000, 3_600_000, 86_400_000];

test.each([
  [2 * DAY + 3 * HOUR + 4 * MINUTE + 5 * SECOND, 'Ends in 2d : 3h : 4m'],
  [3 * HOUR + 4 * MINUTE + 5 * SECOND, 'Ends in 3h : 4m : 5sec '],
  [4 * MINUTE, 'Ends in 4m : '],
  [400, 'Ends in '],
  [366 * DAY, 'Ends in 1d : '],
  [-1, undefined],
  [Number.NaN, 'Ends in '],
])('%d ms before the end', (ms, expected) => {
  expect(secondsToString(ms)).toBe(expected);
});

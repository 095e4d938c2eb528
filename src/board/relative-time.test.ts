import { describeAge } from '@/board/relative-time';
import { createIntl } from '@/i18n/IntlProvider';

test('the age of a post', () => {
  const now = new Date(2026, 2, 10, 12).getTime();
  const at = (...time: [month: number, day: number, hour?: number, minute?: number]) =>
    describeAge(new Date(2026, ...time).getTime(), now, createIntl('en'));

  expect(at(2, 10, 11, 30)).toBe('30min ');
  expect(at(2, 10, 7)).toBe('5h ');
  expect(at(2, 9, 23, 30)).toBe('12h ');
  // From thirteen hours on, a begun day is a whole one.
  expect(at(2, 9, 23)).toBe('1d ');
  expect(at(2, 7, 20)).toBe('3d ');
  expect(at(2, 7, 11)).toBe('3d ');
  expect(at(1, 28)).toBe('Feb 28');
  expect(describeAge(new Date(2025, 11, 31).getTime(), now, createIntl('en'))).toBe('Dec, 2025');
  // A clock that is ahead.
  expect(at(2, 10, 12, 5)).toBe('Just Now');
  expect(describeAge(now - 30_000, now, createIntl('en'))).toBe('Just Now');
  // Where it is the next year already.
  const newYear = new Date(2025, 11, 31, 23).getTime();
  const ahead = (time: number) => time + 2 * 60 * 60_000;
  expect(describeAge(newYear, now, createIntl('en'), ahead)).toBe('Jan 1');
});

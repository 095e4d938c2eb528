import { addMonths, monthWeeks, toDateString } from './calendar';

test('months run over the end of a year, also from a day that the other month lacks', () => {
  expect(addMonths(new Date(2027, 2, 31), -1)).toEqual({ year: 2027, month: 1 });
  expect(addMonths(new Date(2027, 0, 1), -13)).toEqual({ year: 2025, month: 11 });
});

test('a month fills whole weeks from Sunday on', () => {
  const weeks = monthWeeks(2024, 1);
  expect(weeks[0]).toEqual([null, null, null, null, 1, 2, 3]);
  expect(weeks.at(-1)).toEqual([25, 26, 27, 28, 29, null, null]);
  expect(toDateString(2024, 1, 9)).toBe('2024-02-09');
});

import { getShares } from '@/board/survey/shares';

test.each([
  [{ a: 1, b: 1, c: 1 }, ['a 33', 'b 33', 'c 33']],
  [{ a: '1', b: 3 }, ['b 75', 'a 25']],
  [{ a: 0 }, ['a 0']],
])('the shares of %j', (counts, expected) => {
  expect(getShares(counts).map(({ choice, percent }) => `${choice} ${percent}`)).toEqual(expected);
});

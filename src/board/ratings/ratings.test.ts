import { formatPoint, getAveragePoint } from '@/board/ratings/ratings';

const votes = (...given: number[]) => {
  const [career_vote = 0, work_vote = 0, benefit_vote = 0, culture_vote = 0, management_vote = 0] = given;
  return { career_vote, work_vote, benefit_vote, culture_vote, management_vote };
};

test.each([
  [votes(5, 4, 4, 3, 4), '4'],
  [votes(5, 4, 4, 3, 3), '3.8'],
  [votes(3.6667, 3.6667, 3.6667, 3.6667, 3.6667), '3.7'],
  [undefined, '0'],
])('the average of %j is written as %s', (given, shown) => {
  expect(formatPoint(getAveragePoint(given))).toBe(shown);
});

test('a point has one decimal at most, and a half goes up', () => {
  expect([4, 4.5, 4.25, undefined].map(formatPoint)).toEqual(['4', '4.5', '4.3', '~']);
});

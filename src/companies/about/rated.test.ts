import { isRated } from '@/companies/about/rated';

const user = { teamId: 'own', ratedCompanyTeams: ['a', 'b', 'c'], isGuest: false, maxReviews: '3' };

test.each([
  ['one more company than the limit', {}, false],
  ['two more', { ratedCompanyTeams: ['a', 'b', 'c', 'd'] }, true],
  ['any number without a limit', { ratedCompanyTeams: ['a', 'b', 'c', 'd'], maxReviews: undefined }, false],
  ['the same company again', { teamId: 'b' }, true],
  ['as a guest', { isGuest: true }, true],
  ['no known company', { teamId: '' }, true],
])('a user who rates %s', (_, change, expected) => {
  expect(isRated({ ...user, ...change })).toBe(expected);
});

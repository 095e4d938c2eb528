import { credentialsFor, sessionHeaders, setSession, withoutSession } from './session';

beforeEach(() => setSession(() => ({ serverUrl: 'https://chat.example:8443/path', token: 'secret' })));

test.each([
  ['https://chat.example:8443/api/v4/users', true],
  ['https://chat.example/api', false],
  ['http://chat.example:8443/api', false],
  ['https://chat.example:8443.evil.example/api', false],
  ['https://evil.example/?to=https://chat.example:8443/', false],
  ['https://chat.example:8443@evil.example/', false],
  ['not an address', false],
])('%s gets the session: %s', (url, own) => {
  const given = { Authorization: 'BEARER secret', 'X-CSRF-Token': 'csrf', Accept: 'text/plain' };
  expect(sessionHeaders(url)).toEqual(
    own ? { Authorization: 'Bearer secret', 'X-Requested-With': 'XMLHttpRequest' } : {},
  );
  expect(withoutSession(url, given)).toEqual(own ? given : { Accept: 'text/plain' });
  expect(credentialsFor(url, 'include')).toBe(own ? 'include' : 'omit');
});

test('a session without a token is a cookie, which is left out once it is that of somebody else', () => {
  const url = 'https://chat.example/api';
  setSession(() => ({ serverUrl: url, token: '', csrf: 'mine' }));
  expect(sessionHeaders(url)).toEqual({ 'X-CSRF-Token': 'mine', 'X-Requested-With': 'XMLHttpRequest' });
  const cookies = jest.spyOn(document, 'cookie', 'get').mockReturnValue('theme=dark; CVCSRF=mine');
  expect(credentialsFor(url)).toBe('include');
  cookies.mockReturnValue('theme=dark; CVCSRF=theirs');
  expect(credentialsFor(url, 'include')).toBe('omit');
});

test("another service's own login goes with its request", () => {
  const headers = { Authorization: 'Bearer of the pictures' };
  expect(withoutSession('https://pictures.example', headers)).toEqual(headers);
});

/*
 * Checks which reports leave through the crash library and what they carry. A stub store supplies
 * the signed-in user and the server's config, while spies replace the library's methods so that
 * nothing is really sent. The cases cover when a message is sent, a failure inside reporting, the
 * cleaning of addresses, and thrown values that are not errors.
 */
import { Client4 } from '@/client/client4';
import type { AppStore } from '@/common/store-holder';
import { crash } from '@/platform/reports';
import { captureJSException, captureMessage, cleanUrlForLogging } from '@/shell/reports/crash-reports';
import { completeState } from '@/store/root-reducer';
import { makeUser } from '@/testing/fixtures';

const SERVER = 'https://chat.example';
const userId = 'p9x1u4h7q3nxtfo6ybd8rkw5ma';

beforeEach(() => Client4.setUrl(SERVER));
afterEach(() => jest.restoreAllMocks());

/**
 * The profile of userId is present in every case, so an empty currentUserId alone is what makes
 * nobody signed in.
 */
const storeWith = (currentUserId: string, config: Record<string, string>): AppStore => ({
  dispatch: jest.fn(),
  subscribe: jest.fn(),
  getState: () =>
    completeState({
      entities: { general: { config }, users: { currentUserId, profiles: { [userId]: makeUser(userId) } } },
    }),
});

// The first row has no EnableDiagnostics at all and still expects a report: only a value other
// than 'true' holds one back.
test.each([
  ['somebody is signed in', userId, {}, 1],
  ['the server wants reports', userId, { EnableDiagnostics: 'true' }, 1],
  ['the server wants none', userId, { EnableDiagnostics: 'false' }, 0],
  ['nobody is signed in', '', { EnableDiagnostics: 'true' }, 0],
])('reports when %s', (_name, currentUserId, config, times) => {
  const send = jest.spyOn(crash, 'captureMessage').mockImplementation();
  const setUser = jest.spyOn(crash, 'setUser').mockImplementation();
  captureMessage('It broke', 'javascript', storeWith(currentUserId, config));
  expect(send).toHaveBeenCalledTimes(times);
  if (times) expect(setUser.mock.calls[0]?.[0]).toMatchObject({ userID: userId, email: '', username: '' });
});

test('a report that fails harms nobody', () => {
  jest.spyOn(console, 'warn').mockImplementation();
  // setUser runs before the message is sent, so this throw breaks the report halfway, inside the
  // guarded part.
  jest.spyOn(crash, 'setUser').mockImplementation(() => {
    throw new Error('broken');
  });
  expect(() => captureMessage('It broke', 'javascript', storeWith(userId, {}))).not.toThrow();
});

// A fixed word such as login stays although it stands where the first row has an id. In the last
// row, constructor is also a property that plain objects inherit, and it must still be filtered.
test.each([
  [`/api/v4/users/${userId}/posts?since=12`, '/api/v4/users/<filtered>/posts?<filtered>'],
  ['/api/v4/users/login', '/api/v4/users/login'],
  ['/api/v4//hooks/constructor', '/api/v4//hooks/<filtered>'],
])('%s is reported without names', (path, cleaned) => {
  expect(cleanUrlForLogging(SERVER + path)).toBe(cleaned);
});

test('what was thrown without being an error is kept without its secrets', () => {
  const add = jest.spyOn(crash, 'addBreadcrumb').mockImplementation();
  const thrown = { server_error_id: 'api.user.create', status_code: 400, url: `${SERVER}/api/v4/users?t=inviteToken` };
  captureJSException(thrown, true, storeWith(userId, {}));
  // The thrown object has neither message nor intl, hence the fallback text. isFatal arrives as a
  // string, while status_code stays a number.
  expect(add).toHaveBeenCalledWith({
    category: 'uncaught-app-error',
    level: 'warn',
    message: 'no message provided',
    data: { isFatal: 'true', server_error_id: 'api.user.create', status_code: 400, url: '/api/v4/users?<filtered>' },
  });
});

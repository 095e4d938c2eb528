import { scheduleExpiredNotification } from '@/auth/sign-in/completion';
import { getLoginOptions } from '@/auth/sign-in/login-options';
import { needsLayout, readRefusal } from '@/auth/sign-in/sso-pages';
import { Client4 } from '@/client/client4';
import { createIntl } from '@/i18n/IntlProvider';
import { postLocal } from '@/platform/push';
import { configureStore } from '@/store/configure';
import { initialState } from '@/store/initial-state';

jest.mock('@/platform/push', () => ({ postLocal: jest.fn() }));

const DAY = 24 * 60 * 60 * 1000;
const NOW = 1_700_000_000_000;

test.each([
  [30, 'every 30 days.'],
  [1, 'every 1 day.'],
])('a session of %i days is followed by a reminder', async (days, ending) => {
  jest.useFakeTimers({ now: NOW });
  const expires_at = NOW + days * DAY;
  const sessions = [
    { id: 'other', device_id: 'tablet', expires_at: NOW },
    { id: 'own', device_id: 'phone', expires_at },
  ];
  jest.spyOn(Client4, 'getSessions').mockResolvedValue(sessions);
  const disk = { getItem: async () => null, setItem: async () => {}, removeItem: async () => {} };
  const { general, users } = initialState.entities;
  const entities = {
    general: { ...general, deviceToken: 'phone', config: { SiteName: 'Brevlo' } },
    users: { ...users, currentUserId: 'me' },
  };
  const { store } = configureStore(disk, { entities }, {}, { enableBuffer: false });

  store.dispatch(scheduleExpiredNotification(createIntl('en')));
  await jest.advanceTimersByTimeAsync(10_000);
  expect(postLocal).toHaveBeenLastCalledWith({
    fireDate: expires_at,
    body: expect.stringContaining(ending),
    userInfo: { localNotification: true, local: true },
  });
  jest.useRealTimers();
});

test('only the ways to sign in that the server knows are offered, in its colours and words', () => {
  expect(getLoginOptions({ EnableSaml: 'true', SamlLoginButtonText: 'Company sign-in' })).toMatchObject([
    { key: 'saml', label: 'Company sign-in', background: '#34a28b', ssoType: 'SAML' },
  ]);
  const config = {
    EnableSignInWithUsername: 'true',
    EnableLdap: 'true',
    LdapLoginFieldName: 'Staff number',
    EnableSignUpWithOffice365: 'true',
    EmailLoginButtonColor: '#123456',
  };
  expect(getLoginOptions(config)).toMatchObject([
    { key: 'email', background: '#123456' },
    { key: 'ldap', background: '#2389d7', label: 'Staff number' },
    { key: 'o365', background: '#123456', ssoType: 'OFFICE365' },
  ]);
});

test('the last page of a web sign-in tells a refusal as a record', () => {
  expect(readRefusal('{"id":"x","message":"Not you","status_code":403}')).toBe('Not you');
  expect(readRefusal('{"id":"x","message":"Fine","status_code":200}')).toBeNull();
  expect(readRefusal('Welcome')).toBeNull();
  expect(needsLayout(new URL('https://firm.onelogin.com/login'))).toBe(true);
  expect(needsLayout(new URL('https://onelogin.com.example/login'))).toBe(false);
});

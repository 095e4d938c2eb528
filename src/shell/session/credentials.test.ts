import { Client4 } from '@/client/client4';
import type { Login } from '@/platform/storage/types';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { getAppCredentials, removeAppCredentials, setAppCredentials } from '@/shell/session/credentials';

const mockPlain = new Map<string, string>();
const mockLogins = new Map<string, Login>();
jest.mock('@/platform/storage', () => ({
  plainStore: {
    getItem: async (key: string) => mockPlain.get(key) ?? null,
    setItem: async (key: string, text: string) => void mockPlain.set(key, text),
    removeItem: async (key: string) => void mockPlain.delete(key),
  },
  credentials: {
    get: async (server: string) => mockLogins.get(server) ?? null,
    set: async (server: string, username: string, password: string) =>
      void mockLogins.set(server, { username, password }),
    remove: async (server: string) => void mockLogins.delete(server),
    getGeneric: async () => mockLogins.get('generic') ?? null,
  },
}));

const SERVER = 'https://chat.example';
const session = () => [Client4.getUserId(), Client4.getToken(), Client4.getUrl(), AppRuntimeState.deviceToken];

beforeEach(async () => {
  await removeAppCredentials();
  mockPlain.clear();
  mockLogins.clear();
  AppRuntimeState.deviceToken = null;
});

test('a session comes back as it was stored, until it is removed', async () => {
  await setAppCredentials('android_rn:device', 'anna', 'token', SERVER);
  expect(await getAppCredentials()).toMatchObject({ password: 'token' });
  expect(session()).toEqual(['anna', 'token', SERVER, 'android_rn:device']);

  const removed = removeAppCredentials();
  expect(session().slice(0, 3)).toEqual(['', '', '']);
  await removed;
  expect([...mockPlain, ...mockLogins]).toEqual([]);
  expect(await getAppCredentials()).toBeNull();
});

test.each<[string, Login, boolean]>([
  ['whole', { username: 'device,anna', password: `token,${SERVER}` }, true],
  ['with too many parts', { username: 'device,anna', password: `to,ken,${SERVER},` }, false],
  ['without a server', { username: 'device,anna', password: 'token,undefined' }, false],
])('a record of an earlier version, %s', async (_name, login, isTaken) => {
  mockLogins.set('generic', login);
  expect(await getAppCredentials()).toEqual(isTaken ? { username: ['device', 'anna'], password: 'token' } : null);
  expect(mockLogins.get(SERVER)).toEqual(isTaken ? { username: 'device, anna', password: 'token' } : undefined);
});

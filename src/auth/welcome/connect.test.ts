import { connectToServer, normalizeServerUrl } from '@/auth/welcome/connect';
import { Client4 } from '@/client/client4';
import { configureStore } from '@/store/configure';

test.each([
  ['chat.example/', 'https://chat.example'],
  ['http://chat.example:8065/', 'https://chat.example:8065'],
  ['https://chat.example/team/?a=1#b', 'https://chat.example/team'],
])('%s is spoken to as %s', (given, url) => {
  expect(normalizeServerUrl(given)).toBe(url);
});

test('a server is spoken to without encryption only on this device', async () => {
  const disk = { getItem: async () => null, setItem: async () => {}, removeItem: async () => {} };
  const { store } = configureStore(disk, {}, {}, { enableBuffer: false });
  const tried: string[] = [];
  jest.spyOn(Client4, 'getClientConfigOld').mockResolvedValue({ SiteName: 'Harbour' });
  jest.spyOn(Client4, 'ping').mockImplementation(async () => {
    tried.push(Client4.getUrl());
    if (Client4.getUrl().startsWith('https:')) throw new Error('No answer');
    return { status: 'OK' };
  });
  const connect = (url: string) => store.dispatch(connectToServer(url, () => true));

  expect(await connect('https://chat.example')).toMatchObject({ intl: { id: 'mobile.server_ping_failed' } });
  expect(Client4.getUrl()).toBe('https://chat.example');
  expect(await connect('https://127.0.0.1:5401')).toBeUndefined();
  expect(tried).toEqual(['https://chat.example', 'https://127.0.0.1:5401', 'http://127.0.0.1:5401']);
  expect(store.getState().views.selectServer.serverUrl).toBe('http://127.0.0.1:5401');
  expect(store.getState().entities.general.config.SiteName).toBe('Harbour');
});

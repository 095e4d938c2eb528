import { Client4 } from '@/client/client4';
import { EventEmitter } from '@/common/events';
import { renewSession } from '@/common/per-session';
import type { Answer, Fetch } from '@/platform/http';
import { startNetwork } from '@/shell/live/network';
import { endOnServer } from '@/shell/session/end-on-server';

const mockSend = jest.fn<ReturnType<Fetch>, Parameters<Fetch>>();
jest.mock('@/platform/http', () => ({
  ...jest.requireActual('@/platform/http'),
  createFetch: (): Fetch => (url, options) => mockSend(url, options),
}));

const SERVER = 'http://chat.example';
const INVALID = { name: 'ClientError', intl: { id: 'mobile.request.invalid_response' } };

type Given = { text?: string; status?: number; headerMap?: Record<string, string>; answeredUrl?: string };

/** The next requests are answered so. */
function answer({ text = '{}', status = 200, headerMap = {}, answeredUrl }: Given): void {
  mockSend.mockImplementation(async (url) => {
    const given: Partial<Answer> = {
      ok: status < 300,
      status,
      headerMap,
      redirects: answeredUrl ? [url, answeredUrl] : [url],
      text: async () => text,
      json: async () => JSON.parse(text),
    };
    return given as Answer;
  });
}

beforeAll(startNetwork);

beforeEach(() => {
  Client4.setUrl(SERVER);
  Client4.setToken('');
  Client4.serverVersion = '1.0.0';
});

test.each<[string, Given, object]>([
  ['a page', { text: '<html></html>', status: 404 }, INVALID],
  ['an empty body', { text: '' }, INVALID],
  ['a broken text', { text: '{"id": "x' }, INVALID],
  ['an error that is no record', { text: 'null', status: 500 }, { message: '', status_code: undefined }],
  [
    'a refusal',
    { text: '{"message": "No.", "id": "api.no", "status_code": 403}', status: 403 },
    { message: 'No.', server_error_id: 'api.no', status_code: 403, url: `${SERVER}/api/v4/users/me` },
  ],
  ['a missing client certificate', { text: 'No required SSL certificate was sent', status: 400 }, { status_code: 401 }],
])('%s gives an error that can be shown', async (_name, given, expected) => {
  answer(given);
  await expect(Client4.getMe()).rejects.toMatchObject(expected);
});

test('so does a server that does not answer', async () => {
  mockSend.mockRejectedValue(new TypeError('Network request failed'));
  await expect(Client4.getMe()).rejects.toMatchObject(INVALID);
});

test('session and version are taken from the answers of the server only', async () => {
  const versions: string[] = [];
  const off = EventEmitter.on('server_version_changed', (version: string) => versions.push(version));
  answer({ headerMap: { Token: 'fresh', 'X-Version-Id': '2.0.0' } });

  await Client4.getTranslations('http://elsewhere.example/en.json');
  expect(Client4.getToken()).toBe('');
  await Client4.login('anna', 'secret');
  await Client4.getMe();
  expect(Client4.getToken()).toBe('fresh');

  answer({ headerMap: { 'X-Version-Id': '3.0.0', 'Cache-Control': 'no-cache' } });
  await Client4.getMe();
  expect(versions).toEqual(['2.0.0']);
  off();
});

test.each([
  [SERVER, 'https://chat.example/api/v4/users/me', 'https://chat.example'],
  [SERVER, 'https://other.example/api/v4/users/me', SERVER],
  [`${SERVER}/chat`, 'https://chat.example/chat/api/v4/users/me', `${SERVER}/chat`],
])('%s, sent on to %s, leaves the server at %s', async (serverUrl, answeredUrl, expected) => {
  Client4.setUrl(serverUrl);
  answer({ answeredUrl });
  await Client4.getMe();
  expect(Client4.getUrl()).toBe(expected);
});

test.each([
  ['an answer', {}],
  ['a refusal', { status: 401, text: '{"message": "No."}' }],
])('%s that comes after the sign-out reaches nobody and opens no session', async (_name, given) => {
  answer({ ...given, headerMap: { Token: 'old' } });
  const settled = jest.fn();
  Client4.getMe().then(settled, settled);
  renewSession();
  await new Promise((resolve) => setTimeout(resolve));
  expect([settled.mock.calls.length, Client4.getToken()]).toEqual([0, '']);
  await Client4.getMe().then(settled, settled);
  expect([settled.mock.calls.length, Client4.getToken()]).toEqual([1, 'old']);
});

test('a sign-out that only reaches the server later still names the session, also one that is a cookie', async () => {
  jest.useFakeTimers();
  Client4.setToken('mine');
  mockSend.mockRejectedValueOnce(new TypeError('Network request failed'));
  const ended = endOnServer();
  Client4.setToken('');
  Client4.setUrl('');
  answer({});
  mockSend.mockClear();
  await jest.runAllTimersAsync();
  jest.useRealTimers();
  await ended;
  expect(mockSend.mock.calls).toMatchObject([
    [`${SERVER}/api/v4/users/logout`, { credentials: 'include', headers: { Authorization: 'BEARER mine' } }],
  ]);
});

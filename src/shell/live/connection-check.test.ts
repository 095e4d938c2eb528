import { Client4 } from '@/client/client4';
import { checkConnection } from '@/shell/live/connection-check';

const mockPing = jest.fn();
jest.mock('@/platform/http', () => ({
  ...jest.requireActual('@/platform/http'),
  createFetch: () => (url: string, options: object) => mockPing(url, options),
}));

const refused = { ok: false, status: 500 };

test.each<[string, boolean, string, unknown, boolean[], number]>([
  ['without a network nothing is asked', false, 'http://chat.example', refused, [false, false], 0],
  ['without a server nothing is asked', true, '', refused, [true, false], 0],
  ['any answer will do', true, 'http://chat.example', refused, [true, true], 1],
  ['no answer', true, 'http://chat.example', null, [true, false], 1],
])('%s', async (_name, isConnected, server, answer, expected, pings) => {
  Client4.setUrl(server);
  mockPing.mockReset().mockImplementation(async () => answer ?? Promise.reject(new TypeError('Timed out')));
  const { hasInternet, serverReachable } = await checkConnection(isConnected);
  expect([hasInternet, serverReachable]).toEqual(expected);
  expect(mockPing).toHaveBeenCalledTimes(pings);
  if (pings)
    expect(mockPing.mock.lastCall).toEqual([expect.stringContaining('/api/v4/system/ping?time='), { timeout: 3000 }]);
});

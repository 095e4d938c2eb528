import { getOrigin, getRetryTime, getSocketServer, WebSocketConnection } from '@/shell/live/websocket-client';

type Line = {
  url: string;
  sent: string[];
  readyState: number;
  onopen: (() => void) | null;
  onclose: (() => void) | null;
  onmessage: ((event: { data: string }) => void) | null;
  send(text: string): void;
  close(): void;
};

const mockLines: Line[] = [];
jest.mock('@/platform/websocket', () => ({
  openSocket(url: string) {
    const line: Line = {
      url,
      sent: [],
      readyState: 0,
      onopen: null,
      onclose: null,
      onmessage: null,
      send: (text) => line.sent.push(text),
      close() {
        line.readyState = 3;
        line.onclose?.();
      },
    };
    mockLines.push(line);
    return line;
  },
}));

const URL = 'http://chat.example/api/v4/websocket';
const last = () => {
  const line = mockLines.at(-1);
  if (!line) throw new Error('No line was opened');
  return line;
};
const open = (line = last()) => {
  line.readyState = 1;
  line.onopen?.();
};

let heard: unknown[];
function connect() {
  const client = new WebSocketConnection();
  client.setFirstConnectCallback(() => heard.push('first'));
  client.setReconnectCallback(() => heard.push('again'));
  client.setCloseCallback((failures) => heard.push(failures));
  client.setEventCallback((event) => heard.push(event));
  const opened = client.initialize('secret', { connectionUrl: URL });
  return { client, opened };
}

beforeEach(() => {
  jest.useFakeTimers();
  mockLines.length = 0;
  heard = [];
});
afterEach(() => jest.useRealTimers());

test('signs in first, numbers its frames and hands events on', async () => {
  const { client, opened } = connect();
  await client.initialize('other');
  expect(mockLines).toHaveLength(1);
  open();
  await opened;
  client.userTyping('town', 'root');
  expect(last().sent).toEqual([
    '{"action":"authentication_challenge","seq":1,"data":{"token":"secret"}}',
    '{"action":"user_typing","seq":2,"data":{"channel_id":"town","parent_id":"root"}}',
  ]);
  for (const data of ['{"seq_reply":2,"status":"FAIL"}', 'no JSON', '{"event":"hello"}']) last().onmessage?.({ data });
  expect(heard).toEqual(['first', { event: 'hello' }]);
});

test('opens again by itself until it is stopped', () => {
  const { client } = connect();
  last().close();
  jest.advanceTimersByTime(3000);
  open();
  last().close();
  expect(heard).toEqual([1, 'again', 1]);
  client.close(false);
  jest.advanceTimersByTime(3000);
  expect(mockLines).toHaveLength(3);
  last().close();
  client.close(true);
  jest.advanceTimersByTime(600_000);
  expect(mockLines).toHaveLength(3);
});

test.each([
  ['open', true],
  ['opening', false],
])('a session that is over is not signed in to again when the line was %s', (_name, wasOpen) => {
  const { client } = connect();
  if (wasOpen) open();
  const { sent } = last();
  const before = sent.length;
  heard = [];
  client.close(true);
  last().onopen?.();
  client.userTyping('town', '');
  jest.advanceTimersByTime(600_000);
  expect([heard, sent.length, mockLines.length]).toEqual([[], before, 1]);
});

test('a frame without a line opens one at once', () => {
  const { client } = connect();
  last().close();
  client.userTyping('town', '');
  expect(mockLines).toHaveLength(2);
  expect(last().url).toBe(URL);
});

const answered = '{"seq_reply":2,"status":"OK"}';
test.each<[string, string[], string[], boolean]>([
  ['has answered and is silent now', [answered], [], true],
  ['answers', [answered], ['{"seq_reply":3,"status":"OK"}'], false],
  ['brings something else', [answered], ['{"event":"typing"}'], false],
  ['has never answered', ['{"event":"typing"}'], [], false],
])('a line that %s is dead: %#', (_name, first, second, isDead) => {
  const { client } = connect();
  open();
  const onDead = jest.fn();
  for (const frames of [first, second]) {
    client.check('me', onDead);
    jest.advanceTimersByTime(100);
    for (const data of frames) last().onmessage?.({ data });
    jest.advanceTimersByTime(60_000);
  }
  expect(onDead).toHaveBeenCalledTimes(isDead ? 1 : 0);
});

test('waits longer after many failures', () => {
  expect([1, 7, 8, 99, 100, 150].map(getRetryTime)).toEqual([3000, 3000, 24_000, 297_000, 300_000, 300_000]);
});

test.each([
  ['https://chat.example:443/api/v4', 'https://chat.example'],
  ['ws://chat.example:5401/api/v4', 'ws://chat.example:5401'],
  ['chat.example/api/v4', null],
])('the origin of %s is %s', (url, origin) => expect(getOrigin(url)).toBe(origin));

test('needs an address that it can use', async () => {
  const client = new WebSocketConnection();
  await expect(client.initialize('secret', { connectionUrl: undefined })).rejects.toThrow(
    'websocket must have connection url',
  );
  await expect(client.initialize('secret')).rejects.toThrow('websocket failed to parse origin from ');
});

test('the token leaves for another address only when that is encrypted', () => {
  const chosen = (server: string, named?: string) => (getSocketServer(server, named) === named ? 'named' : 'server');
  for (const [server, named, expected] of [
    ['https://chat.example', undefined, 'server'],
    ['https://chat.example', 'wss://live.example:8443', 'named'],
    ['https://chat.example', 'ws://live.example', 'server'],
    ['https://chat.example', 'ws://chat.example', 'server'],
    ['http://chat.example', 'ws://chat.example:8065', 'named'],
    ['http://chat.example', 'ws://chat.example:x@live.example', 'server'],
    ['http://chat.example', 'live.example', 'server'],
  ] as const) {
    expect([server, named, chosen(server, named)]).toEqual([server, named, expected]);
  }
});

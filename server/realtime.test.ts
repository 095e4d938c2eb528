import { WebSocket } from 'ws';
import type { ChannelMembership, PostRecord, ServerEvent, UserRecord } from '@/client/records';
import { sid } from './ids';
import { type StartedServer, startServer } from './test-client';

jest.setTimeout(30_000);

let server: StartedServer;
const sockets: WebSocket[] = [];
beforeAll(async () => {
  server = await startServer();
});
afterAll(() => server.stop());
beforeEach(() => server.reset());
afterEach(() => {
  for (const socket of sockets.splice(0)) socket.terminate();
});

type Frame = ServerEvent & { status?: string; at: number };

/** A live connection that remembers what it has heard. */
async function connect(user: string) {
  const socket = new WebSocket(`${server.url.replace('http', 'ws')}/api/v4/websocket`);
  sockets.push(socket);
  const frames: Frame[] = [];
  socket.on('message', (data) => frames.push({ ...JSON.parse(data.toString()), at: Date.now() }));
  const closed = new Promise<void>((resolve) => socket.once('close', () => resolve()));
  const send = (action: string, data: unknown) => socket.send(JSON.stringify({ action, seq: 1, data }));
  await new Promise((resolve) => socket.once('open', resolve));
  send('authentication_challenge', { token: sid('toke', user) });
  const hear = async (event: string, fits: (frame: Frame) => boolean = () => true): Promise<Frame> => {
    for (let wait = 0; wait < 200; wait += 1) {
      const frame = frames.find((one) => one.event === event && fits(one));
      if (frame) return frame;
      await new Promise((resolve) => setTimeout(resolve, 10));
    }
    throw new Error(`No "${event}" for ${user}, only ${frames.map((frame) => frame.event ?? frame.status)}`);
  };
  return { frames, closed, send, hear };
}

async function write(user: string, fields: Partial<PostRecord>): Promise<PostRecord> {
  const response = await fetch(`${server.url}/api/v4/posts`, {
    method: 'POST',
    headers: { Authorization: `BEARER ${sid('toke', user)}` },
    body: JSON.stringify(fields),
  });
  return response.json();
}

const general = sid('chan', 'commons general');

test('a stranger is turned away before hearing anything', async () => {
  const stranger = await connect('nobody');
  await stranger.closed;
  expect(stranger.frames).toMatchObject([{ status: 'FAIL', seq_reply: 1 }]);
});

test('two people talk: the author hears the answer first, the other sees typing, text and mention', async () => {
  const [anna, ben] = await Promise.all([connect('anna'), connect('ben')]);
  expect((await anna.hear('hello')).data.server_version).toBe('5.31.0.5.31.0.local');
  expect(anna.frames[0]).toMatchObject({ status: 'OK', seq_reply: 1 });
  await ben.hear('hello');
  ben.send('user_typing', { channel_id: general, parent_id: '' });
  expect((await anna.hear('typing')).broadcast).toEqual({ channel_id: general, team_id: '', user_id: '' });

  const post = await write('ben', { channel_id: general, message: 'Hello @anna.', pending_post_id: 'p1' });
  const answered = Date.now();
  const own = await ben.hear('posted');
  expect(own.at).toBeGreaterThan(answered);
  const heard = await anna.hear('posted');
  expect(heard.data).toMatchObject({ channel_type: 'O', channel_name: 'general', mentions: [sid('user', 'anna')] });
  expect(JSON.parse(String(heard.data.post))).toEqual(post);
  expect(ben.frames.some((frame) => frame.event === 'typing')).toBe(false);
});

test('a whole word that somebody has chosen is a mention, and so is their first name', async () => {
  const { notify_props } = await server.as<UserRecord>('anna', 'GET', '/users/me');
  await server.as('anna', 'PUT', '/users/me/patch', { notify_props: { ...notify_props, mention_keys: 'цалин' } });
  const mentions = async (message: string) => {
    await write('ben', { channel_id: general, message });
    const path = `/channels/${general}/members/${sid('user', 'anna')}`;
    return (await server.as<ChannelMembership>('anna', 'GET', path)).mention_count;
  };
  const before = await mentions('цалингийн хуудас, anna');
  expect([await mentions('Цалин буулаа.'), await mentions('Anna?')]).toEqual([before + 1, before + 2]);
  expect(await mentions('Ask @anna.k or anna@post.example.')).toBe(before + 2);
});

test('a private conversation reaches nobody else', async () => {
  const [ben, carl] = await Promise.all([connect('ben'), connect('carl')]);
  await carl.hear('hello');
  const secret = await write('anna', { channel_id: sid('chan', 'dm anna ben'), message: 'Psst.' });
  const open = await write('anna', { channel_id: general, message: 'Hello!' });
  await ben.hear('posted', (frame) => String(frame.data.post).includes(secret.id));
  await carl.hear('posted', (frame) => String(frame.data.post).includes(open.id));
  expect(carl.frames.some((frame) => JSON.stringify(frame).includes(secret.id))).toBe(false);
});

test('a comment and a vote tell the author of the bulletin, but nobody of their own acts', async () => {
  const anna = await connect('anna');
  await anna.hear('hello');
  const root_id = sid('post', 'my-question');
  const channel_id = sid('chan', 'commons careers');
  await server.as('anna', 'POST', '/posts', { channel_id, root_id, message: 'My own comment' });
  await server.as('ben', 'POST', '/posts', { channel_id, root_id, message: 'A comment' });
  await server.as('ben', 'POST', '/reactions', { post_id: root_id, emoji_name: 'vote_up' });
  const type = (frame: Frame) => JSON.parse(String(frame.data.notification)).type;
  await anna.hear('notification_added', (frame) => type(frame) === 2);
  const types = anna.frames.filter(({ event }) => event === 'notification_added').map(type);
  expect(types).toEqual([0, 2]);
});

test('a call can fail before or after its effect, and be late', async () => {
  const ben = await connect('ben');
  await ben.hear('hello');
  const post = (message: string) => write('anna', { channel_id: general, message });
  const said = (message: string) => ben.hear('posted', (frame) => String(frame.data.post).includes(message));

  await server.fail({ method: 'POST', path: '/posts', status: 503, id: 'x' });
  expect(await post('never')).toMatchObject({ id: 'x', status_code: 503 });
  await server.fail({ method: 'POST', path: '/posts', kind: 'cut', late: true });
  await expect(post('stored')).rejects.toThrow();
  await said('stored');
  await server.delay({ method: 'POST', path: '/posts', ms: 400 });
  const answer = post('slow').then(() => Date.now());
  const { at } = await said('slow');
  expect((await answer) - at).toBeGreaterThan(200);
  expect(ben.frames.some((frame) => String(frame.data?.post).includes('never'))).toBe(false);
});

test('sockets can be dropped and kept away', async () => {
  const anna = await connect('anna');
  await anna.hear('hello');
  await server.socket('anna', 'refuse');
  await anna.closed;
  await (await connect('anna')).closed;
  await server.socket('anna', 'accept');
  await (await connect('anna')).hear('hello');
});

test('ten people hear 50 messages a second, each once and in order', async () => {
  const people = ['anna', 'ben', 'carl', 'dora', 'fay', 'hugo', 'iris', 'kira', 'lars', 'sora'];
  const listeners = await Promise.all(people.map(connect));
  await Promise.all(listeners.map((listener) => listener.hear('hello')));
  const sent: Promise<PostRecord>[] = [];
  for (let number = 0; number < 100; number += 1) {
    sent.push(write(people[number % 10] ?? '', { channel_id: general, message: `message ${number}` }));
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
  const ids = (await Promise.all(sent)).map((post) => post.id);
  await Promise.all(
    listeners.map((one) => one.hear('posted', (frame) => String(frame.data.post).includes(ids[99] ?? '-'))),
  );
  for (const { frames } of listeners) {
    const posts = frames
      .filter((frame) => frame.event === 'posted')
      .map((frame) => JSON.parse(String(frame.data.post)));
    expect(posts.map((post) => post.id).sort()).toEqual([...ids].sort());
    const times = posts.map((post) => post.create_at);
    expect(times).toEqual([...times].sort((a, b) => a - b));
  }
});

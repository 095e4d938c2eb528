import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import type { ChannelRecord, FileInfo, OrderedPosts, PostRecord, SearchedPosts, UserRecord } from '@/client/records';
import { sid } from './ids';
import { bulletins, PASSWORD } from './seed/texts';
import { type StartedServer, startServer } from './test-client';

jest.setTimeout(30_000);

let server: StartedServer;
const build = fs.mkdtempSync(path.join(os.tmpdir(), 'brevlo-build-'));
const bundle = '/_expo/static/js/web/index-0123456789abcdef0123456789abcdef.js';
beforeAll(async () => {
  fs.mkdirSync(path.dirname(build + bundle), { recursive: true });
  fs.writeFileSync(build + bundle, 'start();');
  fs.writeFileSync(`${build}/index.html`, `<head></head><body><script src="${bundle}"></script></body>`);
  server = await startServer(build);
});
afterAll(async () => {
  await server.stop();
  fs.rmSync(build, { recursive: true });
});
beforeEach(() => server.reset());

const id = sid;
const commons = id('team', 'commons');
const tarnvik = id('team', 'tarnvik');
const careers = id('chan', 'commons careers');

/** A request like the app's: with a session when a name is given. */
async function request(method: string, route: string, body?: unknown, user?: string) {
  const form = body instanceof FormData;
  const response = await fetch(route.startsWith('/api') ? server.url + route : `${server.url}/api/v4${route}`, {
    method,
    headers: {
      ...(!form && { 'Content-Type': 'application/json' }),
      ...(user && { Authorization: `BEARER ${id('toke', user)}` }),
    },
    body: form || body === undefined || typeof body === 'string' ? body : JSON.stringify(body),
  });
  return { status: response.status, headers: response.headers, answer: await response.json() };
}

const votes = { career_vote: 4, work_vote: 4, benefit_vote: 4, culture_vote: 4, management_vote: 4 };
const review = { ...votes, title: 'Fine', description: 'x'.repeat(60) };
const login = (login_id: string, password = PASSWORD, token = '') => ({ login_id, password, token });

test.each([
  // who, method, route, body, status, id of the error
  ['', 'GET', '/users/me', undefined, 401, 'api.context.session_expired.app_error'],
  ['', 'POST', '/users/login', login('nobody'), 401, 'store.sql_user.get_for_login.app_error'],
  ['', 'POST', '/users/login', login('anna', 'wrong'), 401, 'api.user.check_user_password.invalid.app_error'],
  ['', 'POST', '/users/login', login('iris'), 401, 'mfa.validate_token.authenticate.app_error'],
  ['', 'POST', '/users/login', login('iris', PASSWORD, '654321'), 200, undefined],
  ['', 'POST', '/users/login', login('olga'), 401, 'local.inactive'],
  ['', 'POST', '/users/email/verify/send', { email: 'ben@post.example' }, 400, 'local.email_taken'],
  ['anna', 'PUT', '/users/me/patch', { username: 'ben' }, 400, 'local.username_taken'],
  ['anna', 'PUT', `/users/${id('user', 'ben')}/patch`, { nickname: 'x' }, 403, 'local.forbidden'],
  ['anna', 'POST', `/teams/${id('team', 'inner-circle')}/members`, {}, 403, 'local.invite_only'],
  ['anna', 'POST', `/teams/${id('team', 'quillmere')}/ratings`, review, 400, 'local.rated_already'],
  ['anna', 'POST', `/teams/${tarnvik}/ratings`, { ...review, work_vote: 0 }, 400, 'local.rating'],
  ['anna', 'GET', `/channels/${id('chan', 'commons board-room')}`, undefined, 403, 'local.forbidden'],
  ['anna', 'GET', `/channels/${id('chan', 'commons board-room')}/posts`, undefined, 403, 'local.forbidden'],
  ['anna', 'GET', `/users?in_channel=${id('chan', 'commons board-room')}`, undefined, 403, 'local.forbidden'],
  ['anna', 'GET', `/users/${id('user', 'ben')}/teams/unread`, undefined, 403, 'local.forbidden'],
  ['anna', 'POST', `/teams/${commons}/posts/search`, { terms: 'x'.repeat(70_000) }, 200, undefined],
  ['anna', 'GET', `/teams/${commons}/channels/name/nowhere`, undefined, 404, 'local.not_found'],
  ['anna', 'DELETE', `/channels/${id('chan', 'commons general')}`, undefined, 403, 'local.forbidden'],
  ['anna', 'POST', `/channels/${id('chan', 'commons mentors')}/members`, {}, 400, 'local.channel_password'],
  ['anna', 'POST', `/channels/${id('chan', 'commons mentors')}/members`, { password: 'lantern' }, 200, undefined],
  ['anna', 'DELETE', `/posts/${id('post', 'first-week')}`, undefined, 403, 'local.forbidden'],
  ['anna', 'GET', `/posts/${id('post', 'deleted')}`, undefined, 404, 'local.not_found'],
  ['anna', 'POST', '/posts', { channel_id: careers, message: 'x'.repeat(4001) }, 400, 'local.too_long'],
  ['anna', 'POST', '/commands/execute', { command: '/nothing' }, 404, 'local.command'],
  ['anna', 'GET', '/posts/12345678901234567890123456', undefined, 400, 'local.bad_request'],
  ['anna', 'GET', '/users/%E0%A4%A/image', undefined, 400, 'local.bad_request'],
  ['anna', 'POST', '/posts', '{"message":', 400, 'local.bad_request'],
  ['anna', 'POST', '/posts', '[1]', 404, 'local.not_found'],
  ['anna', 'GET', '/hooks/incoming', undefined, 501, 'local.not_built'],
])('%s %s %s', async (user, method, route, body, status, error) => {
  const result = await request(method, route, body, user);
  const refusal = error && { id: error, status_code: status, message: expect.stringMatching(/^[A-Z"].+\.$/) };
  expect(result.status).toBe(status);
  expect(result.answer).toMatchObject(refusal ?? {});
});

test('answers name their version and carry a token only when somebody signs in', async () => {
  const signedIn = await request('POST', '/users/login', login('anna@post.example'));
  const token = signedIn.headers.get('Token');
  expect(signedIn.headers.getSetCookie()[0]).toContain(
    `CVAUTHTOKEN=${token}; Path=/; SameSite=Lax; HttpOnly; Max-Age=`,
  );
  const me = await request('GET', '/users/me', undefined, 'anna');
  expect([me.headers.get('Token'), me.headers.get('Cache-Control'), me.headers.get('Expires')]).toEqual([
    null,
    null,
    '0',
  ]);
  expect(me.headers.get('X-Version-Id')).toBe('5.31.0.5.31.0.local');
});

test('signing up makes an account with a code from the mail', async () => {
  const email = 'fresh@post.example';
  await request('POST', '/users/email/verify/send', { email });
  const [mail] = await server.mail(email);
  expect(mail?.code).toBe('100001');
  expect((await request('POST', '/users/email/verify', { email, token: '999999' })).answer.id).toBe('local.code');
  const { answer, headers } = await request('POST', '/users/email/verify', { email, token: mail?.code });
  expect(answer).toMatchObject({ username: 'new1', picture_path: '' });
  const session = { method: 'POST', headers: { Authorization: `Bearer ${headers.get('Token')}` } };
  const body = JSON.stringify({ password: 'a good password' });
  expect((await fetch(`${server.url}/api/v4/users`, { ...session, body })).status).toBe(200);
  expect((await request('POST', '/users/login', login('new1', 'a good password'))).status).toBe(200);
});

test('who changes company leaves the old one with its channels', async () => {
  const email = 'anna@vessaly.example';
  await request('POST', '/users/email/verify/send', { email }, 'anna');
  const [mail] = await server.mail(email);
  await request('POST', '/users/email/verify', { email, token: mail?.code }, 'anna');
  const teams = (await request('GET', '/users/me/teams', undefined, 'anna')).answer as { id: string }[];
  expect(teams.map((team) => team.id)).toEqual([commons, id('team', 'vessaly')]);
  expect((await request('GET', `/channels/${id('chan', 'tarnvik general')}/posts`, undefined, 'anna')).status).toBe(
    403,
  );
});

test('the home feeds have three pages of bulletins, counted from 1, with whole threads', async () => {
  const page = async (number: number, feed = 'thisisazarndefaultbulletin') =>
    (await request('GET', `/channels/${feed}/posts?page=${number}&per_page=60`, undefined, 'anna'))
      .answer as OrderedPosts;
  const pages = await Promise.all([0, 1, 2, 3, 4].map((number) => page(number)));
  expect(pages.map(({ order }) => order.length)).toEqual([60, 60, 60, 10, 0]);
  expect(pages[0]).toEqual(pages[1]);
  expect(new Set(pages.slice(1).flatMap(({ order }) => order)).size).toBe(130);
  expect(pages[3]?.prev_post_id).toBe('');
  expect(pages[0]?.posts[id('post', 'salary-talk1')]?.message).toBe(bulletins['salary-talk']?.comments?.[0]);
  expect((await page(0, 'yx313kpbrjn18d9uz58fdgqjrc')).order[0]).toBe(id('post', 'long-thread'));
});

test('pages around a post join without a gap', async () => {
  const general = id('chan', 'commons general');
  const get = async (query: string) =>
    (await request('GET', `/channels/${general}/posts?${query}`, undefined, 'anna')).answer as OrderedPosts;
  const middle = id('post', 'general070');
  const after = await get(`after=${middle}&per_page=10`);
  const before = await get(`before=${middle}&per_page=10`);
  const names = [...after.order, middle, ...before.order];
  expect(names).toEqual(Array.from({ length: 21 }, (_, index) => id('post', `general0${80 - index}`)));
  expect([after.next_post_id, after.prev_post_id]).toEqual([id('post', 'general081'), middle]);
  expect([before.next_post_id, before.prev_post_id]).toEqual([middle, id('post', 'general059')]);
});

test('a message that is sent twice is stored once, and a change since then is found', async () => {
  const post = { channel_id: careers, title: 'Once', message: 'only', pending_post_id: 'p1', create_at: 0 };
  const first: PostRecord = (await request('POST', '/posts', post, 'anna')).answer;
  expect((await request('POST', '/posts', post, 'anna')).answer).toEqual(first);
  await request('DELETE', `/posts/${id('post', 'my-question')}`, undefined, 'anna');
  const route = `/channels/${careers}/posts?since=${first.create_at}`;
  const changes: OrderedPosts = (await request('GET', route, undefined, 'anna')).answer;
  expect(changes.order).toEqual([first.id]);
  expect(changes.posts[id('post', 'my-question')]?.delete_at).toBeGreaterThan(0);
});

test('search finds bulletins page by page, and follows its filters', async () => {
  const search = async (terms: string, more = {}): Promise<SearchedPosts> =>
    (await request('POST', `/teams/${commons}/posts/search`, { terms, ...more }, 'anna')).answer;
  const [first, second] = [await search('interview'), await search('interview', { page: 1 })];
  expect([first.order.length, second.order.length]).toEqual([20, 5]);
  expect(first.matches?.[first.order[0] ?? '']).toEqual(['interview']);
  expect((await search('“second degree” from:anna')).order).toEqual([id('post', 'my-question')]);
  expect((await search('degree from:ben')).order).toEqual([]);
  expect((await search('in:general plan')).order).toEqual([id('post', 'general138')]);
  // The suggestions of the app write conversations like this.
  expect((await search('in: @ben seat')).order).toHaveLength(1);
  expect((await search('in: @anna,ben,carl ')).order).not.toEqual([]);
  expect((await search('@anna ', { is_or_search: true })).order).toEqual([id('post', 'general138')]);
});

test('an uploaded file keeps its name and belongs to its sender until it is sent', async () => {
  const boundary = 'b0undary';
  const name = encodeURIComponent('übung "1".txt');
  const part = (head: string, text: string) =>
    `--${boundary}\r\nContent-Disposition: form-data; ${head}\r\n\r\n${text}\r\n`;
  const body =
    part('name="channel_id"', careers) +
    part('name="client_ids"', 'c1') +
    part(`name="files"; filename="${name}"; filename*="utf-8''${name}"`, 'hello') +
    `--${boundary}--\r\n`;
  const headers = {
    Authorization: `BEARER ${id('toke', 'anna')}`,
    'Content-Type': `multipart/form-data; boundary=${boundary}`,
  };
  const uploaded = await fetch(`${server.url}/api/v4/files`, { method: 'POST', headers, body });
  const { file_infos, client_ids }: { file_infos: FileInfo[]; client_ids: string[] } = await uploaded.json();
  expect([uploaded.status, client_ids, file_infos[0]?.name, file_infos[0]?.size]).toEqual([
    201,
    ['c1'],
    'übung "1".txt',
    5,
  ]);
  const file = `/files/${file_infos[0]?.id}`;
  expect((await request('GET', file, undefined, 'ben')).status).toBe(403);
  const range = { ...headers, Range: 'bytes=1-2' };
  const bytes = await fetch(`${server.url}/api/v4${file}`, { headers: range });
  expect([bytes.status, await bytes.text(), bytes.headers.get('Content-Range')]).toEqual([206, 'el', 'bytes 1-2/5']);
});

test('a picture is measured and shown, anything else is refused', async () => {
  const picture = Buffer.from(
    await (await fetch(`${server.url}/api/v4/users/${id('user', 'anna')}/image`)).arrayBuffer(),
  );
  const send = (data: BlobPart) => {
    const form = new FormData();
    form.append('image', new Blob([data]), 'me.png');
    return request('POST', '/users/me/image', form, 'erik');
  };
  expect((await send('no picture')).answer.id).toBe('local.picture');
  expect((await send(new Uint8Array(picture))).status).toBe(200);
  const user: UserRecord = (await request('GET', '/users/me', undefined, 'erik')).answer;
  expect(user.picture_path).not.toBe('');
});

test('a channel is made from a form and its password is taken as typed', async () => {
  const form = new FormData();
  const fields = { type: 'O', name: 'quiet-room', display_name: 'Quiet Room', team_id: commons, password: ' blank ' };
  for (const [name, value] of Object.entries(fields)) form.append(name, value);
  const channel: ChannelRecord = (await request('POST', '/channels', form, 'anna')).answer;
  expect(channel).toMatchObject({ password_protected: true, creator_id: id('user', 'anna') });
  expect(JSON.stringify(channel)).not.toContain('blank');
  const join = (password: string) => request('POST', `/channels/${channel.id}/members`, { password }, 'ben');
  expect((await join('blank')).answer.id).toBe('local.channel_password');
  expect((await join(' blank ')).answer.user_id).toBe(id('user', 'ben'));
  expect((await request('POST', '/channels', form, 'anna')).answer.id).toBe('local.channel_exists');
});

test('whoever has made a channel may delete what others write there', async () => {
  const fields = { name: 'tidy-room', display_name: 'Tidy Room', team_id: commons };
  const channel: ChannelRecord = (await request('POST', '/channels', fields, 'anna')).answer;
  await request('POST', `/channels/${channel.id}/members`, {}, 'ben');
  const post: PostRecord = (await request('POST', '/posts', { channel_id: channel.id, message: 'Mud' }, 'ben')).answer;
  expect((await request('DELETE', `/posts/${post.id}`, undefined, 'anna')).status).toBe(200);
});

test('the build of the app is served with its settings first, and nothing outside of its folder', async () => {
  const get = async (address: string) => {
    const response = await fetch(server.url + address);
    return {
      text: await response.text(),
      type: response.headers.get('Content-Type'),
      cache: response.headers.get('Cache-Control'),
      encoding: response.headers.get('Content-Encoding'),
    };
  };
  const index = await get('/any/page');
  expect(index.text.match(/src="[^"]+"/g)).toEqual(['src="/local-config.js"', `src="${bundle}"`]);
  expect(await get(bundle)).toEqual({
    text: 'start();',
    type: 'text/javascript; charset=utf-8',
    cache: 'public, max-age=31536000, immutable',
    encoding: 'gzip',
  });
  expect((await get('/..%2f..%2fetc%2fpasswd')).text).toBe(index.text);
  await server.appConfig({ AutoSelectServerUrl: false });
  const config = JSON.parse((await get('/local-config.js')).text.replace(/^.*?= |;\s*$/g, ''));
  const other = server.url.replace('localhost', '127.0.0.1');
  expect(config).toMatchObject({
    DefaultServerUrl: server.url,
    JapanServerUrl: other,
    AutoSelectServerUrl: false,
    testing: true,
  });
});

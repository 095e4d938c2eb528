/*
 * Checks what the client would send without touching the network. Most tests take a fresh client
 * from `recordingClient`, call one operation and compare the method, address and body that reached
 * the replaced fetch method. The header tests call `getOptions` directly instead, and the logging
 * test needs no client. `Analytics.client` is shared by the whole module, so the test that sets it
 * also puts it back to null.
 */
import { createClient } from '@/client/client4';
import { Analytics } from '@/client/rest/analytics';
import { cleanUrlForLogging } from '@/client/rest/client-error';

const SERVER = 'http://chat.example';
const API = `${SERVER}/api/v4`;

type Sent = { method: string; url: string; body: unknown };

/** A client whose requests go nowhere; `sent` holds the last one. */
function recordingClient() {
  const client = createClient();
  const sent: Sent[] = [];
  client.setUrl(SERVER);
  // `createClient` returns the very `RestCore` object that its operation groups were built with,
  // so replacing the method on it also changes what those operations call.
  client.doFetchWithResponse = async <T>(url: string, options: { method?: string; body?: unknown }) => {
    // JSON text is parsed so that tests compare objects and not key order; a body of another kind,
    // such as a form, is kept as it is.
    const body = typeof options.body === 'string' ? JSON.parse(options.body) : options.body;
    sent.push({ method: options.method ?? '', url, body });
    const data: T = JSON.parse('{}');
    return { response: { ok: true, status: 200 }, headers: {}, data };
  };
  return { client, sent };
}

type Client = ReturnType<typeof createClient>;

// Each row gives only the members of the request that matter to it. In the second row the caller's
// `page: 9` comes first in the query and is overwritten with 2, but a key that is assigned again
// keeps its place, hence `page=2&active=true`.
test.each<[string, (client: Client) => unknown, Partial<Sent>]>([
  ['default page', (c) => c.getPosts('c1'), { url: `${API}/channels/c1/posts?page=0&per_page=60&fetchThreads=true` }],
  [
    'own members go over the caller’s, in their place',
    (c) => c.getProfilesInTeam('t1', 2, 10, '', { page: 9, active: true }),
    { url: `${API}/users?page=2&active=true&in_team=t1&per_page=10&sort=` },
  ],
  [
    'no sort for an old server',
    (c) => c.getProfilesInChannel('c1', 0, 60, 'status'),
    {
      url: `${API}/users?in_channel=c1&page=0&per_page=60`,
    },
  ],
  ['no version in the plug-in routes', (c) => c.getSurveys(), { url: `${SERVER}/plugins/survey` }],
  [
    'a mail address stays readable',
    (c) => c.getUserByEmail('a+b@mail.example'),
    { url: `${API}/users/email/a+b@mail.example` },
  ],
  [
    'no name leaves its part of the path',
    (c) => c.removeReaction('u1', 'p1', '../../posts/p2?x#y'),
    { method: 'delete', url: `${API}/users/u1/posts/p1/reactions/..%2F..%2Fposts%2Fp2%3Fx%23y` },
  ],
  [
    'the second factor and the device are sent empty',
    (c) => c.login('anna', 'secret'),
    { url: `${API}/users/login`, body: { device_id: '', login_id: 'anna', password: 'secret', token: '' } },
  ],
  [
    'the passwords of a change of sign-in',
    (c) => c.switchLdapToEmail('old', 'a@b.c', 'new'),
    {
      body: {
        current_service: 'ldap',
        new_service: 'email',
        email: 'a@b.c',
        password: 'old',
        new_password: 'new',
        mfa_code: '',
      },
    },
  ],
  [
    'no cookie for a button without one',
    (c) => c.doPostActionWithCookie('p1', 'a b/c', ''),
    { url: `${API}/posts/p1/actions/a%20b%2Fc`, body: { selected_option: '' } },
  ],
])('%s', async (_name, call, expected) => {
  const { client, sent } = recordingClient();
  await call(client);
  // The one-element list also proves that the operation sent exactly one request.
  expect(sent).toEqual([expect.objectContaining(expected)]);
});

test.each(['.', '..', '%2e%2E'])('a request for the name "%s" is not sent', async (name) => {
  const { client, sent } = recordingClient();
  // URL parsing drops dot segments even when written as `%2e`, which would change the route. The
  // encoded name goes through `doFetch` directly, because encoding it as a name would turn each
  // `%` into `%25`.
  const send = name.startsWith('%') ? client.doFetch(`${API}/posts/${name}/x`) : client.deletePost(name);
  await expect(send).rejects.toMatchObject({ message: 'The address of the request is not valid.' });
  expect(sent).toEqual([]);
});

test('createChannel sends only the parts that hold something, in their order', async () => {
  const { client, sent } = recordingClient();
  const channel = { type: 'O', name: 'n', display_name: 'N', team_id: 't', purpose: '', header: '' };
  await client.createChannel(channel, { uri: 'file:///a.png', name: 'a.png' }, 'pass');
  // Arrays must match in length and order here, so a part for the empty `purpose` or `header`
  // would fail the test.
  expect(sent[0]?.body).toMatchObject({
    parts: ['image', 'type', 'name', 'display_name', 'team_id', 'password'].map((name) =>
      expect.objectContaining({ name }),
    ),
  });
});

test('the session goes to the server alone', () => {
  const { client } = recordingClient();
  client.setToken('token');
  client.setCSRF('csrf');
  const post = { method: 'POST' };

  expect(client.getOptions(post, `${API}/posts`)).toMatchObject({
    credentials: 'include',
    headers: { Authorization: 'BEARER token', 'X-CSRF-Token': 'csrf' },
  });
  // The first address merely begins with the server's text, the second differs in scheme, and the
  // third has the server's name as user info before another host.
  for (const url of [
    'http://chat.example.org/api/v4/posts',
    'https://chat.example/',
    'http://chat.example@evil.org/',
  ]) {
    const options = client.getOptions(post, url);
    expect(options.credentials).toBeUndefined();
    expect(Object.keys(options.headers)).not.toEqual(expect.arrayContaining(['Authorization']));
    expect(Object.keys(options.headers)).not.toEqual(expect.arrayContaining(['X-CSRF-Token']));
  }
  expect(client.getOptions({ method: 'get' }).headers).not.toHaveProperty('X-CSRF-Token');
  expect(client.getOptions({}).headers).not.toHaveProperty('X-CSRF-Token');
});

test('a caller’s header replaces the one of the same name', () => {
  const { client } = recordingClient();
  client.setAcceptLanguage('mn');
  const headers = client.getOptions({ headers: { 'X-Platform': 'web', Extra: '1' } }).headers;
  expect(headers).toMatchObject({ 'X-Platform': 'web', 'Accept-Language': 'mn', Extra: '1' });
  // A new name lands at the end because the caller's headers are merged over the client's own.
  expect(Object.keys(headers).at(-1)).toBe('Extra');
});

test('the answer to a sign-out leaves a newer session alone', async () => {
  const { client } = recordingClient();
  client.setToken('old');
  // Not awaited yet: the new token has to be set while the sign-out is still under way.
  const leaving = client.logout();
  client.setToken('new');
  await leaving;
  expect(client.getToken()).toBe('new');

  await client.logout();
  expect(client.getToken()).toBe('');
});

test.each([
  [`${API}/users/u1/image?_=1`, '/api/v4/users/<filtered>/image?<filtered>'],
  [`${API}/channels/c1/posts`, '/api/v4/channels/<filtered>/posts'],
  [`${API}/posts/`, '/api/v4/posts/'],
  [SERVER, ''],
])('%s is logged as "%s"', (url, logged) => {
  expect(cleanUrlForLogging(SERVER, url)).toBe(logged);
});

test('an event is tracked only when it is on the list and analytics runs', async () => {
  const track = jest.fn();
  const { client } = recordingClient();
  // No analytics client is set yet, so this listed event must be dropped without an error.
  client.trackEvent('api', 'api_posts_create');
  Analytics.client = { track };
  client.trackEvent('api', 'api_users_login');
  await client.createPost({ channel_id: 'c1' });
  Analytics.client = null;
  expect(track).toHaveBeenCalledTimes(1);
  expect(track.mock.calls[0][0].properties).toMatchObject({ type: 'api_posts_create', channel_id: 'c1' });
});

import type { JSHandle, Page } from '@playwright/test';
import { PASSWORD } from '../server/seed/texts';
import type { Client4 } from '../src/client/client4';
import { expect, test } from './fixtures';

type Client = JSHandle<typeof Client4>;

/** The app's own client, with anna signed in. */
async function signIn(app: Page): Promise<Client> {
  const client: Client = await app.evaluateHandle('appTesting.Client4');
  await client.evaluate(async (rest, password) => {
    rest.setUrl(location.origin);
    await rest.login('anna', password);
  }, PASSWORD);
  return client;
}

test('the client reads what the first screens need', async ({ app }) => {
  const client = await signIn(app);
  const read = await client.evaluate(async (rest) => {
    const me = await rest.getMe();
    const [team] = await rest.getMyTeams();
    if (!team) throw new Error('anna has no team');
    const general = await rest.getChannelByName(team.id, 'general');
    const memberships = await rest.getMyChannelMembers(team.id);
    const page = await rest.getPosts(general.id, 0, 10);
    const older = await rest.getPostsBefore(general.id, page.order.at(-1) ?? '', 0, 10);
    return {
      username: me.username,
      team: team.name,
      version: rest.getServerVersion(),
      roles: (await rest.getRolesByNames(me.roles.split(' '))).map((role) => role.name).join(' ') === me.roles,
      unread: general.total_msg_count - (memberships.find((one) => one.channel_id === general.id)?.msg_count ?? 0),
      posts: page.order.map((id) => page.posts[id]?.channel_id === general.id),
      repeated: older.order.filter((id) => page.order.includes(id)),
    };
  });
  expect(read).toEqual({
    username: 'anna',
    team: 'commons',
    version: expect.stringContaining('5.'),
    roles: true,
    unread: 5,
    posts: Array(10).fill(true),
    repeated: [],
  });
});

test('the client writes a message, a reaction with an odd name and a channel with a picture', async ({ app }) => {
  const client = await signIn(app);
  const written = await client.evaluate(async (rest) => {
    const me = await rest.getMe();
    const [team] = await rest.getMyTeams();
    const canvas = new OffscreenCanvas(8, 8);
    canvas.getContext('2d');
    const uri = URL.createObjectURL(await canvas.convertToBlob());
    const channel = await rest.createChannel(
      { type: 'O', name: 'harbour', display_name: 'Harbour', team_id: team?.id },
      { uri, name: 'a "b" ä.png', type: 'image/png' },
    );
    const post = await rest.createPost({ channel_id: channel.id, message: 'Ahoy', create_at: 0, pending_post_id: 'p' });
    await rest.addReaction(me.id, post.id, '+1');
    const given = await rest.getReactionsForPost(post.id);
    await rest.removeReaction(me.id, post.id, '+1');
    return {
      name: channel.display_name,
      message: (await rest.getPost(post.id)).message,
      given: given?.map((reaction) => reaction.emoji_name),
      left: await rest.getReactionsForPost(post.id),
      picture: (await fetch(rest.getChannelImageUrl(channel.id))).headers.get('content-type'),
    };
  });
  expect(written).toEqual({ name: 'Harbour', message: 'Ahoy', given: ['+1'], left: [], picture: 'image/png' });
});

test('whatever a broken server answers, the error can be shown', async ({ app, server }) => {
  const client = await signIn(app);
  const invalid = { id: 'mobile.request.invalid_response', status: undefined };
  const kinds = { json: { message: 'Out of order.', status: 503 }, html: invalid, empty: invalid, cut: invalid };
  for (const kind of ['json', 'html', 'empty', 'cut'] as const) {
    // The browser itself asks again when a connection is cut.
    const times = kind === 'cut' ? 9 : 1;
    await server.fail({ method: 'GET', path: '/users/me', status: 503, message: 'Out of order.', kind, times });
    const error = await client.evaluate(async (rest) => {
      const thrown = await rest.getMe().catch((given) => given);
      return { name: thrown.name, message: thrown.message, id: thrown.intl?.id, status: thrown.status_code };
    });
    expect(error, kind).toMatchObject({ name: 'ClientError', ...kinds[kind] });
  }
});

import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import { bulletins } from '../server/seed/texts';
import type { TestServer } from '../server/test-client';
import type { LinkingTesting } from '../src/platform/linking/types';
import { expect, test } from './fixtures';
import { openChannel, prepareDevice, readDisk, seen, signIn } from './helpers';

const general = sid('chan', 'commons general');
const random = sid('chan', 'commons random');

const unreadOnServer = async (server: TestServer, channelId: string): Promise<number> => {
  const [channel, member] = await Promise.all([
    server.as<{ total_msg_count: number }>('anna', 'GET', `/channels/${channelId}`),
    server.as<{ msg_count: number }>('anna', 'GET', `/channels/${channelId}/members/me`),
  ]);
  return channel.total_msg_count - member.msg_count;
};

const unreadInList = (page: Page, name: string) => page.getByTestId(`channel-${name}`).getByTestId('unread-count');

test('what came to the last open conversation is still unread after a start', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await expect.poll(async () => (await readDisk(app)).entities?.channels?.currentChannelId).toBe(random);
  await app.goto('about:blank');
  const write = () => server.as('ben', 'POST', '/posts', { channel_id: random, message: 'Where are you, @anna?' });
  await write();
  // Another one comes before the lists are there.
  await server.delay({ method: 'GET', path: '/users/me/teams/*/channels', ms: 1500 });
  await app.goto(server.url);
  await app.waitForFunction(() => globalThis.appTesting?.store.getState().websocket.connected);
  await write();
  await seen(app, 'open-chat').click();
  await expect(unreadInList(app, 'random')).toHaveText('2 New messages');
  expect(await unreadOnServer(server, random)).toBe(2);
});

const addressOf = (server: TestServer, name: string) => `${server.url}/commons/channels/${name}`;

/** What comes now is read by nobody. */
async function expectUnseen(page: Page, server: TestServer, channel_id: string, name: string): Promise<void> {
  await server.as('ben', 'POST', '/posts', { channel_id, message: 'Anybody here?' });
  await seen(page, 'open-chat').click();
  await expect(unreadInList(page, name)).toHaveText('1 New messages');
  expect(await unreadOnServer(server, channel_id)).toBe(1);
}

test('links that the app is opened by show their channel, also the one that starts it', async ({ page, server }) => {
  const title = seen(page, 'channel-title');
  await prepareDevice(page, { linking: { initialUrl: addressOf(server, 'random') } });
  await page.goto(server.url);
  await signIn(page);
  await expect(title).toContainText('Random');
  await seen(page, 'back').click();

  const device = await page.evaluateHandle<{ linking: LinkingTesting }>('platformTesting');
  await device.evaluate(({ linking }, url) => linking.receive(url), addressOf(server, 'general'));
  await expect(title).toContainText('General');
  await expect.poll(() => unreadOnServer(server, general)).toBe(0);
  await seen(page, 'back').click();
  await expectUnseen(page, server, general, 'general');

  // A channel of the company takes nobody out of their team.
  await device.evaluate(({ linking }, url) => linking.receive(url), `${server.url}/tarnvik/channels/general`);
  await expect(title).toContainText('Tarnvik Freight General');
  await seen(page, 'back').click();
  await expect(page.getByTestId('conversations').getByText('Random', { exact: true })).toBeVisible();
});

test('links in a comment show their channel over the thread', async ({ app, server }) => {
  const title = seen(app, 'channel-title');
  const address = addressOf(server, 'samples');
  const thread = { channel_id: sid('chan', 'commons pay'), root_id: sid('post', 'salary-talk') };
  await server.as('ben', 'POST', '/posts', { ...thread, message: `Ask in ~random or ${address}` });
  await signIn(app);
  await app.getByText(bulletins['salary-talk']?.title ?? '').click();
  await app.getByRole('link', { name: address }).click();
  await expect(title).toContainText('Samples');
  await seen(app, 'back').click();
  await app.getByRole('link', { name: '~Random' }).click();
  await expect(title).toContainText('Random');
  await seen(app, 'back').click();
  await expect(seen(app, 'comment-input')).toBeVisible();
  await app.goBack();
  await expectUnseen(app, server, random, 'random');
});

test('a press on a hashtag can be taken back', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await seen(app, 'message-input').fill('It is in #release');
  await seen(app, 'send-message').click();
  await seen(app, 'post-list').getByText('#release').click();
  await expect(seen(app, 'screen-Search')).toBeVisible();
  await app.goBack();
  await expect(seen(app, 'open-chat')).toBeVisible();
});

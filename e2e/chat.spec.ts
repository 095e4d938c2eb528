import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import type { PostRecord } from '../src/client/records';
import texts from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import {
  changeChannel,
  expectStored,
  hold,
  openChannel,
  openScreen,
  pickFiles,
  secondPerson,
  seen,
  signIn,
  write,
} from './helpers';

const random = sid('chan', 'commons random');
const samples = sid('chan', 'commons samples');

const row = (page: Page, text: string) => page.getByTestId('conversations').getByText(text, { exact: true });
const posts = (page: Page) => seen(page, 'post-list');

test('an alert waits until whoever is typing has paused', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await seen(app, 'message-input').click();
  const removal = server.as('carl', 'DELETE', `/channels/${random}/members/${sid('user', 'anna')}`);
  await app.keyboard.type('and so on, and so on, and so on', { delay: 80 });
  await removal;
  const alert = app.getByTestId('alert');
  await expect(alert).toBeVisible();
  await expect(async () => {
    await app.keyboard.press('Space');
    await expect(alert).toHaveCount(0, { timeout: 1100 });
  }).toPass();
});

test.describe('by finger', () => {
  test.use({ hasTouch: true });

  test('a second tap on the edge of "Send" presses nothing, and the cursor stays', async ({ app }) => {
    await signIn(app);
    await openChannel(app, 'Random');
    const input = seen(app, 'message-input');
    await input.fill('On my way');
    const { x, y, height } = (await seen(app, 'send-message').boundingBox()) ?? { x: 0, y: 0, height: 0 };
    await app.touchscreen.tap(x - 3, y + height / 2);
    await expect(input).toHaveValue('');
    await app.touchscreen.tap(x - 3, y + height / 2);
    await expect(input).toBeFocused();
  });
});

test('two people write to each other', async ({ app, browser, server }) => {
  await signIn(app);
  const other = await secondPerson(browser, server.url);
  await openChannel(app, 'ben');
  await openChannel(other, 'anna');

  await write(app, 'Are you there?');
  await expect(posts(app).getByText('Are you there?')).toBeVisible();
  await expect(seen(app, 'message-input')).toHaveValue('');
  await expect(posts(other).getByText('Are you there?')).toBeVisible();

  await seen(other, 'message-input').pressSequentially('Just');
  await expect(app.getByText('ben is typing...')).toBeVisible();
  await write(other, 'Just a minute');
  await expect(posts(app).getByText('Just a minute')).toBeVisible();
  // Screen readers say it.
  await expect(app.locator('[aria-live]').getByText('Just a minute')).toBeAttached();
  await other.context().close();
});

test('what is written before the messages of a channel are there shows at once', async ({ app, server }) => {
  await signIn(app);
  // The app gives up on a request after five seconds and asks again.
  await server.delay({ method: 'GET', path: `/channels/${samples}/posts`, ms: 15_000, times: 9 });
  await openChannel(app, 'Samples');
  await write(app, 'The first word');
  await expect(posts(app).getByText('The first word')).toBeVisible();
  await expect(posts(app).getByTestId('post')).toHaveCount(1);
});

test('a message that was written without a connection waits for "Try Again"', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  const sent = () =>
    server
      .as<{ posts: Record<string, { message: string }> }>('ben', 'GET', `/channels/${random}/posts`)
      .then((page) => Object.values(page.posts).filter(({ message }) => message === 'From the tunnel').length);

  await app.context().setOffline(true);
  await write(app, 'From the tunnel');
  await expect(posts(app).getByTestId('failed-post')).toBeVisible();
  await app.context().setOffline(false);
  await server.as('ben', 'POST', '/posts', { channel_id: random, message: 'Out of the tunnel?' });
  await expect(posts(app).getByText('Out of the tunnel?')).toBeVisible();
  expect(await sent()).toBe(0);

  await posts(app).getByTestId('failed-post').click();
  await app.getByRole('button', { name: texts['mobile.post.failed_retry'], exact: true }).click();
  await expect(posts(app).getByTestId('failed-post')).toHaveCount(0);
  await expect(posts(app).getByText('From the tunnel')).toHaveCount(1);
  await expect.poll(sent).toBe(1);
});

test('a message that was written without a connection is handed back when its channel is lost meanwhile', async ({
  app,
  server,
}) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await app.context().setOffline(true);
  await write(app, 'From the tunnel');
  await expect(posts(app).getByTestId('failed-post')).toBeVisible();
  await server.as('hugo', 'DELETE', `/channels/${random}/members/${sid('user', 'anna')}`);
  await app.context().setOffline(false);
  await expect(app.getByText('You were removed from the channel.')).toContainText('From the tunnel');
});

test('what is written survives leaving, a restart and a refusal', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  const input = seen(app, 'message-input');
  await input.fill('Half a sentence');
  await changeChannel(app, 'Samples');
  await expect(input).toHaveValue('');
  await changeChannel(app, 'Random');
  await expect(input).toHaveValue('Half a sentence');

  await expectStored(app, 'Half a sentence');
  await app.reload();
  await openChannel(app, 'Random');
  await expect(input).toHaveValue('Half a sentence');

  const id = 'api.post.create_post.root_id.app_error';
  await server.fail({ method: 'POST', path: '/posts', status: 400, id, message: 'No such thread' });
  await app.route('**/api/v4/posts', async (route) => {
    await input.fill('Written since');
    await route.continue();
  });
  await seen(app, 'send-message').click();
  await expect(app.getByText('No such thread')).toBeVisible();
  await expect(input).toHaveValue('Half a sentence\nWritten since');
  await expect(posts(app).getByText('Half a sentence')).toHaveCount(0);
});

test('an answer that is not sent goes on to another message, or to the channel', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await write(app, 'Who has the key?');
  const input = seen(app, 'message-input');
  const answer = async (message: string) => {
    await posts(app).getByText(message).click({ button: 'right' });
    await app.getByText(texts['mobile.post_info.reply'], { exact: true }).click();
    await expect(seen(app, 'cancel-reply')).toBeVisible();
  };
  await input.fill('It ');
  await answer('Who has the key?');
  await expect(input).toHaveValue('It ');
  const release = await hold(app, '**/api/v4/files');
  const file = { name: 'key.txt', mimeType: 'text/plain', buffer: Buffer.from('A key') };
  await pickFiles(app, () => seen(app, 'attach').click(), [file]);
  await expect(seen(app, 'draft-file').getByRole('progressbar')).toBeVisible();
  await input.fill('It hangs');
  await seen(app, 'cancel-reply').click();
  await expect(input).toHaveValue('It hangs');
  release();
  await expect(seen(app, 'draft-file').getByRole('progressbar')).toHaveCount(0);
  await seen(app, 'send-message').click();
  await expect(posts(app).getByText('key.txt')).toBeVisible();

  await answer('It hangs');
  await expect(input).toHaveValue('');
  await input.fill('By the door');
  await answer('Who has the key?');
  await expect(input).toHaveValue('By the door');
  await expectStored(app, 'By the door');
  await app.reload();
  await openChannel(app, 'Random');
  await expect(input).toHaveValue('By the door');
});

test('an answer in a thread stays there while one looks at another one and at the channel', async ({ app, server }) => {
  await signIn(app);
  const openNew = async (message: string) => {
    const { id } = await server.as<PostRecord>('ben', 'POST', '/posts', { channel_id: random, message });
    await app.evaluate(`platformTesting.push.open({ type: 'message', channel_id: '${random}', post_id: '${id}' })`);
    await expect(app.getByText(message).filter({ visible: true })).toBeVisible();
  };
  await openNew('Where are you?');
  await seen(app, 'comment-input').fill('On my way');
  await openNew('Hello?');
  await app.getByText('Random', { exact: true }).filter({ visible: true }).click();
  await expect(posts(app).getByText('Where are you?')).toBeVisible();
  await expect(seen(app, 'message-input')).toHaveValue('');
  await seen(app, 'back').click();
  await expect(seen(app, 'comment-input')).toHaveValue('');
  await app.goBack();
  await expect(seen(app, 'comment-input')).toHaveValue('On my way');
});

test('a message to everybody goes out only when that is confirmed', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'General');
  await seen(app, 'message-input').fill('@all The lift is broken');
  for (const answer of ['cancel', 'confirm'] as const) {
    await expect(posts(app).getByText('The lift is broken')).toHaveCount(0);
    await seen(app, 'send-message').click();
    await app.getByRole('button', { name: texts[`mobile.post_textbox.entire_channel.${answer}`], exact: true }).click();
  }
  await expect(posts(app).getByText('The lift is broken')).toBeVisible();
});

test('a message whose answer is lost is there once, also after a restart', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await server.fail({ method: 'POST', path: '/posts', late: true });
  await write(app, 'Taken without an answer');
  await expect(seen(app, 'message-input')).toHaveValue('');
  await expect(posts(app).getByText('Taken without an answer')).toHaveCount(1);

  await server.fail({ method: 'POST', path: '/posts' });
  await write(app, 'Never taken');
  await expect(posts(app).getByTestId('failed-post')).toHaveCount(1);
  // The message itself, not what was written in the field before.
  await expectStored(app, '"message":"Never taken"');
  await app.reload();
  await openChannel(app, 'Random');
  await expect(posts(app).getByText('Taken without an answer')).toHaveCount(1);
  await expect(posts(app).getByText('Never taken')).toHaveCount(1);
  await expect(posts(app).getByTestId('failed-post')).toHaveCount(1);
});

test('the conversation on top takes another channel, one that is covered stays, and what comes after both is unread', async ({
  app,
  server,
}) => {
  const testing = await signIn(app);
  const open = (id: string) =>
    testing.evaluate(({ store, actions }, ids) => store.dispatch(actions.root.handleSelectTeamAndChannel(...ids)), [
      sid('team', 'commons'),
      id,
    ] as const);
  const title = seen(app, 'channel-title');
  await openChannel(app, 'Samples');
  await open(random);
  await expect(title).toContainText('Random');
  await openScreen(app, 'About');
  await open(samples);
  await expect(title).toContainText('Samples');
  await seen(app, 'back').click();
  await seen(app, 'back').click();
  await expect(title).toContainText('Random');
  await seen(app, 'back').click();
  await expect(row(app, 'Random')).toBeVisible();
  await server.as('ben', 'POST', '/posts', { channel_id: random, message: 'Anybody still here?' });
  await expect(app.getByTestId('channel-random').getByTestId('unread-count')).toHaveText('1 New messages');
});

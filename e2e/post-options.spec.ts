import type { Locator, Page } from '@playwright/test';
import { sid } from '../server/ids';
import { bulletins } from '../server/seed/texts';
import type { PostRecord } from '../src/client/records';
import english from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { expectStored, openChannel, seen, signIn, write } from './helpers';

const post = (page: Page, text: string): Locator => seen(page, 'post').filter({ hasText: text }).first();

/** The return key does what holding a message does. */
async function choose(page: Page, text: string, option: string): Promise<void> {
  await expect(seen(page, 'post-options')).toHaveCount(0);
  await post(page, text).focus();
  await page.keyboard.press('Enter');
  await seen(page, `post-option-${option}`).click();
}

test('a reaction shows at once to all, and one that is refused is taken back', async ({ app, server }) => {
  const channel_id = sid('chan', 'commons general');
  const { id } = await server.as<PostRecord>('ben', 'POST', '/posts', { channel_id, message: 'Soup today?' });
  const react = (username: string, emoji_name: string) =>
    server.as(username, 'POST', '/reactions', { user_id: sid('user', username), post_id: id, emoji_name });
  await signIn(app);
  await openChannel(app, 'General');
  await expect(post(app, 'Soup today?')).toBeVisible();
  await react('ben', 'heart');
  await react('carl', 'smile');
  const smile = post(app, 'Soup today?').getByTestId('reaction-smile');

  await smile.click();
  await expect(smile).toHaveText(/2$/);
  const getAll = () => server.as<unknown[]>('ben', 'GET', `/posts/${id}/reactions`);
  await expect.poll(async () => (await getAll()).length).toBe(3);
  await server.fail({ method: 'DELETE', path: '/users/*/posts/*/reactions/*', status: 403, message: 'Not today.' });
  await smile.click();
  await expect(app.getByText('Not today.')).toBeVisible();
  await expect(smile).toHaveText(/2$/);

  // Who they are is told by a long press.
  await smile.click({ delay: 600 });
  await expect(seen(app, 'reaction-row')).toHaveCount(3);
  await seen(app, 'reaction-tab-heart').click();
  await expect(seen(app, 'reaction-row')).toHaveCount(1);
});

test('each choice in the sheet of a message ends where it can be seen', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'General');
  await write(app, 'To be deleted');
  await expect(post(app, 'To be deleted')).toBeVisible();

  const remove = async () => {
    await choose(app, 'To be deleted', 'delete');
    await app.getByTestId('alert').getByRole('button', { name: english['post_info.del'] }).click();
  };
  await server.fail({ method: 'DELETE', path: '/posts/*', status: 403, message: 'It has to stay.' });
  await remove();
  await expect(app.getByText('It has to stay.')).toBeVisible();
  await expect(post(app, 'To be deleted')).toBeVisible();
  await expect(app.getByText('It has to stay.')).toHaveCount(0);
  await remove();
  await expect(post(app, 'To be deleted')).toHaveCount(0);

  const other = 'Who has the key to the archive?';
  await post(app, other).click({ button: 'right' });
  await seen(app, 'post-option-markUnread').click();
  await expect(seen(app, 'post-list').getByText(english['posts_view.newMsg'])).toBeVisible();

  await choose(app, other, 'reply');
  await expect(seen(app, 'cancel-reply')).toBeVisible();
});

test('the author of a message can be blocked, shown again and written to', async ({ app, server }) => {
  await server.as('ben', 'POST', '/posts', { channel_id: sid('chan', 'commons general'), message: 'Ask me' });
  await signIn(app);
  await openChannel(app, 'General');
  const blocked = english['post_body.blocked'].replace('{count}', '1');
  await choose(app, 'Ask me', 'block');
  await expect(post(app, 'Ask me')).toHaveCount(0);
  await choose(app, blocked, 'unblock');
  await choose(app, 'Ask me', 'directMessage');
  await expect(seen(app, 'channel-title')).toContainText('ben');
});

test('an edited message keeps its new text when the server refuses it, and gets any emoji there is', async ({
  app,
  server,
}) => {
  await signIn(app);
  await openChannel(app, 'General');
  await write(app, 'Lunch at noon');
  await expect(post(app, 'Lunch at noon')).toBeVisible();
  await server.fail({ method: 'PUT', path: '/posts/*/patch', status: 500, message: 'Out of order.' });
  await choose(app, 'Lunch at noon', 'edit');
  const message = seen(app, 'edit-message');
  await expect(message).toBeFocused();
  const save = app.getByRole('button', { name: english['edit_post.save'] });
  await app.keyboard.type(', with @be');
  await seen(app, 'suggestion').filter({ hasText: '@ben' }).click();
  await save.click();
  await expect(app.getByText('Out of order.')).toBeVisible();
  // Neither a reload nor Escape takes away what was changed, and Back asks.
  expect(await app.evaluate(() => dispatchEvent(new Event('beforeunload', { cancelable: true })))).toBe(false);
  await app.keyboard.press('Escape');
  await app.goBack();
  await app.getByRole('button', { name: english['mobile.channel_info.alertNo'], exact: true }).click();
  await expect(message).toHaveValue('Lunch at noon, with @ben ');
  await save.click();
  await expect(post(app, 'Lunch at noon, with @ben')).toBeVisible();

  await post(app, 'Lunch at noon').focus();
  await app.keyboard.press('Enter');
  await seen(app, 'more-reactions').click();
  await seen(app, 'emoji-search').fill('pizz');
  await seen(app, 'emoji-result').first().click();
  await expect(post(app, 'Lunch at noon').getByTestId('reaction-pizza')).toBeVisible();
});

test('a phone that throws the page away takes no new words of a message along', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'General');
  await write(app, 'Lunch at noon');
  await expect(post(app, 'Lunch at noon')).toBeVisible();
  const message = seen(app, 'edit-message');
  await choose(app, 'Lunch at noon', 'edit');
  await message.fill('Lunch at one');
  await expectStored(app, 'Lunch at one');
  await app.reload();
  await openChannel(app, 'General');
  await choose(app, 'Lunch at noon', 'edit');
  await expect(message).toHaveValue('Lunch at one');
  // Whoever closes it does not want them any more.
  await seen(app, 'button-close-edit-post').click();
  await choose(app, 'Lunch at noon', 'edit');
  await expect(message).toHaveValue('Lunch at noon');
});

test('a report that did not arrive can be sent again', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'General');
  await server.fail({ method: 'POST', path: '/posts/*/report', status: 500, message: 'Out of order.' });
  await choose(app, 'Who has the key to the archive?', 'report');
  await expect(app.getByRole('radio').first()).toBeVisible();
  await expect(seen(app, 'report')).toHaveCount(0);
  await app.getByRole('radio', { name: english['mobile.report.title.spam'] }).click();
  await seen(app, 'report').click();
  await expect(app.getByText('Out of order.')).toBeVisible();
  await app.getByRole('button', { name: 'OK', exact: true }).click();
  await seen(app, 'report').click();
  await expect(seen(app, 'report')).toHaveText(english.close);
  await seen(app, 'report').click();
  await expect(seen(app, 'post-list')).toBeVisible();
});

test('the words of an answer outlive the message that it answers', async ({ app, server }) => {
  const channel_id = sid('chan', 'commons general');
  const { id } = await server.as<PostRecord>('ben', 'POST', '/posts', { channel_id, message: 'Who brings the cake?' });
  await signIn(app);
  await openChannel(app, 'General');
  await choose(app, 'Who brings the cake?', 'reply');
  await server.fail({ method: 'POST', path: '/posts', status: 500 });
  await write(app, 'I do, with cherries');
  const failed = seen(app, 'failed-post');
  await expect(failed).toBeVisible();

  await server.as('ben', 'DELETE', `/posts/${id}`);
  await expect(seen(app, 'post-list').getByText(english['post_body.deleted'])).toBeVisible();
  await failed.click();
  await app.getByRole('button', { name: english['mobile.post.failed_retry'] }).click();
  await app.getByTestId('alert').getByRole('button').click();
  await expect(failed).toHaveCount(0);
  await expect(seen(app, 'message-input')).toHaveValue('I do, with cherries');
});

test('a message that is saved late closes no other one that is edited by then', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'General');
  for (const text of ['Lunch at noon', 'Bring a chair']) {
    await write(app, text);
    await expect(post(app, text)).toBeVisible();
  }
  const save = seen(app, 'button-edit-post');
  const message = seen(app, 'edit-message');
  await server.delay({ method: 'PUT', path: '/posts/*/patch', ms: 4000 });
  const saved = app.waitForResponse((response) => response.url().endsWith('/patch'));
  await choose(app, 'Lunch at noon', 'edit');
  await message.fill('Lunch at one');
  await save.click();
  await seen(app, 'button-close-edit-post').click();
  await choose(app, 'Bring a chair', 'edit');
  await message.fill('Bring two');
  await saved;
  await message.pressSequentially(' chairs', { delay: 50 });
  await save.click();
  await expect(post(app, 'Bring two chairs')).toBeVisible();
  await expect(post(app, 'Lunch at one')).toBeVisible();
});

test('a double click on what opens a sheet chooses nothing in it', async ({ app }) => {
  await signIn(app);
  await app.getByText(bulletins['long-thread']?.title ?? '').click();
  const options = seen(app, 'comment-options').last();
  await options.scrollIntoViewIfNeeded();
  await options.hover();
  await app.mouse.down();
  await app.mouse.up();
  await expect(seen(app, 'post-option-block')).toBeVisible();
  await app.mouse.down({ clickCount: 2 });
  await app.mouse.up({ clickCount: 2 });
  // The sheet still waits for a choice.
  await seen(app, 'post-option-block').click();
  await expect(app.getByText(english['post_body.blocked'].replace('{count}', '1')).first()).toBeVisible();
});

test('the sheet of a message stays in its place when a question above it is answered', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await write(app, 'Not meant for you');
  // On a Mac some browsers give no button the focus that is pressed.
  await app.evaluate(() => addEventListener('mousedown', (event) => event.preventDefault(), true));
  await post(app, 'Not meant for you').click({ button: 'right' });
  const option = seen(app, 'post-option-delete');
  await expect(option).toBeInViewport({ ratio: 1 });
  await option.click();
  const cancel = app.getByTestId('alert-button-0');
  await expect(cancel).toBeVisible();
  const place = await option.boundingBox();
  await cancel.click();
  await expect(app.getByRole('dialog')).toBeFocused();
  await expect.poll(() => option.boundingBox()).toEqual(place);
});

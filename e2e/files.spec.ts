import type { JSHandle } from '@playwright/test';
import texts from '../src/i18n/catalogues/en.json';
import type { FilesModule } from '../src/platform/files/types';
import { expect, test } from './fixtures';
import { changeChannel, hold, openChannel, pickFiles, secondPerson, seen, signIn, write } from './helpers';

const report = { name: 'report.txt', mimeType: 'text/plain', buffer: Buffer.from('All is well.') };

test('a file goes to the message it was picked for, wherever the person is by then', async ({ app, server }) => {
  const testing = await signIn(app);
  await openChannel(app, 'Random');
  await server.fail({ method: 'POST', path: '/files', status: 400, message: 'No texts, please.' });
  await pickFiles(app, () => seen(app, 'attach').click(), [report]);
  const again = seen(app, 'draft-file-retry');
  await expect(again).toBeVisible();
  await expect(app.getByText('No texts, please.')).toBeVisible();

  const release = await hold(app, '**/api/v4/files');
  await again.click();
  await expect(seen(app, 'draft-file').getByRole('progressbar')).toBeVisible();
  await changeChannel(app, 'Samples');
  await expect(seen(app, 'draft-file')).toHaveCount(0);
  release();
  await changeChannel(app, 'Random');
  await expect(seen(app, 'draft-file')).toHaveCount(1);
  await expect(seen(app, 'draft-file').getByRole('progressbar')).toHaveCount(0);
  await seen(app, 'message-input').fill('Here it is');
  await seen(app, 'send-message').click();
  await expect(seen(app, 'draft-file')).toHaveCount(0);
  await expect(app.getByText('Here it is').filter({ visible: true })).toBeVisible();
  const names = () =>
    testing.evaluate(({ store }) => {
      const { files, posts } = store.getState().entities;
      const post = Object.values(posts.posts).find(({ message }) => message === 'Here it is');
      return post?.file_ids?.map((id) => files.files[id]?.name);
    });
  await expect.poll(names).toEqual(['report.txt']);
});

test('nothing is sent when the only file of a message has failed', async ({ app, server }) => {
  const testing = await signIn(app);
  await openChannel(app, 'Random');
  await server.fail({ method: 'POST', path: '/files', status: 500 });
  await pickFiles(app, () => seen(app, 'attach').click(), [report]);
  await expect(seen(app, 'draft-file-retry')).toBeVisible();
  for (const answer of [texts['mobile.channel_info.alertNo'], texts['mobile.channel_info.alertYes']]) {
    await seen(app, 'send-message').click();
    await app.getByTestId('alert').getByRole('button', { name: answer, exact: true }).click();
  }
  await expect(seen(app, 'draft-file')).toHaveCount(0);
  const unsent = await testing.evaluate(({ store }) =>
    Object.values(store.getState().entities.posts.posts).filter(({ id, pending_post_id }) => id === pending_post_id),
  );
  expect(unsent).toEqual([]);
});

test('a file gets from one person to another, though it is refused, waits and breaks on the way', async ({
  app,
  browser,
  server,
}) => {
  await signIn(app);
  const other = await secondPerson(browser, server.url);
  await openChannel(app, 'ben');
  await openChannel(other, 'anna');
  await server.fail({ method: 'POST', path: '/files', status: 403, message: 'Not now.' });
  await pickFiles(app, () => seen(app, 'attach').click(), [report]);
  await seen(app, 'draft-file-retry').click();
  await expect(seen(app, 'draft-file-retry')).toHaveCount(0);
  await expect(seen(app, 'draft-file').getByRole('progressbar')).toHaveCount(0);
  await write(app, 'Have a look');

  const post = seen(other, 'post').filter({ hasText: 'Have a look' });
  const failToOpen = async () => {
    await post.getByText('report.txt').click();
    await expect(other.getByText(texts['mobile.downloader.failed_title'])).toBeVisible();
    await other.getByTestId('alert').getByRole('button').click();
    await expect(other.getByTestId('alert')).toHaveCount(0);
  };
  await server.fail({ method: 'GET', path: '/files/*', status: 403 });
  await failToOpen();
  await other.route('**/files/*', (route) => route.abort('connectionreset'));
  await failToOpen();
  await other.unroute('**/files/*');
  const release = await hold(other, '**/files/*');
  await post.getByText('report.txt').click();
  await expect(post.getByRole('progressbar')).toBeVisible();
  release();
  await expect(other.getByText('All is well.')).toBeVisible();
  await other.context().close();
});

test('no copy of a picked file outlives its use', async ({ app }) => {
  const testing = await signIn(app);
  await openChannel(app, 'Random');
  const files: JSHandle<FilesModule> = await app.evaluateHandle('platformTesting.files');
  const kept = () => files.evaluate(async ({ list }) => (await list('/picked')).length);
  const pick = async () => {
    await pickFiles(app, () => seen(app, 'attach').click(), [report]);
    await expect(seen(app, 'draft-file')).toBeVisible();
    await expect(seen(app, 'draft-file').getByRole('progressbar')).toHaveCount(0);
    expect(await kept()).toBe(1);
  };
  await pick();
  await seen(app, 'draft-file-remove').click();
  await expect.poll(kept, 'after it was taken back').toBe(0);
  await pick();
  await write(app, 'Have a look');
  await expect.poll(kept, 'after it was sent').toBe(0);
  await pick();
  await testing.evaluate(({ store, actions }) => void store.dispatch(actions.session.logout()));
  await expect(seen(app, 'draft-file')).toHaveCount(0);
  await expect.poll(kept, 'after signing out').toBe(0);
});

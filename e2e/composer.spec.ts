import { readFileSync } from 'node:fs';
import { sid } from '../server/ids';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { openChannel, pickFiles, seen, signIn } from './helpers';

const careers = sid('chan', 'commons careers');
type Post = { title?: string; file_ids?: string[] };

const textFile = (name: string, size = 4) => ({ name, mimeType: 'text/plain', buffer: Buffer.alloc(size, 'a') });

test('files wait with the message of their own channel, and what may not go is told', async ({ app, server }) => {
  await server.config({ MaxFileSize: '1000' });
  await signIn(app);
  await openChannel(app, 'Random');
  const files = seen(app, 'draft-file');
  const attach = (name: string, size?: number) =>
    pickFiles(app, () => seen(app, 'attach').click(), [textFile(name, size)]);

  await attach('long.txt', 1001);
  await expect(seen(app, 'upload-warning')).toContainText('long.txt');
  await expect(files).toHaveCount(0);
  for (const count of [1, 2, 3, 4, 5]) {
    await attach(`${count}.txt`, 1000);
    await expect(files).toHaveCount(count);
  }
  await attach('6.txt');
  await expect(seen(app, 'upload-warning')).toHaveText(en['mobile.file_upload.max_warning']);

  await app.goBack();
  await expect(files).toHaveCount(4);
  await files.first().getByTestId('draft-file-remove').click();
  await expect(files).toHaveCount(3);
  await seen(app, 'back').click();
  await app.getByTestId('conversations').getByText('Samples', { exact: true }).click();
  await expect(seen(app, 'message-input')).toBeVisible();
  await expect(files).toHaveCount(0);
});

test('a bulletin that the server refuses for good stands in the composer again', async ({ app, server }) => {
  await signIn(app);
  await seen(app, 'create-bulletin').click();
  await app.getByTestId('topic-careers').click();
  await expect(seen(app, 'bulletin-title')).toBeFocused();
  await app.keyboard.type('Who has started over?');
  await seen(app, 'bulletin-body').fill('Tell me how it went.');
  const id = 'plugin.message_will_be_posted.dismiss_post';
  await server.fail({ method: 'POST', path: '/posts', status: 400, id, message: 'Not here.' });
  await seen(app, 'bulletin-post').click();
  await app.getByRole('button', { name: 'OK', exact: true }).click();

  await seen(app, 'create-bulletin').click();
  await expect(seen(app, 'bulletin-title')).toHaveValue('Who has started over?');
  await expect(seen(app, 'bulletin-body')).toHaveValue('Tell me how it went.');
  await seen(app, 'bulletin-post').click();
  await expect(seen(app, 'bulletin-list').getByText('Who has started over?')).toBeVisible();

  await seen(app, 'create-bulletin').click();
  await expect(seen(app, 'bulletin-title')).toHaveValue('');
});

test('a bulletin is published with its photo', async ({ app, server }) => {
  await signIn(app);
  await seen(app, 'create-bulletin').click();
  await app.getByTestId('topic-careers').click();
  await expect(seen(app, 'bulletin-title')).toBeFocused();
  await app.keyboard.type('My new desk');
  const photo = { name: 'desk.png', mimeType: 'image/png', buffer: readFileSync('assets/images/app-icon@2x.png') };
  await pickFiles(app, () => seen(app, 'image-picture-regular').click(), [photo]);
  await expect(seen(app, 'draft-file')).toBeVisible();
  await expect(seen(app, 'image-picture-regular')).toHaveCount(0);
  // Until the photo is there, the button waits.
  await seen(app, 'bulletin-post').click();
  await expect(seen(app, 'bulletin-list').getByText('My new desk')).toBeVisible();

  const page = () => server.as<{ posts: Record<string, Post> }>('ben', 'GET', `/channels/${careers}/posts`);
  const files = async () => Object.values((await page()).posts).find(({ title }) => title === 'My new desk')?.file_ids;
  await expect.poll(files).toHaveLength(1);
  await seen(app, 'create-bulletin').click();
  await expect(seen(app, 'image-picture-regular')).toBeVisible();
});

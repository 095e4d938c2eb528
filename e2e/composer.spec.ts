import { readFileSync } from 'node:fs';
import { sid } from '../server/ids';
import { bulletins } from '../server/seed/texts';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { expectStored, openChannel, pickFiles, pressFor, seen, signIn } from './helpers';

const careers = sid('chan', 'commons careers');
/** What the server says of a post that it will never take. */
const REFUSED = 'plugin.message_will_be_posted.dismiss_post';
type Post = { title?: string; file_ids?: string[] };

const photo = { name: 'desk.png', mimeType: 'image/png', buffer: readFileSync('assets/images/app-icon@2x.png') };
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
  // Whom it is for is asked each time, whatever was kept.
  const open = async () => {
    const topic = app.getByTestId('topic-careers');
    await pressFor(seen(app, 'create-bulletin'), topic);
    await topic.click();
    await expect(seen(app, 'bulletin-title')).toBeFocused();
  };
  await open();
  await app.keyboard.type('Who has started over?');
  await seen(app, 'bulletin-body').fill('Tell me how it went.');
  // Nor is it lost by a press on Back.
  await app.goBack();
  await open();
  await pickFiles(app, () => seen(app, 'image-picture-regular').click(), [photo]);
  await server.fail({ method: 'POST', path: '/posts', status: 400, id: REFUSED, message: 'Not here.' });
  await seen(app, 'bulletin-post').click();
  await app.getByRole('button', { name: 'OK', exact: true }).click();

  const openAgain = async () => {
    await open();
    await expect(seen(app, 'bulletin-title')).toHaveValue('Who has started over?');
    await expect(seen(app, 'bulletin-body')).toHaveValue('Tell me how it went.');
    await expect(seen(app, 'draft-file')).toBeVisible();
  };
  await openAgain();
  // One that failed at first is refused at the next try.
  await server.fail({ method: 'POST', path: '/posts', status: 500 });
  await seen(app, 'bulletin-post').click();
  await seen(app, 'failed-post').click();
  await server.fail({ method: 'POST', path: '/posts', status: 400, id: REFUSED, message: 'Not here.' });
  await app.getByRole('button', { name: en['mobile.post.failed_retry'] }).click();
  await app.getByRole('button', { name: 'OK', exact: true }).click();
  await openAgain();
  await seen(app, 'bulletin-post').click();
  await expect(seen(app, 'bulletin-list').getByText('Who has started over?')).toBeVisible();

  await pressFor(seen(app, 'create-bulletin'), seen(app, 'bulletin-title'));
  await expect(seen(app, 'bulletin-title')).toHaveValue('');
  await expect(seen(app, 'draft-file')).toHaveCount(0);
});

test('a bulletin is published with its photo', async ({ app, server }) => {
  await signIn(app);
  await seen(app, 'create-bulletin').click();
  await app.getByTestId('topic-careers').click();
  await expect(seen(app, 'bulletin-title')).toBeFocused();
  await app.keyboard.type('My new desk');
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

test('a comment takes names, emoji, commands and pasted and dropped files, and keeps them when the server refuses', async ({
  app,
  server,
}) => {
  await signIn(app);
  await app.getByText(bulletins['salary-talk']?.title ?? '').click();
  const box = seen(app, 'comment-input');
  const send = seen(app, 'comment-send');
  const suggestion = seen(app, 'suggestion');
  await box.click();
  // Undoing takes back what was typed in one go, and not letter by letter. A picture that loads meanwhile parts it.
  await expect(async () => {
    await box.fill('');
    await app.keyboard.type('No, not this');
    await app.keyboard.press('ControlOrMeta+Z');
    expect((await box.inputValue()).length).toBeLessThan(2);
  }).toPass();
  await box.fill('');
  await app.keyboard.type('/brok');
  await expect(suggestion).toContainText('/broken');
  await app.keyboard.press('Enter');
  await expect(box).toHaveValue('/broken ');
  await send.click();
  await expect(app.getByText(en['mobile.commands.error_title'])).toBeVisible();
  await app.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(box).toHaveValue('/broken ');

  await box.fill('');
  await app.keyboard.type('@orri');
  await expect(suggestion).toContainText('@ben');
  await app.keyboard.press('Enter');
  await app.keyboard.type(':pizz');
  await expect(suggestion.first()).toContainText('pizza');
  await app.keyboard.press('Enter');
  await expect(box).toHaveValue('@ben 🍕');
  await box.evaluate((field) => {
    const clipboardData = new DataTransfer();
    clipboardData.items.add(new File(['A list'], 'list.txt', { type: 'text/plain' }));
    // The field takes plain text alone, and these words come without.
    clipboardData.setData('text/html', '<p>A caption</p>');
    field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, cancelable: true }));
  });
  await app.evaluate(() => {
    const dataTransfer = new DataTransfer();
    dataTransfer.items.add(new File(['A plan'], 'plan.txt', { type: 'text/plain' }));
    document.body.dispatchEvent(new DragEvent('drop', { dataTransfer, bubbles: true, cancelable: true }));
  });
  const file = seen(app, 'draft-file');
  await expect(file).toHaveCount(2);
  await expect(send).toBeEnabled();

  await server.fail({ method: 'POST', path: '/posts', status: 400, id: REFUSED, message: 'Not here.' });
  await send.click();
  await expect(app.getByText('Not here.')).toBeVisible();
  await app.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(box).toHaveValue('@ben 🍕');
  await expect(file).toHaveCount(2);
  await send.click();
  await expect(box).toHaveValue('');
  await expect(box).toBeFocused();
  await expect(file).toHaveCount(0);
  await expect(seen(app, /^comment-[a-z0-9]{26}$/).filter({ hasText: '🍕' })).toContainText('list.txt');
});

test('what was sent from one window is no draft in another', async ({ app, context, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  const input = seen(app, 'message-input');
  await input.fill('Only once');
  await expectStored(app, 'Only once');

  const other = await context.newPage();
  await other.goto(server.url);
  await openChannel(other, 'Random');
  await expect(seen(other, 'message-input')).toHaveValue('Only once');
  // By key, and the next message can be written at once.
  await seen(other, 'send-message').press('Enter');
  await expect(seen(other, 'message-input')).toHaveValue('');
  await expect(seen(other, 'message-input')).toBeFocused();
  await expect(input).toHaveValue('');
});

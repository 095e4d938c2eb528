import { readFileSync } from 'node:fs';
import { sid } from '../server/ids';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { openChannel, openScreen, seen, signIn } from './helpers';

test('stickers of a new pack can be sent, and those that were sent come first', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  const stickers = seen(app, 'message-input').locator('..').getByRole('button', { name: 'Stickers' });
  await server.fail({ method: 'GET', path: '/stickers' });
  await stickers.click();
  await app.getByRole('button', { name: en['mobile.failed_network_action.retry'] }).click();
  await expect(seen(app, `sticker-${sid('stic', 'office1')}`)).toBeVisible();

  await seen(app, 'sticker-market').click();
  const pack = app.getByTestId(`pack-${sid('pack', 'weekend')}`);
  await server.fail({ method: 'POST', path: `/sticker_packs/${sid('pack', 'weekend')}`, message: 'Sold out.' });
  await pack.getByTestId('add-pack').click();
  await expect(app.getByText('Sold out.')).toBeVisible();
  await app.getByRole('button', { name: 'OK', exact: true }).click();
  await pack.getByTestId('add-pack').click();
  await expect(pack.getByTestId('add-pack')).toHaveCount(0);
  await seen(app, 'button-close-edit-post').click();

  await seen(app, `sticker-${sid('stic', 'weekend2')}`).click();
  await expect(seen(app, 'post-list').getByTestId('post')).toHaveCount(1);
  await seen(app, /^sticker-stic/)
    .first()
    .focus();
  await app.keyboard.press('Escape');
  await expect(seen(app, 'sticker-market')).toHaveCount(0);
  await expect(seen(app, 'message-input')).toBeFocused();
  await stickers.click();
  await expect(seen(app, /^sticker-stic/).first()).toHaveAttribute('data-testid', `sticker-${sid('stic', 'weekend2')}`);
});

test('a GIF is found by a word and sent, whatever the service does meanwhile', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await seen(app, 'message-input').locator('..').getByRole('button', { name: 'Stickers' }).click();
  await server.fail({ method: 'GET', path: '{s}/gifs/v1/trending' });
  await app.getByRole('button', { name: 'Gif', exact: true }).click();
  await app.getByRole('button', { name: en['mobile.failed_network_action.retry'] }).click();
  const gifs = seen(app, /^image-/);
  await expect(gifs.first()).toBeVisible();

  await seen(app, 'gif-search').click();
  const search = async (word: string) => {
    const field = seen(app, 'gif-search-input');
    await field.fill(word);
    await field.press('Enter');
    // It gives the cursor back a moment later, and would take it from the next word.
    await expect(field).not.toBeFocused();
  };
  await server.delay({ method: 'GET', path: '{s}/gifs/v1/search', ms: 1500 });
  const late = app.waitForResponse(/search_text=office/);
  await search('office');
  await search('nothing');
  await expect(app.getByText(en['mobile.search.no_results'])).toBeVisible();
  await late;
  await server.fail({ method: 'GET', path: '{s}/gifs/v1/search' });
  await search('coffee');
  await app.getByRole('button', { name: en['mobile.failed_network_action.retry'] }).click();
  await seen(app, 'image-coffee01').click();
  await expect(seen(app, 'gif-picked')).toHaveCount(1);
  await seen(app, 'button-close-edit-post').click();
  await expect(seen(app, 'post-list').getByTestId('post')).toHaveCount(1);
});

test('photos of the device are sent together, but no more than a message can hold', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  const base64 = readFileSync('assets/images/app-icon@2x.png').toString('base64');
  await app.evaluate(async (picture) => {
    const photos = Array.from({ length: 8 }, (_, index) => ({
      name: `${index}.png`,
      type: 'image/png',
      base64: picture,
    }));
    await globalThis.platformTesting?.pickers?.cameraRoll(photos);
  }, base64);
  await app.getByRole('button', { name: 'Photos' }).click();
  const photos = seen(app, 'photo');
  for (const index of [2, 0, 1, 2]) await photos.nth(index).click();
  await expect(photos.nth(1)).toContainText('2');
  await photos.nth(2).click();
  await seen(app, 'send-photos').click();
  await expect(seen(app, 'draft-file')).toHaveCount(3);

  for (const index of [0, 1, 2]) await photos.nth(index).click();
  await seen(app, 'send-photos').click();
  await expect(seen(app, 'upload-warning')).toHaveText(en['mobile.file_upload.max_warning']);
  await expect(seen(app, 'draft-file')).toHaveCount(3);
});

test('Chrome moves the page up for the keyboard, and the app brings back what was above', async ({ app }) => {
  // An enlarged page shows as little of its height as one beside a keyboard, and that is what the app takes it for.
  await app.addInitScript(() => Object.defineProperty(VisualViewport.prototype, 'scale', { value: 1 }));
  await app.reload();
  await signIn(app);
  await openChannel(app, 'Random');
  const input = seen(app, 'message-input');
  await input.click();
  const devTools = await app.context().newCDPSession(app);
  await devTools.send('Emulation.setPageScaleFactor', { pageScaleFactor: 2 });
  await input.evaluate((field) => field.scrollIntoView({ block: 'center' }));
  await expect.poll(() => app.evaluate(() => visualViewport?.pageTop)).toBe(0);
  await expect.poll(async () => (await input.boundingBox())?.y).toBeLessThan(422);

  // In a form the button below the field would go out of sight with that.
  await devTools.send('Emulation.setPageScaleFactor', { pageScaleFactor: 1 });
  await openScreen(app, 'Login');
  const password = app.locator('input[type=password]');
  await password.click();
  await devTools.send('Emulation.setPageScaleFactor', { pageScaleFactor: 2 });
  await password.evaluate((field) => field.scrollIntoView({ block: 'center' }));
  await app.waitForTimeout(500);
  expect(await app.evaluate(() => visualViewport?.pageTop)).toBeGreaterThan(0);
});

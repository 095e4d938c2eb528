import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import texts from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { openChannel, seen, signIn } from './helpers';

const MIDDLE = { x: 195, y: 420 };

async function drag(page: Page, x: number, y: number): Promise<void> {
  await page.mouse.move(MIDDLE.x - x / 2, MIDDLE.y);
  await page.mouse.down();
  await page.mouse.move(MIDDLE.x + x / 2, MIDDLE.y + y, { steps: 6 });
  await page.mouse.up();
}

test('pictures are turned, enlarged and closed by hand, and asked for again', async ({ app }) => {
  await signIn(app);
  const previews = '**/files/*/preview';
  await app.route(previews, (route) => route.abort());
  await openChannel(app, 'Samples');
  await app.getByRole('button', { name: 'desk.png' }).first().click();
  const pager = seen(app, 'media-pager');
  const title = seen(app, 'viewer-title');
  await expect(title).toHaveText('2 of 5');
  await expect(pager.getByText(texts['mobile.downloader.failed_title']).first()).toBeVisible();
  await app.unroute(previews);
  await pager.getByRole('button', { name: texts['mobile.post.failed_retry'] }).click();
  const widthOf = async (name: string) => (await pager.getByLabel(name).boundingBox())?.width ?? 0;
  await expect.poll(() => widthOf('desk.png')).toBe(390);

  await drag(app, -300, 0);
  await expect(title).toHaveText('3 of 5');
  await expect.poll(() => widthOf('plan.png')).toBe(390);
  await app.mouse.wheel(0, -300);
  await expect.poll(() => widthOf('plan.png')).toBeGreaterThan(800);
  await drag(app, -300, 0);
  await expect(title).toHaveText('3 of 5');
  await app.mouse.dblclick(MIDDLE.x, MIDDLE.y);
  await expect.poll(() => widthOf('plan.png')).toBe(390);
  // Two fingers on a touchpad never go quite straight.
  await app.mouse.wheel(0, -1);
  await app.mouse.wheel(40, 0);
  await expect(title).toHaveText('4 of 5');
  await app.keyboard.press('ArrowLeft');
  // The row in the post has no room for the last one.
  await app.keyboard.press('ArrowRight');
  await app.keyboard.press('ArrowRight');
  await expect(title).toHaveText('5 of 5');
  await drag(app, -300, 0);
  await expect(title).toHaveText('5 of 5');

  await app.mouse.click(MIDDLE.x, MIDDLE.y);
  await expect(title).toHaveCount(0);
  await app.mouse.click(MIDDLE.x, MIDDLE.y);
  await expect(title).toBeVisible();
  await drag(app, 10, 120);
  await expect(pager).toHaveCount(0);
  await expect(seen(app, 'channel-title')).toBeVisible();
});

test('documents open, also after a download that failed or was ended', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Samples');
  const minutes = app.getByText('minutes.pdf').filter({ visible: true });
  const progress = app.getByRole('progressbar').filter({ visible: true });
  const failure = app.getByText(texts['mobile.downloader.failed_title']);
  const path = `/files/${sid('file', 'filesminutes.pdf')}`;
  await server.fail({ method: 'GET', path, status: 404 });
  await minutes.click();
  await expect(failure).toBeVisible();
  await app.getByRole('button', { name: texts['mobile.server_upgrade.button'] }).click();

  await server.delay({ method: 'GET', path, ms: 60_000 });
  await minutes.click();
  await expect(progress).toBeVisible();
  await minutes.click();
  await expect(progress).toHaveCount(0);
  await expect(failure).toHaveCount(0);

  const [tab] = await Promise.all([app.waitForEvent('popup'), minutes.click()]);
  await tab.close();
  await app.getByText('notes.txt').filter({ visible: true }).click();
  await expect(app.getByText('Bring the keys.')).toBeVisible();
  await seen(app, 'back').click();

  // What is no document is handed on from the viewer.
  await app.getByText('archive.zip').filter({ visible: true }).click();
  const button = app.getByRole('button', { name: texts['gallery.download_file'] });
  const [file] = await Promise.all([app.waitForEvent('download'), button.click()]);
  expect(file.suggestedFilename()).toBe('archive.zip');
});

test('a file that takes long opens by one more press, or is saved where it was to be shared', async ({
  playwright,
  server,
}) => {
  const browser = await playwright.chromium.launch({
    executablePath: process.env.CHROMIUM,
    // Tests have no popup blocker otherwise.
    ignoreDefaultArgs: ['--disable-popup-blocking'],
  });
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'en-US', hasTouch: true });
  // As phones have it.
  await page.addInitScript(() => {
    navigator.canShare = () => true;
    navigator.share = async () => {
      if (!navigator.userActivation.isActive) throw new DOMException('', 'NotAllowedError');
    };
    // Whoever looks into the page from outside counts as a person who presses, so the page tells by itself.
    new MutationObserver(() => {
      if (document.querySelector('[data-testid="alert"]')) console.log('An alert shows.');
    }).observe(document, { childList: true, subtree: true });
  });
  await page.goto(server.url);
  await signIn(page);
  await openChannel(page, 'Samples');
  for (const name of ['minutes.pdf', 'archive.zip']) {
    await server.delay({ method: 'GET', path: `/files/${sid('file', `files${name}`)}`, ms: 6000 });
  }

  const question = page.waitForEvent('console', (message) => message.text() === 'An alert shows.');
  await page.getByText('minutes.pdf').filter({ visible: true }).click();
  await question;
  const open = page.getByRole('button', { name: texts['gallery.open_file'] });
  const [tab] = await Promise.all([page.waitForEvent('popup'), open.click()]);
  await tab.close();

  await page.getByText('archive.zip').filter({ visible: true }).click();
  const saved = page.waitForEvent('download');
  await page.getByRole('button', { name: texts['gallery.download_file'] }).click();
  expect((await saved).suggestedFilename()).toBe('archive.zip');
  await browser.close();
});

test('a video plays without the bars and ends where it began', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'Samples');
  await app.getByText('tour.webm').filter({ visible: true }).click();
  const title = seen(app, 'viewer-title');
  await expect(title).toHaveText('5 of 5');
  await seen(app, 'video-play').click();
  await expect(title).toHaveCount(0);
  await expect(title).toBeVisible();
  await expect(seen(app, 'media-pager').getByText('00:00')).toBeVisible();
  await app.keyboard.press('Escape');
  await expect(seen(app, 'media-pager')).toHaveCount(0);
});

test('the picture of a link is looked at and saved', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'Samples');
  const title = seen(app, 'viewer-title');
  // There is nothing to see before the picture has come.
  await expect(async () => {
    if (!(await title.count())) await app.getByLabel('1.gif').first().click({ timeout: 1000 });
    await expect(title).toHaveText('1/1', { timeout: 1000 });
  }).toPass();
  await seen(app, 'download-options').click();
  const [file] = await Promise.all([app.waitForEvent('download'), seen(app, 'download').click()]);
  expect(file.suggestedFilename()).toBe('1.gif');
  await app.keyboard.press('Escape');
  await expect(seen(app, 'media-pager')).toHaveCount(0);
});

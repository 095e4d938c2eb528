import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { expectStored, hold, prepareDevice, signIn } from './helpers';

declare global {
  interface PlatformTestHooks {
    files?: { keepPicked(file: Blob, name: string): Promise<string> };
  }
}

type Item = { type: string; value: string };
type Post = { message: string; file_ids?: string[] };

const random = sid('chan', 'commons random');
const problem = (page: Page) => page.getByTestId('share-problem');
const outcome = (page: Page) => page.evaluate(() => globalThis.platformTesting?.shareTarget?.outcome());

/** The share root knows what the app has stored by then. */
async function signInForLater(app: Page): Promise<void> {
  await signIn(app);
  await expectStored(app, random);
}

/** Files that other apps have on this device. */
const keepFiles = (app: Page, names: string[]) =>
  app.evaluate(async (wanted) => {
    const keep = (name: string) =>
      globalThis.platformTesting?.files?.keepPicked(new File(['a'.repeat(100)], name), name);
    const paths = await Promise.all(wanted.map(keep));
    return paths.map((value = '') => ({ type: '', value }));
  }, names);

/** What the system opens when something is shared into the app. */
async function share(app: Page, items: Item[], device: Record<string, object> = {}): Promise<Page> {
  const page = await app.context().newPage();
  await prepareDevice(page, { ...device, shareTarget: { items } });
  await page.goto('/share');
  return page;
}

test('a text and files are posted once, into the channel that was looked for', async ({ app, server }) => {
  await signInForLater(app);
  const files = await keepFiles(app, ['plan.pdf', 'Цаг.txt']);
  const page = await share(app, [{ type: 'text/plain', value: 'For Friday' }, ...files]);
  await expect(page.getByTestId('shared-file')).toHaveText(['100 B - plan.pdf', '100 B - Цаг.txt']);
  await page.getByTestId('share-channel').click();
  const rows = page.getByTestId('share-row');
  await expect(rows.filter({ hasText: 'nils' })).toBeVisible();
  // Somebody is gone, which only the server knows.
  await expect(rows.filter({ hasText: en['channel_loader.someone'] })).toHaveCount(0);
  await page.getByTestId('share-search').fill('rand');
  await page.getByTestId('share-row').getByText('Random').click();
  await page.getByTestId('share-text').fill('For Monday');

  await server.fail({ method: 'POST', path: '/files', status: 415, message: 'Not this kind of file.' });
  await page.getByTestId('share-post').click();
  await expect(page.getByText('Not this kind of file.')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await server.fail({ method: 'POST', path: '/posts', late: true });
  await page.getByTestId('share-post').click();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await page.getByTestId('share-post').click();
  await expect.poll(() => outcome(page)).toBe('posted');

  const { posts } = await server.as<{ posts: Record<string, Post> }>('ben', 'GET', `/channels/${random}/posts`);
  const shared = Object.values(posts).filter(({ message }) => message === 'For Monday');
  expect(shared.map((post) => post.file_ids?.length)).toEqual([2]);
});

test('who chooses another team shares with nobody of the first', async ({ app, server }) => {
  await signInForLater(app);
  const page = await share(app, [{ type: 'text/plain', value: 'For the depot' }]);
  // Whoever goes back while a team loads stays with the first one.
  const loading = `/users/me/teams/${sid('team', 'tarnvik')}/channels`;
  const release = await hold(page, `**${loading}`);
  const loaded = page.waitForResponse((response) => response.url().endsWith(loading));
  await page.getByTestId('share-team').click();
  await page.getByTestId('share-row').getByText('Tarnvik Freight').click();
  await page.getByTestId('share-back').click();
  release();
  await loaded;
  await page.getByTestId('share-channel').click();
  await page.getByTestId('share-row').getByText('Random').click();
  await expect(page.getByTestId('share-team')).toContainText('Open Commons');

  await page.getByTestId('share-team').click();
  await page.getByTestId('share-row').getByText('Tarnvik Freight').click();
  await page.getByTestId('share-post').click();
  await expect.poll(() => outcome(page)).toBe('posted');
  const company = sid('chan', 'tarnvik general');
  const { posts } = await server.as<{ posts: Record<string, Post> }>('ben', 'GET', `/channels/${company}/posts`);
  expect(Object.values(posts).map(({ message }) => message)).toContain('For the depot');
});

test('what cannot be shared is told, and nothing else offered', async ({ app, server }) => {
  const text = { type: 'text/plain', value: 'Hello' };
  const signedOut = await share(app, [text]);
  await expect(problem(signedOut)).toHaveText(en['mobile.extension.authentication_required']);

  await server.config({ MaxFileSize: '250' });
  await signInForLater(app);
  const files = await keepFiles(app, ['1', '2', '3', '4', '5', '6']);
  const cases: [Item[], string][] = [
    [files, en['mobile.extension.file_limit']],
    [files.slice(0, 3), en['mobile.extension.max_file_size'].replace('{size}', '250 B')],
    [[{ type: 'image/png', value: '/picked/gone.png' }], en['mobile.extension.file_error']],
  ];
  for (const [items, words] of cases) {
    const page = await share(app, items);
    await expect(problem(page)).toHaveText(words);
    await expect(page.getByTestId('share-post')).toHaveCount(0);
    await page.close();
  }
});

test('where the device has to be locked, only its owner can share', async ({ app }) => {
  await signInForLater(app);
  const page = await share(app, [{ type: 'text/plain', value: 'Hello' }], {
    managedConfig: { config: { inAppPinCode: 'true' }, device: { secure: false } },
  });
  await page.getByRole('button', { name: en['mobile.managed.settings'] }).click();
  await page.evaluate(() => globalThis.platformTesting?.managedConfig?.device({ secure: true, authenticates: false }));
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect.poll(() => outcome(page)).toBe('cancelled');
});

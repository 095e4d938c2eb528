import type { Browser, Page } from '@playwright/test';
import { sid } from '../server/ids';
import { bulletins, PASSWORD } from '../server/seed/texts';
import texts from '../src/i18n/catalogues/en.json';
import firstTexts from '../src/i18n/catalogues/mn.json';
import { expect, test } from './fixtures';
import { seen, sortBy, write } from './helpers';

const firstWeek = bulletins['first-week']?.title ?? '';

const card = (page: Page) => seen(page, `bulletin-${sid('post', 'first-week')}`);
const firstCard = (page: Page) => seen(page, /^bulletin-[a-z0-9]{26}$/).first();
const posts = (page: Page) => seen(page, 'post-list');

async function signIn(browser: Browser, url: string, name: string): Promise<Page> {
  const page = await (await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'en-US' })).newPage();
  await page.goto(url);
  // Nobody is signed in yet, so the app speaks its first language.
  await page.getByRole('link', { name: firstTexts['mobile.routes.login'], exact: true }).click();
  await page.getByRole('textbox', { name: firstTexts['login.email'], exact: true }).fill(`${name}@post.example`);
  await page.getByRole('textbox', { name: firstTexts['login.password'], exact: true }).fill(PASSWORD);
  await page.getByRole('button', { name: firstTexts['mobile.routes.login.log_me_in'], exact: true }).click();
  await expect(firstCard(page)).toBeVisible();
  return page;
}

async function openChannel(page: Page, name: string): Promise<void> {
  await page.getByTestId('conversations').getByText(name, { exact: true }).first().click();
  await expect(seen(page, 'channel-title')).toContainText(name);
}

test('two people meet on the board, go on in the chat, and lose nothing on a bad line', async ({ browser, server }) => {
  test.slow();
  const anna = await signIn(browser, server.url, 'anna');
  const ben = await signIn(browser, server.url, 'ben');

  await test.step('Anna reads the feed in both orders and votes, and Ben sees it', async () => {
    await sortBy(anna, 'post.sort_by.hot');
    await expect(firstCard(anna)).toContainText(bulletins['long-thread']?.title ?? '');
    await sortBy(anna, 'post.sort_by.recent');
    await expect(firstCard(anna)).toContainText(bulletins['salary-talk']?.title ?? '');
    await card(anna).getByTestId('vote_up').click();
    await expect(card(ben).getByTestId('vote_up')).toHaveAccessibleName('👍 1');
  });

  await test.step('Anna comments on a bulletin that Ben has open', async () => {
    for (const page of [anna, ben]) await page.getByText(firstWeek).click();
    await seen(anna, 'comment-input').fill('A map of the house.');
    await seen(anna, 'comment-send').click();
    await expect(ben.getByText('A map of the house.')).toBeInViewport();
    for (const page of [anna, ben]) await page.goBack();
  });

  await test.step('Ben writes in the chat, and Anna finds the channel unread', async () => {
    await seen(ben, 'open-chat').click();
    await openChannel(ben, 'General');
    await write(ben, 'Who drew the map?');
    await seen(anna, 'open-chat').click();
    await expect(seen(anna, 'unread-count').first()).toHaveText('6 New messages');
    await openChannel(anna, 'General');
    await expect(posts(anna).getByText(texts['posts_view.newMsg'])).toBeInViewport();
    await expect(posts(anna).getByText('Who drew the map?')).toBeVisible();
  });

  await test.step('Anna reads back to the first day', async () => {
    const beginning = posts(anna).getByText(texts['intro_messages.beginning'].replace('{name}', 'General'));
    await expect(async () => {
      await posts(anna).hover();
      await anna.mouse.wheel(0, -3000);
      await expect(beginning).toBeInViewport({ timeout: 100 });
    }).toPass();
  });

  await test.step('they go on between the two of them', async () => {
    for (const page of [anna, ben]) await seen(page, 'back').click();
    await openChannel(anna, 'ben');
    await openChannel(ben, 'anna');
    // Her comment was told of a moment ago, and the next sign of her writing has to wait for some seconds.
    await expect(async () => {
      await seen(anna, 'message-input').pressSequentially('It was');
      await expect(ben.getByText('anna is typing...')).toBeVisible({ timeout: 500 });
    }).toPass();
    await write(anna, 'It was me.');
    await expect(posts(ben).getByText('It was me.')).toBeInViewport();
    await write(ben, 'It is lovely!');
    await expect(posts(anna).getByText('It is lovely!')).toBeInViewport();
  });

  await test.step('Anna writes on without a connection', async () => {
    await anna.context().setOffline(true);
    await write(anna, 'There is a second one.');
    await expect(posts(anna).getByTestId('failed-post')).toBeVisible();
    await write(ben, 'May I print it?');
    await anna.context().setOffline(false);
    await expect(posts(anna).getByText('May I print it?')).toBeVisible();
    await expect(posts(ben).getByText('There is a second one.')).toHaveCount(0);

    await posts(anna).getByTestId('failed-post').click();
    await anna.getByRole('button', { name: texts['mobile.post.failed_retry'], exact: true }).click();
    await expect(posts(ben).getByText('There is a second one.')).toBeVisible();
    for (const page of [anna, ben]) await expect(posts(page).getByText('There is a second one.')).toHaveCount(1);
  });

  for (const page of [anna, ben]) await page.context().close();
});

import type { Locator, Page } from '@playwright/test';
import { sid } from '../server/ids';
import english from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { followPost, openChannel, seen, signIn } from './helpers';

const posts = (page: Page): Locator => seen(page, 'post-list');
const post = (page: Page, text: string): Locator => posts(page).getByTestId('post').filter({ hasText: text });

const write = (page: Page, channel: string, message: string) =>
  page.evaluate(
    ([channel_id, text]) => {
      const { appTesting: testing } = globalThis;
      void testing?.store.dispatch(testing.actions.posts.createPost({ channel_id, message: text }));
    },
    [sid('chan', channel), message] as const,
  );

test('older posts are loaded up to the first one, also after a load has failed', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'General');
  await expect(posts(app).getByText(english['posts_view.newMsg'])).toBeInViewport();
  // The first load and its repetitions.
  await server.fail({ method: 'GET', path: '/channels/*/posts', times: 4 });
  const beginning = posts(app).getByText(english['intro_messages.beginning'].replace('{name}', 'General'));
  await expect(async () => {
    await posts(app).hover();
    await app.mouse.wheel(0, -3000);
    await expect(beginning).toBeInViewport({ timeout: 100 });
  }).toPass();
  await expect(posts(app).getByTestId('load-more-posts')).toHaveCount(0);
});

test('a channel opens at the first of many new messages', async ({ page, server }) => {
  const channel_id = sid('chan', 'commons random');
  for (let number = 1; number <= 30; number++) {
    await server.as('ben', 'POST', '/posts', {
      channel_id,
      message: `News ${number}`,
      create_at: 0,
      pending_post_id: `${number}`,
    });
  }
  await page.goto(server.url);
  await signIn(page);
  await openChannel(page, 'Random');
  await expect(posts(page).getByText('News 1', { exact: true })).toBeInViewport();
  await expect(posts(page).getByText('News 30', { exact: true })).not.toBeInViewport();
});

test('what is being read stays in its place while others write and older posts come', async ({ app, server }) => {
  await signIn(app);
  await server.fill({ posts: 200 });
  await openChannel(app, 'General');
  let top = async () => Number.NaN;
  await expect(async () => {
    await posts(app).hover();
    await app.mouse.wheel(0, -1500);
    expect(await posts(app).evaluate((list) => list.scrollTop)).toBeGreaterThan(5000);
    top = await followPost(posts(app));
    // Where nothing is drawn yet, the nearest one is out of sight and may go.
    expect(Math.abs((await top()) - 400)).toBeLessThan(400);
  }).toPass();
  const before = await top();
  const channel_id = sid('chan', 'commons general');
  for (let number = 1; number <= 12; number++) {
    await server.as('ben', 'POST', '/posts', { channel_id, message: `Long ${number} ${'and on and on '.repeat(50)}` });
    await expect(post(app, `Long ${number} `)).toHaveCount(1);
  }
  // The browser scrolls by whole pixels.
  expect(Math.abs((await top()) - before)).toBeLessThanOrEqual(1);
});

test('people who were named but are not in the channel can be added', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Hiring Desk');
  await write(app, 'commons hiring-desk', 'What do you say, @dora?');
  const add = posts(app).getByText(english['post_body.check_for_out_of_channel_mentions.link.private']);
  await server.fail({ method: 'POST', path: '/channels/*/members' });
  await add.click();
  await app.getByRole('button', { name: 'OK' }).click();
  await add.click();
  await expect(add).toHaveCount(0);
  await expect(posts(app).getByText('added to the channel')).toBeVisible();
});

test('a list of posts is one stop for the keyboard, and its words can be marked', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'General');
  const newest = post(app, 'Good morning, everybody!').last();
  await expect(newest).toBeInViewport();
  await expect(posts(app).locator('article[tabindex="0"]')).toHaveCount(1);
  await expect(posts(app).locator('article').locator('[tabindex="0"], button:not([tabindex="-1"])')).toHaveCount(0);
  await newest.focus();
  await app.keyboard.press('ArrowUp');
  await expect(post(app, 'Who has the key to the archive?').last()).toBeFocused();

  const words = newest.getByText('Good morning, everybody!');
  const { x, y, width, height } = (await words.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  await app.mouse.move(x + 1, y + height / 2);
  await app.mouse.down();
  await app.mouse.move(x + width / 2, y + height / 2, { steps: 5 });
  await app.mouse.up();
  expect(await app.evaluate(() => getSelection()?.toString())).toMatch(/^Good/);
});

test('a new message does not take over how many have seen the one before', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'General');
  const count = seen(app, 'seen-count');
  await expect(count).toHaveText(/\d+/);
  const answer = app.waitForResponse(/\/stats$/);
  await write(app, 'commons general', 'Is anybody there?');
  await expect(post(app, 'Is anybody there?')).toBeVisible();
  await expect(count).toHaveCount(0);
  await answer;
  await app.evaluate(() => new Promise(requestAnimationFrame));
  await expect(count).toHaveCount(0);
});

import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import type { TestServer } from '../server/test-client';
import { expect, test } from './fixtures';
import { expectStored, followPost, hold, openChannel, pressFor, seen, signIn, write } from './helpers';

const random = sid('chan', 'commons random');

async function writeMany(server: TestServer, count: number): Promise<void> {
  for (let number = 1; number <= count; number++) {
    await server.as('ben', 'POST', '/posts', { channel_id: random, message: `News ${number}` });
  }
}

const isStored = (page: Page, message: string) =>
  page.evaluate((text) => {
    const posts = globalThis.appTesting?.store.getState().entities.posts.posts ?? {};
    return Object.values(posts).some((post) => post?.message === text);
  }, message);

test('a channel with very many new messages opens at one of them, and tells of those above', async ({
  app,
  server,
}) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await seen(app, 'back').click();
  await writeMany(server, 120);
  await expect.poll(() => isStored(app, 'News 120')).toBe(true);
  const list = seen(app, 'post-list');
  const first = list.getByText('News 71', { exact: true });
  await pressFor(app.getByTestId('channel-random'), list);
  const more = list.getByText('More New Messages Above');
  await expect(first).toBeInViewport();
  await expect(more).toBeInViewport();
  // Those come for whoever goes there, and move nobody.
  await list.hover();
  await app.mouse.wheel(0, -20);
  await expect(list.getByText('News 70', { exact: true })).toBeInViewport();
  await expect(more).toHaveCount(0);
  await expect(first).toBeInViewport();
});

test('after a start a channel opens at its first new message, with one below them that could not be sent', async ({
  app,
  server,
}) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await server.fail({ method: 'POST', path: '/posts', status: 500 });
  await write(app, 'Not sent');
  await expect(app.getByTestId('failed-post')).toBeVisible();
  await expectStored(app, 'Not sent');
  await app.goto('about:blank');
  await writeMany(server, 30);
  await app.goto('/');
  await openChannel(app, 'Random');
  const list = seen(app, 'post-list');
  await expect(list.getByText('New Messages', { exact: true })).toBeInViewport();
  await expect(list.getByText('News 1', { exact: true })).toBeInViewport();
  await expect(list.getByTestId('post').last()).toContainText('Not sent');
});

test('after a break the line in the open channel stands above what has come meanwhile', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  const rows = seen(app, 'post-list').getByText(/^(New Messages|News 1|Missed)$/);
  await writeMany(server, 1);
  await expect(rows).toHaveText(['New Messages', 'News 1']);
  await server.socket('anna', 'refuse');
  await server.as('ben', 'POST', '/posts', { channel_id: random, message: 'Missed' });
  await server.socket('anna', 'accept');
  await expect(rows).toHaveText(['News 1', 'New Messages', 'Missed']);

  // Without anything new it stays, also above the user's own words.
  await write(app, 'My answer');
  await expect(seen(app, 'post-list').getByText('My answer')).toBeVisible();
  const caughtUp = app.waitForRequest('**/members/me/view');
  await server.socket('anna', 'drop');
  await caughtUp;
  await expect(rows).toHaveText(['News 1', 'New Messages', 'Missed']);

  // Back from another app, the channel counts as viewed before a slow line has brought anything.
  await app.evaluate('platformTesting.device.setAppState("background")');
  await server.as('ben', 'POST', '/posts', { channel_id: random, message: 'Missed' });
  const release = await hold(app, '**/channels/*/posts?*');
  const viewed = app.waitForRequest('**/members/me/view');
  await app.evaluate('platformTesting.device.setAppState("active")');
  await viewed;
  release();
  await expect(rows).toHaveText(['News 1', 'Missed', 'New Messages', 'Missed']);
});

test('many messages that come at once leave a reader of older ones where they were', async ({ app, server }) => {
  await signIn(app);
  await server.fill({ posts: 300, in: random });
  await openChannel(app, 'Random');
  const list = seen(app, 'post-list');
  await expect(async () => {
    await list.hover();
    await app.mouse.wheel(0, -1500);
    expect(await list.evaluate(({ scrollTop }) => scrollTop)).toBeGreaterThan(1400);
  }).toPass();
  const top = await followPost(list);
  const before = await top();
  await server.socket('anna', 'refuse');
  await server.socket('anna', 'drop');
  await writeMany(server, 50);
  await server.socket('anna', 'accept');
  await expect.poll(() => isStored(app, 'News 50')).toBe(true);
  await expect(list.getByText('News 50', { exact: true })).toHaveCount(1);
  // The browser scrolls by whole pixels.
  expect(Math.abs((await top()) - before)).toBeLessThanOrEqual(1);
  await list.hover();
  await app.mouse.wheel(0, -100);
  await expect.poll(async () => Math.round(((await top()) - before) / 10)).toBe(10);

  // Nobody has seen them yet. Whoever goes to the newest has.
  await server.as('ben', 'POST', '/posts', { channel_id: random, message: 'News 51' });
  await expect.poll(() => isStored(app, 'News 51')).toBe(true);
  const unread = () =>
    app.evaluate((id) => {
      const { channels, myMembers } = globalThis.appTesting?.store.getState().entities.channels ?? {};
      return (channels?.[id]?.total_msg_count ?? 0) - (myMembers?.[id]?.msg_count ?? 0);
    }, random);
  await expect.poll(unread).toBe(51);
  await list.hover();
  await expect(async () => {
    await app.mouse.wheel(0, 3000);
    expect(await unread()).toBe(0);
  }).toPass();
});

test('the wheel scrolls messages the same way over them and beside them', async ({ app, server }) => {
  await app.setViewportSize({ width: 1400, height: 800 });
  await signIn(app);
  await server.fill({ posts: 100, in: random });
  await openChannel(app, 'Random');
  const place = () => seen(app, 'post-list').evaluate(({ scrollTop }) => scrollTop);
  await app.mouse.move(700, 400);
  await expect(async () => {
    await app.mouse.wheel(0, 1000);
    expect(await place()).toBe(0);
  }).toPass();
  await app.mouse.move(50, 400);
  await expect(async () => {
    await app.mouse.wheel(0, -300);
    expect(await place()).toBeGreaterThan(1000);
  }).toPass();
});

test('"More unreads" leads to the first unread conversation while that is out of sight', async ({ app, server }) => {
  await server.as('ben', 'POST', '/posts', { channel_id: random, message: 'News' });
  await server.fill({ channels: 30 });
  await signIn(app);
  await openChannel(app, 'General');
  await seen(app, 'back').click();
  const list = seen(app, 'conversations');
  const more = seen(app, 'more-unreads');
  await more.click();
  await expect(list.getByText('Random', { exact: true })).toBeInViewport();
  await expect(more).toHaveCount(0);
  // A newer one stands above it.
  await server.as('ben', 'POST', '/posts', { channel_id: sid('chan', 'commons samples'), message: 'News' });
  await more.click();
  await expect(list.getByText('Samples', { exact: true })).toBeInViewport();
  await expect(more).toHaveCount(0);
});

test('the page keys scroll messages as they are read, and the way back leads to the channel in its list', async ({
  app,
}) => {
  await signIn(app);
  await openChannel(app, 'Samples');
  const messages = seen(app, 'post-list').getByRole('article');
  const newest = messages.last();
  await expect.poll(() => messages.count()).toBeGreaterThan(8);
  const top = async () => (await newest.boundingBox())?.y ?? 0;
  await newest.focus();
  const before = await top();
  await app.keyboard.press('PageUp');
  await expect.poll(top).toBeGreaterThan(before + 300);
  await app.keyboard.press('End');
  await expect.poll(top).toBe(before);

  await seen(app, 'back').focus();
  await app.keyboard.press('Enter');
  await expect(seen(app, 'channel-samples')).toBeFocused();
});

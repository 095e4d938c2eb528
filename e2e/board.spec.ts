import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import { bulletins } from '../server/seed/texts';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { expectStored, hold, pressFor, seen, signIn, sortBy } from './helpers';

const titleOf = (name: string): string => bulletins[name]?.title ?? '';
const salaryTalk = sid('post', 'salary-talk');
const firstWeek = sid('post', 'first-week');

const card = (page: Page, postId: string) => seen(page, `bulletin-${postId}`);
const firstCard = (page: Page) => seen(page, /^bulletin-[a-z0-9]{26}$/).first();

test('the feed is read in both orders and to its end, also when a page fails', async ({ app, server }) => {
  await signIn(app);
  await expect(firstCard(app)).toContainText(titleOf('salary-talk'));

  await sortBy(app, 'post.sort_by.hot');
  await expect(firstCard(app)).toContainText(titleOf('long-thread'));

  await sortBy(app, 'post.sort_by.recent');
  await expect(firstCard(app)).toContainText(titleOf('salary-talk'));
  // The app itself tries four times.
  await server.fail({ method: 'GET', path: '/channels/thisisazarndefaultbulletin/posts', status: 500, times: 4 });
  const oldest = card(app, sid('post', 'last-year'));
  await expect(async () => {
    await app.mouse.move(200, 400);
    // After a failure the list asks again when it is scrolled, and at its end only the way back scrolls.
    await app.mouse.wheel(0, -200);
    await app.mouse.wheel(0, 4000);
    await expect(oldest).toBeVisible({ timeout: 100 });
  }).toPass({ intervals: [100] });
});

test('a vote shows at once and is taken back when the server refuses it', async ({ app, server }) => {
  await signIn(app);
  const up = card(app, firstWeek).getByTestId('vote_up');
  const down = card(app, firstWeek).getByTestId('vote_down');

  const release = await hold(app, '**/api/v4/reactions');
  await up.click();
  await expect(up).toHaveAccessibleName('👍 1');
  await down.click();
  await expect(up).toHaveAccessibleName('👍 0');
  await expect(down).toHaveAccessibleName('👎 1');
  release();
  await expect
    .poll(async () => (await server.as<{ emoji_name: string }[]>('anna', 'GET', `/posts/${firstWeek}/reactions`)) ?? [])
    .toEqual([expect.objectContaining({ emoji_name: 'vote_down' })]);

  await server.fail({ method: 'POST', path: '/reactions', status: 500, message: 'Out of order.' });
  await up.click();
  await expect(app.getByText('Out of order.')).toBeVisible();
  await expect(up).toHaveAccessibleName('👍 0');
});

test('a comment is written, answered and kept while it is not sent', async ({ app, server }) => {
  // People are mentioned by their user names all the same.
  await server.config({ TeammateNameDisplay: 'full_name' });
  await signIn(app);
  await app.getByText(titleOf('salary-talk')).click();
  const box = seen(app, 'comment-input');
  // A name that nothing was written to makes room for the next one.
  const reply = seen(app, 'comment-reply');
  await reply.nth(0).click();
  await expect(box).toHaveValue(/^@\w+ $/);
  const name = await box.inputValue();
  await reply.nth(1).click();
  await expect(box).not.toHaveValue(name);
  await expect(box).toHaveValue(/^@\w+ $/);
  await box.fill('I bring a list.');
  await app.goBack();
  await pressFor(app.getByText(titleOf('salary-talk')), box);
  await expect(box).toHaveValue('I bring a list.');

  // The name of the person who is answered comes before what was typed.
  await seen(app, 'comment-reply').first().click();
  await expect(box).toHaveValue(/^@\w+ I bring a list\.$/);
  await seen(app, 'comment-send').click();
  await expect(box).toHaveValue('');
  await expect(seen(app, /^comment-[a-z0-9]{26}$/).filter({ hasText: 'I bring a list.' })).toBeVisible();

  const answer = { channel_id: sid('chan', 'commons pay'), root_id: salaryTalk, message: 'So do I.' };
  await server.as('ben', 'POST', '/posts', answer);
  await expect(app.getByText('So do I.')).toBeInViewport();

  await box.fill('Half a sentence');
  await server.as('ben', 'DELETE', `/posts/${salaryTalk}`);
  await expect(app.getByText(en['rhs_thread.rootPostDeletedMessage.body'])).toBeVisible();
  await expect(box).toHaveValue('Half a sentence');
});

test('a bulletin is written under a topic, and is not lost when it cannot be sent', async ({ app, server }) => {
  await signIn(app);
  // The writer sees it in front whatever the order.
  await sortBy(app, 'post.sort_by.hot');
  await expect(firstCard(app)).toContainText(titleOf('long-thread'));
  await seen(app, 'create-bulletin').click();
  await app.getByTestId('topic-careers').click();
  await expect(seen(app, 'bulletin-title')).toBeFocused();
  await app.keyboard.type('Who has started over?');
  // Nobody could shorten it once it was sent.
  await seen(app, 'bulletin-body').fill('a'.repeat(4001));
  await app.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(seen(app, 'bulletin-post')).toBeDisabled();
  await seen(app, 'bulletin-body').fill('Tell me how it went.');
  // Another topic counts from the press on, and not only when its sheet has gone.
  await seen(app, 'topic-picker').click();
  const picked = await app.getByTestId('topic-pay').evaluate(async (topic: HTMLElement) => {
    topic.click();
    await new Promise(requestAnimationFrame);
    return document.querySelector('[data-testid=topic-picker]')?.textContent;
  });
  expect(picked).toContain('Pay and Benefits');
  await server.fail({ method: 'POST', path: '/posts', status: 500, times: 1 });
  await seen(app, 'bulletin-post').click();

  const written = seen(app, /^bulletin-/).filter({ hasText: 'Who has started over?' });
  await written.getByTestId('failed-post').click();
  await app.getByRole('button', { name: en['mobile.post.failed_retry'] }).click();
  await expect(written.getByTestId('failed-post')).toHaveCount(0);
  await expect(firstCard(app)).toContainText('Who has started over?');
  await sortBy(app, 'post.sort_by.recent');
  await expect(firstCard(app)).toContainText('Who has started over?');
  await expect(app.getByText('Who has started over?').filter({ visible: true })).toHaveCount(1);
  await firstCard(app).getByText('Tell me how it went.').click();
  await expect(app.getByText(en['mobile.placeholder.comment.title'])).toBeVisible();
});

test('a bulletin that is refused once more comes back with the reason', async ({ app, server }) => {
  await signIn(app);
  await seen(app, 'create-bulletin').click();
  await app.getByTestId('topic-careers').click();
  await expect(seen(app, 'bulletin-title')).toBeFocused();
  await app.keyboard.type('Who has started over?');
  // The page does not hear of it in time.
  await server.changeRecord('chan', sid('chan', 'commons careers'), { delete_at: 1 });
  await seen(app, 'bulletin-post').click();
  await seen(app, 'failed-post').click();
  await app.getByRole('button', { name: en['mobile.post.failed_retry'] }).click();
  await expect(app.getByText('This channel is archived.')).toBeVisible();
  await app.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(seen(app, 'failed-post')).toHaveCount(0);
  await pressFor(seen(app, 'create-bulletin'), app.getByTestId('topic-careers'));
  await expect(seen(app, 'bulletin-title')).toHaveValue('Who has started over?');
});

test('the stored feed shows at the start, and then what has come since', async ({ app, server }) => {
  await signIn(app);
  await expectStored(app, salaryTalk);
  const message = 'https://nobody.example/plan';
  await server.as('ben', 'POST', '/posts', { channel_id: sid('chan', 'commons pay'), title: 'News', message });
  await server.delay({ method: 'GET', path: '/channels/thisisazarndefaultbulletin/posts', ms: 3000, times: 1 });
  await app.reload();
  await expect(card(app, salaryTalk)).toBeVisible();
  await expect(firstCard(app)).toContainText('News');
  // Nothing is known of the page, so there is no preview to press.
  await expect(firstCard(app).getByRole('link', { name: message })).toBeVisible();
});

test('a feed that could not be loaded comes with the connection', async ({ app, server }) => {
  await server.fail({ method: 'GET', path: '/channels/thisisazarndefaultbulletin/posts', status: 500, times: 4 });
  await signIn(app);
  await expect(app.getByText(en['mobile.failed_network_action.title'])).toBeVisible();
  await server.socket('anna', 'drop');
  await expect(firstCard(app)).toContainText(titleOf('salary-talk'));
});

test('comments that the device does not have are counted, and asked for again after a failure', async ({
  app,
  server,
}) => {
  await signIn(app);
  await expect(card(app, salaryTalk)).toBeVisible();
  await expectStored(app, salaryTalk);
  await server.fail({ method: 'GET', path: '/channels/*/posts', times: 100 });
  await server.fail({ method: 'GET', path: '/posts/*/thread', times: 1 });
  await app.reload();
  const comments = card(app, salaryTalk).getByTestId('bulletin-comments');
  await expect(comments).toHaveAccessibleName(`${en['bulletin.post.comment']} 3`);
  // A new connection would ask for them too.
  await app.waitForFunction(() => globalThis.appTesting?.store.getState().websocket.connected);
  await app.getByText(titleOf('salary-talk')).click();
  await app.getByRole('button', { name: en['mobile.failed_network_action.retry'] }).click();
  await expect(seen(app, /^comment-[a-z0-9]{26}$/)).toHaveCount(3);
});

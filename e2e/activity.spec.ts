import { sid } from '../server/ids';
import { bulletins, notifications } from '../server/seed/texts';
import type { ActivityNotification } from '../src/client/records';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { readDisk, seen, signIn } from './helpers';

test('the dot leads to what others did, and goes when it was read, on whatever device', async ({ app, server }) => {
  await signIn(app);
  const dot = seen(app, 'tab-3-dot');
  await expect(dot).toBeVisible();
  await seen(app, 'tab-3').click();
  await expect(seen(app, 'activity')).toContainText(notifications.n1?.title ?? '');
  await expect(dot).toBeHidden();

  // Something new shows at once, and leads to the comment.
  const question = sid('post', 'my-question');
  const comment = { channel_id: sid('chan', 'commons careers'), root_id: question, message: 'It was for me.' };
  await server.as('ben', 'POST', '/posts', comment);
  const newest = seen(app, /^activity-[a-z0-9]{26}$/).first();
  await expect(newest).toContainText('It was for me.');
  await newest.click();
  await expect(seen(app, `bulletin-${question}`)).toContainText(bulletins['my-question']?.title ?? '');
  await expect(seen(app, /^comment-[a-z0-9]{26}$/).filter({ hasText: 'It was for me.' })).toBeInViewport();
  const readActivity = async () =>
    (await server.as<ActivityNotification[]>('anna', 'GET', '/notifications'))[0]?.is_read;
  await expect.poll(readActivity).toBe(true);
  await app.goBack();
  await seen(app, 'activity')
    .getByText(notifications.n3?.title ?? '')
    .first()
    .click();
  await expect(
    seen(app, /^comment-[a-z0-9]{26}$/).filter({ hasText: bulletins['long-thread']?.comments?.[0] }),
  ).toBeInViewport();
  await app.goBack();

  // A start brings it back only for something newer.
  await expect.poll(async () => (await readDisk(app)).entities?.notifications?.seenUntil).toBeTruthy();
  await app.reload();
  await expect(seen(app, 'my-company')).toBeVisible();
  await expect(dot).toBeHidden();
  await server.as('ben', 'POST', '/posts', { ...comment, message: 'And for my brother.' });
  await expect(dot).toBeVisible();
  const all = await server.as<ActivityNotification[]>('anna', 'GET', '/notifications');
  for (const { id, is_read } of all) if (!is_read) await server.as('anna', 'POST', `/notifications/${id}/read`);
  await expect(dot).toBeHidden();
});

test('activity that could not be loaded is asked for again', async ({ app, server }) => {
  await server.fail({ method: 'GET', path: '/notifications' });
  await signIn(app);
  await seen(app, 'tab-3').click();
  await app.getByRole('button', { name: en['mobile.failed_network_action.retry'] }).click();
  await expect(seen(app, 'activity')).toContainText(notifications.n0?.title ?? '');
});

test("the server's announcement stays away once it was dismissed, until there is a new one", async ({
  app,
  server,
}) => {
  await server.config({ EnableBanner: 'true', BannerText: 'Maintenance on **Sunday**\nfrom 8 to 9.' });
  await signIn(app);
  const banner = seen(app, 'announcement');
  await expect(banner).toContainText('Maintenance on Sunday from 8 to 9.');
  await banner.click();
  await app.getByRole('button', { name: en['announcment_banner.dont_show_again'] }).click();
  await expect(banner).toBeHidden();
  await server.config({ BannerText: 'All is well again.' });
  await expect(banner).toContainText('All is well again.');
});

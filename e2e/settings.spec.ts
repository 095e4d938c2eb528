import type { Locator, Page } from '@playwright/test';
import { sid } from '../server/ids';
import type { TestServer } from '../server/test-client';
import type { PostRecord, UserRecord } from '../src/client/records';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { expectStored, hold, openChannel, openScreen, pressFor, seen, signIn, write } from './helpers';

/** The row of a setting, with its value. */
const row = (page: Page, label: keyof typeof en) =>
  page
    .getByRole('button')
    .filter({ has: page.getByText(en[label], { exact: true }), visible: true })
    .last();
const toggle = (page: Page, name: string) => page.getByRole('switch', { name }).filter({ visible: true });

const save = (page: Page) =>
  page.getByRole('button', { name: en['mobile.notification_settings.modal_save'], exact: true }).click();

async function choose(page: Page, choice: keyof typeof en): Promise<void> {
  await page.getByRole('radio', { name: en[choice], exact: true }).click();
  await save(page);
}

async function dismissAlert(page: Page, text: string): Promise<void> {
  await expect(page.getByTestId('alert')).toContainText(text);
  await page.getByTestId('alert-button-0').click();
}

async function lastPost(server: TestServer): Promise<PostRecord> {
  const channel = sid('chan', 'commons random');
  const { order, posts } = await server.as<{ order: string[]; posts: Record<string, PostRecord> }>(
    'anna',
    'GET',
    `/channels/${channel}/posts`,
  );
  const newest = posts[order[0] ?? ''];
  if (!newest) throw new Error('Nothing was written');
  return newest;
}

const openRow = (page: Page, label: keyof typeof en, shown: Locator) => pressFor(row(page, label), shown);

async function openSettings(page: Page): Promise<void> {
  await seen(page, 'my-profile').click();
  await row(page, 'mobile.routes.settings').click();
}

async function openNotifications(page: Page): Promise<void> {
  await openSettings(page);
  await row(page, 'user.settings.modal.notifications').click();
}

const readProps = async (server: TestServer) => (await server.as<UserRecord>('anna', 'GET', '/users/me')).notify_props;

test('what counts as a mention is saved on leaving, beside what another device has changed', async ({
  app,
  server,
}) => {
  const testing = await signIn(app);
  await openNotifications(app);
  const channelWide = toggle(app, '@channel, @all, @here');
  await openRow(app, 'mobile.notification_settings.mentions_replies', channelWide);
  await channelWide.click();
  await row(app, 'mobile.notification_settings_mentions.keywords').click();
  await app.getByRole('dialog').getByRole('textbox').fill('crane, quay');
  await save(app);
  await expect(row(app, 'mobile.notification_settings_mentions.keywords')).toBeFocused();
  await row(app, 'user.settings.notifications.comments').click();
  await choose(app, 'mobile.account_notifications.threads_start');

  const before = await readProps(server);
  await server.as('anna', 'PUT', '/users/me/patch', { notify_props: { ...before, push: 'none' } });
  await expect
    .poll(() =>
      testing.evaluate(({ store, selectors }) => selectors.users.getCurrentUser(store.getState())?.notify_props),
    )
    .toMatchObject({ push: 'none' });
  const changed = { ...before, push: 'none', channel: 'false', comments: 'root', mention_keys: 'crane,quay,anna' };
  await app.goBack();
  await expect.poll(() => readProps(server)).toEqual(changed);

  await server.fail({ method: 'PUT', path: '/users/me/patch', status: 400, message: 'Not today.' });
  await openRow(app, 'mobile.notification_settings.mentions_replies', channelWide);
  await channelWide.click();
  await app.goBack();
  await dismissAlert(app, 'Not today.');
  await openRow(app, 'mobile.notification_settings.mentions_replies', channelWide);
  await expect(channelWide).not.toBeChecked();
  expect(await readProps(server)).toEqual(changed);

  // What is taken back while it is being saved is taken back on the server, too.
  const release = await hold(app, '**/users/me/patch');
  await channelWide.click();
  await app.goBack();
  await openRow(app, 'mobile.notification_settings.mentions_replies', channelWide);
  await expect(channelWide).toBeChecked();
  await channelWide.click();
  const answered = app.waitForResponse('**/users/me/patch');
  release();
  await answered;
  await app.goBack();
  await expect.poll(() => readProps(server)).toEqual(changed);
  await openRow(app, 'mobile.notification_settings.mentions_replies', channelWide);

  // What was changed without a connection is saved the next time that the app is hidden.
  const setAppState = (state: string) => app.evaluate(`platformTesting.device.setAppState("${state}")`);
  await app.context().setOffline(true);
  await channelWide.click();
  await setAppState('background');
  await setAppState('active');
  await dismissAlert(app, en['mobile.notification_settings.save_failed_description']);
  await app.context().setOffline(false);
  await setAppState('background');
  await expect.poll(() => readProps(server)).toEqual({ ...changed, channel: 'true' });
  await setAppState('active');

  // Whoever closes the page instead has saved it, too. A held call would end with the page.
  await app.unroute('**/users/me/patch');
  await channelWide.click();
  await app.reload();
  await expect.poll(() => readProps(server)).toEqual(changed);
});

test('pushes, mails and automatic replies are chosen, and stay as they were when that is refused', async ({
  app,
  server,
}) => {
  await signIn(app);
  await openNotifications(app);
  const level = row(app, 'mobile.notification_settings_mobile.push_activity_android');
  await openRow(app, 'mobile.notification_settings.mobile', level);
  await server.fail({ method: 'PUT', path: '/users/me/patch', status: 400, message: 'Not today.' });
  await level.click();
  await choose(app, 'user.settings.notifications.never');
  await dismissAlert(app, 'Not today.');
  await expect(level).toContainText(en['user.settings.notifications.allActivity']);
  await level.click();
  await choose(app, 'user.settings.notifications.onlyMentions');
  await expect(level).toContainText(en['user.settings.notifications.onlyMentions']);
  await row(app, 'mobile.notification_settings_mobile.push_status_android').click();
  await choose(app, 'user.settings.push_notification.away');
  await app.goBack();

  const mails = row(app, 'user.settings.notifications.email.send');
  await openRow(app, 'mobile.notification_settings.email', mails);
  await mails.click();
  await choose(app, 'user.settings.notifications.email.never');
  await expect(mails).toContainText(en['user.settings.notifications.email.never']);
  await expect(mails).not.toHaveAttribute('aria-busy', 'true');
  expect(await readProps(server)).toMatchObject({ push: 'mention', push_status: 'away', email: 'false' });
  await server.fail({ method: 'PUT', path: '/users/*/preferences', status: 400, message: 'Not now.' });
  await mails.click();
  await choose(app, 'user.settings.notifications.email.everyHour');
  await dismissAlert(app, 'Not now.');
  await expect(mails).toContainText(en['user.settings.notifications.email.never']);
  await app.goBack();

  const isAway = toggle(app, en['mobile.notification_settings.auto_responder.enabled']);
  await openRow(app, 'mobile.notification_settings.ooo_auto_responder', isAway);
  await server.fail({ method: 'PUT', path: '/users/me/patch', status: 400, message: 'Not away.' });
  await isAway.click();
  await app.goBack();
  await dismissAlert(app, 'Not away.');
  await openRow(app, 'mobile.notification_settings.ooo_auto_responder', isAway);
  await expect(isAway).not.toBeChecked();
  await isAway.click();
  await app.goBack();
  await expect.poll(() => readProps(server)).toMatchObject({ auto_responder_active: 'true' });
  await openRow(app, 'mobile.notification_settings.ooo_auto_responder', isAway);
  await expect(isAway).toBeChecked();
  const before = await readProps(server);
  await app.getByRole('textbox').filter({ visible: true }).fill('Back on');
  // Whoever looks something up in another tab is still writing.
  await app.evaluate('platformTesting.device.setAppState("background")');
  await app.evaluate('platformTesting.device.setAppState("active")');
  expect(await readProps(server)).toEqual(before);
  await app.getByRole('textbox').filter({ visible: true }).fill('Back on Monday.');
  await app.goBack();
  await expect
    .poll(() => readProps(server))
    .toMatchObject({ auto_responder_active: 'true', auto_responder_message: 'Back on Monday.', email: 'false' });
  await openRow(app, 'mobile.notification_settings.ooo_auto_responder', isAway);
  await isAway.click();
  await app.goBack();
  await expect.poll(() => readProps(server)).toMatchObject({ auto_responder_active: 'false' });
});

test('clock, time zone and theme change at once, and what was typed stays', async ({ app, server }) => {
  await server.config({ EnableThemeSelection: 'true', ExperimentalTimezone: 'true' });
  await signIn(app);
  await openChannel(app, 'Random');
  await write(app, 'It is late.');
  await seen(app, 'message-input').fill('Not finished');
  const message = seen(app, 'post').filter({ hasText: 'It is late.' });
  await expect(message).toContainText(/\d\d:\d\d [AP]M/);

  await openScreen(app, 'EditProfile');
  await row(app, 'user.settings.modal.display').click();
  await row(app, 'mobile.advanced_settings.clockDisplay').click();
  await choose(app, 'user.settings.display.militaryClock');
  await openRow(app, 'mobile.display_settings.theme', app.getByRole('radio', { name: 'dark' }));
  await app.getByRole('radio', { name: 'dark' }).click();
  await expect(app.getByRole('radio', { name: 'dark' })).toBeChecked();
  await app.goBack();

  const isAutomatic = toggle(app, en['mobile.timezone_settings.automatically']);
  await openRow(app, 'mobile.advanced_settings.timezone', isAutomatic);
  await isAutomatic.click();
  const manual = row(app, 'mobile.timezone_settings.manual');
  await manual.click();
  await seen(app, 'timezone-search').fill('tokyo');
  await seen(app, 'timezone').click();
  await expect(manual).toContainText('Tokyo');
  await server.fail({ method: 'PUT', path: '/users/me/patch', status: 400, message: 'Not today.' });
  await isAutomatic.click();
  await expect(app.getByText('Not today.')).toBeVisible();
  await expect(manual).toContainText('Tokyo');
  await app.goBack();

  await server.fail({ method: 'PUT', path: '/users/*/preferences', status: 400, message: 'Not now.' });
  await openRow(app, 'mobile.advanced_settings.clockDisplay', seen(app, 'settings-dialog'));
  await choose(app, 'user.settings.display.normalClock');
  await expect(app.getByText('Not now.')).toBeVisible();
  await app.goBack();
  await expect(seen(app, 'own-profile')).toBeVisible();
  await app.goBack();

  const written = new Intl.DateTimeFormat('en-GB', { timeStyle: 'short', timeZone: 'Asia/Tokyo' });
  await expect(message).toContainText(written.format((await lastPost(server)).create_at));
  await expect(seen(app, 'message-input')).toHaveValue('Not finished');
});

test('who has no team yet joins one and stays in it', async ({ app, server }) => {
  await signIn(app, 'jonas');
  const team = (name: string) => app.getByRole('button').filter({ hasText: `/${name}` });
  const circle = team('circle03');
  await server.fail({ method: 'POST', path: '/teams/*/members', status: 403, message: 'The circle is closed.' });
  await circle.click();
  await dismissAlert(app, 'The circle is closed.');
  await expect(circle).toBeVisible();
  await expect(team('brindlow')).toHaveCount(0);
  await circle.click();
  const profile = seen(app, 'my-profile');
  await expect(profile).toBeVisible();
  await expectStored(app, 'circle03');
  await app.reload();
  await expect(profile).toBeVisible();
});

test('the stored data is deleted without signing out', async ({ app }) => {
  await signIn(app);
  await openSettings(app);
  await row(app, 'mobile.advanced_settings.title').click();
  await row(app, 'mobile.advanced_settings.delete_title').click();
  await app.getByTestId('alert-button-1').click();
  await expect(seen(app, /^bulletin-[a-z0-9]{26}$/).first()).toBeVisible();
});

import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import type { ChannelRecord } from '../src/client/records';
import texts from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { hold, openChannel, openScreen, pickFiles, pressFor, secondPerson, seen, signIn, write } from './helpers';

const NAME = 'Night Shift Choir';
const PASSWORD = ' lark ';

const list = (page: Page) => page.getByTestId('conversations');
const posts = (page: Page) => seen(page, 'post-list');
const row = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true });
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click();
const searchFor = (page: Page, term: string) => page.getByPlaceholder('Search').filter({ visible: true }).fill(term);

async function findChannel(page: Page): Promise<void> {
  await seen(page, 'open-chat').click();
  await seen(page, 'button-more-channels').click();
  await searchFor(page, 'SHIFT CHOIR');
  await row(page, NAME).click();
}

async function tryPassword(page: Page, password: string): Promise<void> {
  await seen(page, 'channel-password').fill(password);
  await seen(page, 'join-channel').click();
}

test('people join a channel with a password, talk, are taken out and find it archived', async ({
  app,
  browser,
  server,
}) => {
  test.slow();
  await signIn(app);
  const [ben, carl] = await Promise.all([
    secondPerson(browser, server.url, 'ben'),
    secondPerson(browser, server.url, 'carl'),
  ]);

  await seen(app, 'open-chat').click();
  await seen(app, 'button-more-channels').click();
  await seen(app, 'button-create-pub-channel').click();
  await seen(app, 'channel-name').fill('Random');
  await seen(app, 'button-create-channel').click();
  await expect(app.getByText('A channel with this address exists already.')).toBeVisible();
  await seen(app, 'channel-name').fill(NAME);
  await seen(app, 'channel-password').fill(PASSWORD);
  // The channel is made, but nobody hears of it.
  await server.fail({ method: 'POST', path: '/channels', status: 502, kind: 'html', late: true });
  await seen(app, 'button-create-channel').click();
  await expect(row(app, texts['mobile.request.invalid_response'])).toBeVisible();
  await pressFor(seen(app, 'button-create-channel'), seen(app, 'channel-title'));
  await expect(seen(app, 'channel-title')).toContainText(NAME);

  await findChannel(ben);
  await tryPassword(ben, PASSWORD.trim());
  await expect(ben.getByText('The password of the channel is not correct.')).toBeVisible();
  await press(ben, 'OK');
  await tryPassword(ben, PASSWORD);
  await expect(seen(ben, 'channel-title')).toContainText(NAME);
  await findChannel(carl);
  await tryPassword(carl, PASSWORD);
  await write(carl, 'Who brings the scores?');
  await expect(posts(ben).getByText('Who brings the scores?')).toBeVisible();
  await write(ben, 'I do');
  await expect(posts(app).getByText('I do')).toBeVisible();

  // One of them reads about the channel, the other writes in it.
  await carl.route('**/api/v4/posts', (route) => route.abort());
  await write(carl, 'Ben and I');
  await expect(seen(carl, 'failed-post')).toBeVisible();
  await seen(carl, 'message-input').fill('and the str');
  await seen(ben, 'channel-title').click();
  await expect(row(ben, 'Members: 3')).toBeVisible();
  await seen(app, 'channel-title').click();
  await row(app, 'Members: 3').click();
  await row(app, '@ben').click();
  await searchFor(app, 'car');
  await row(app, '@carl').click();
  await seen(app, 'button-remove-members').click();
  await press(app, texts['mobile.channel_list.alertYes']);
  await expect(row(app, 'Members: 1')).toBeVisible();
  await expect(carl.getByText(/removed from the channel\..*Ben and I\s+and the str/s)).toBeVisible();
  for (const page of [ben, carl]) {
    await expect(page.getByText('You were removed from the channel.')).toBeVisible();
    await press(page, 'OK');
    await expect(seen(page, 'channel-title')).toContainText('General');
  }

  await row(app, texts['mobile.routes.channelInfo.delete_channel']).click();
  await press(app, texts['mobile.channel_info.alertYes']);
  await expect(seen(app, 'message-input')).toHaveCount(0);
  await expect(row(app, texts['center_panel.archived.closeChannel'])).toBeVisible();
  await seen(ben, 'back').click();
  await seen(ben, 'button-more-channels').click();
  await seen(ben, 'channel-kind').click();
  await row(ben, texts['more_channels.archivedChannels']).click();
  await expect(row(ben, NAME)).toBeVisible();
  await Promise.all([ben, carl].map((page) => page.context().close()));
});

test('a conversation begins with those who were chosen, whatever goes wrong on the way', async ({ app, server }) => {
  await signIn(app);
  await seen(app, 'open-chat').click();
  await app.route(/\/users\?page=0&per_page=100$/, (route) => route.abort(), { times: 1 });
  await seen(app, 'button-more-dms').click();
  await row(app, texts['mobile.failed_network_action.retry']).click();
  await row(app, '@ben').click();
  await pressFor(row(app, '@carl'), row(app, 'carl'));
  await searchFor(app, 'hugo');
  await pressFor(row(app, '@hugo'), row(app, 'hugo'));
  await press(app, 'Remove carl');
  await server.fail({ method: 'POST', path: '/channels/group', status: 400, message: 'Not today' });
  await seen(app, 'button-start-conversation').click();
  await expect(app.getByText('Not today')).toBeVisible();
  await press(app, 'OK');
  await expect(seen(app, 'button-start-conversation')).toBeFocused();
  await seen(app, 'button-start-conversation').click();
  await expect(seen(app, 'channel-title')).toContainText('ben, hugo');

  await seen(app, 'channel-title').click();
  await row(app, 'Add Members to DM').click();
  await row(app, '@dora').click();
  await seen(app, 'button-add-members').click();
  await expect(seen(app, 'channel-title')).toContainText('ben, dora, hugo');
  await pressFor(seen(app, 'channel-title'), row(app, 'Leave Group'));
  await row(app, 'Leave Group').click();
  await expect(list(app).getByText('ben, hugo', { exact: true })).toBeVisible();
  await expect(list(app).getByText('ben, dora, hugo', { exact: true })).toHaveCount(0);

  const dora = list(app).getByText('dora', { exact: true });
  await openScreen(app, 'UserProfile', { userId: sid('user', 'dora') });
  await row(app, 'Direct message').click();
  await expect(seen(app, 'channel-title')).toContainText('dora');
  await seen(app, 'back').click();
  await seen(app, 'back').click();
  await dora.click();
  await pressFor(seen(app, 'channel-title'), row(app, 'Delete DM'));
  await row(app, 'Delete DM').click();
  await press(app, texts['mobile.channel_info.alertYes']);
  await expect(list(app)).toBeVisible();
  await expect(dora).toHaveCount(0);

  const { id } = await server.as<ChannelRecord>('dora', 'POST', '/channels/direct', [
    sid('user', 'dora'),
    sid('user', 'anna'),
  ]);
  await server.as('dora', 'POST', '/posts', { channel_id: id, message: 'One more thing' });
  await dora.click();
  await expect(row(app, 'One more thing')).toBeVisible();
  await app.reload();
  await seen(app, 'open-chat').click();
  await expect(dora).toBeVisible();
});

test('a channel that is made as hidden is private', async ({ app, server }) => {
  await signIn(app);
  await openScreen(app, 'CreateChannel');
  await seen(app, 'channel-name').fill('Surprise');
  // One Escape too many takes nothing away.
  await app.keyboard.press('Escape');
  await app.getByRole('radio', { name: 'Hidden Group' }).click();
  await seen(app, 'button-create-channel').click();
  await expect(seen(app, 'channel-title')).toContainText('Surprise');
  const path = `/teams/${sid('team', 'commons')}/channels/name/surprise`;
  expect(await server.as('anna', 'GET', path)).toMatchObject({ type: 'P' });
});

test('words stay in their channel while another one lies over it, and are handed back when it is lost', async ({
  app,
  server,
}) => {
  const random = sid('chan', 'commons random');
  const withBen = sid('chan', 'dm anna ben');
  await server.as('ben', 'POST', '/posts', { channel_id: withBen, message: 'What do you earn?' });
  await signIn(app);
  await openChannel(app, 'Random');
  const input = seen(app, 'message-input');
  await input.fill('For everybody');
  const openOver = async () => {
    await openScreen(app, 'ChannelInfo', { channelId: random });
    await openScreen(app, 'Channel', { channelId: withBen });
    await expect(posts(app).getByText('What do you earn?')).toBeVisible();
  };
  const goBack = async () => {
    await seen(app, 'back').last().click();
    await expect(row(app, 'Random')).toBeVisible();
    await app.goBack();
  };

  await openOver();
  await posts(app).getByText('What do you earn?').click({ button: 'right' });
  await app.getByText(texts['mobile.post_info.reply'], { exact: true }).click();
  await expect(seen(app, 'cancel-reply')).toBeVisible();
  await input.fill('Only for Ben');
  await goBack();
  await expect(input).toHaveValue('For everybody');
  await expect(seen(app, 'cancel-reply')).toHaveCount(0);

  await openOver();
  await expect(input).toHaveValue('Only for Ben');
  await server.as('hugo', 'DELETE', `/channels/${random}/members/${sid('user', 'anna')}`);
  await goBack();
  await expect(app.getByText('You were removed from the channel.')).toContainText('For everybody');
});

test('a channel closes, and hands back what is being written, when its team is left on another device', async ({
  app,
  server,
}) => {
  await signIn(app);
  await openChannel(app, 'Tarnvik Freight General');
  await seen(app, 'message-input').fill('To my colleagues');
  const email = 'anna@oskelle.example';
  await server.as('anna', 'POST', '/users/email/verify/send', { email, type: 'C' });
  const [mail] = await server.mail(email);
  await server.as('anna', 'POST', '/users/email/verify', { email, token: mail?.code });
  await expect(app.getByText('You were removed from the channel.')).toContainText('To my colleagues');
});

test('a late answer takes nobody away from what they write meanwhile', async ({ app, server }) => {
  await signIn(app);
  await seen(app, 'open-chat').click();
  await seen(app, 'button-more-dms').click();
  await searchFor(app, 'fay');
  await row(app, '@fay').click();
  await server.delay({ method: 'POST', path: '/channels/direct', ms: 4000 });
  const answer = app.waitForResponse(/channels\/direct$/);
  await seen(app, 'button-start-conversation').click();
  await app.goBack();
  await list(app).getByText('Random', { exact: true }).click();
  await seen(app, 'message-input').pressSequentially('For those ');
  await (await answer).finished();
  await app.keyboard.type('who roll dice', { delay: 50 });
  await expect(seen(app, 'channel-title')).toContainText('Random');
  await expect(seen(app, 'message-input')).toHaveValue('For those who roll dice');
  await seen(app, 'back').click();
  await expect(list(app).getByText('fay', { exact: true })).toBeVisible();

  // Whoever leaves a channel goes on to another one, and may write there when the server refuses.
  const membership = `/channels/${sid('chan', 'commons random')}/members/*`;
  await server.fail({ method: 'DELETE', path: membership, status: 403, message: 'Stay here' });
  const refuse = await hold(app, `**${membership}`);
  await list(app).getByText('Random', { exact: true }).click();
  await pressFor(seen(app, 'channel-title'), row(app, 'Leave'));
  await row(app, 'Leave').click();
  await press(app, texts['mobile.channel_info.alertYes']);
  await app.goBack();
  await expect(seen(app, 'channel-title')).toContainText('General');
  await seen(app, 'message-input').pressSequentially('Hello ');
  refuse();
  await expect(app.getByText('Stay here')).toBeVisible();
  await app.keyboard.type('everybody');
  await expect(seen(app, 'channel-title')).toContainText('General');
  await expect(seen(app, 'message-input')).toHaveValue('Hello everybody');
});

test('the way to what is new begins on the board, and looking in reads nothing', async ({ app, server }) => {
  const unread = app.getByTestId('channel-random').getByTestId('unread-count');
  await signIn(app);
  const news = texts['posts_view.newMsg'];
  const countNews = async () =>
    Number((await seen(app, 'open-chat').getAttribute('aria-label'))?.split(`${news}: `)[1]);
  await expect.poll(countNews).toBe(2);
  await server.as('ben', 'POST', '/posts', { channel_id: sid('chan', 'commons random'), message: '@anna, your throw' });
  await expect.poll(countNews).toBe(3);

  await seen(app, 'open-chat').click();
  await app.getByTestId('channel-random').click({ delay: 1000 });
  await expect(posts(app).getByText('your throw')).toBeVisible();
  await seen(app, 'button-close-channel-peek').click();
  await expect(unread).toHaveText('1 New messages');
  await app.getByTestId('channel-random').click({ button: 'right' });
  await seen(app, 'button-action-mark-as-read').click();
  await app.goBack();
  await expect(unread).toHaveCount(0);

  await seen(app, 'button-recent-mentions').click();
  await expect(seen(app, 'found-posts').getByText('your throw')).toBeVisible();
  await seen(app, 'button-close-settings').click();
  await expect(list(app)).toBeVisible();
});

test('what the server refuses is told and taken back', async ({ app, server }) => {
  const random = sid('chan', 'commons random');
  await signIn(app);
  await openChannel(app, 'Random');
  await seen(app, 'channel-title').click();

  const notifications = app.getByRole('switch', { name: 'Notification' });
  await server.fail({ method: 'PUT', path: `/channels/${random}/members/*/notify_props`, message: 'Keep listening' });
  await notifications.click();
  await expect(app.getByText('Keep listening')).toBeVisible();
  await press(app, 'OK');
  await expect(notifications).toBeChecked();
  await notifications.click();
  await expect(notifications).not.toBeChecked();

  await server.fail({ method: 'DELETE', path: `/channels/${random}/members/*`, status: 403, message: 'Stay here' });
  await row(app, 'Leave').click();
  await press(app, texts['mobile.channel_info.alertYes']);
  await expect(app.getByText('Stay here')).toBeVisible();
  await press(app, 'OK');
  await row(app, texts['mobile.channel_info.edit']).click();
  // What somebody else changes meanwhile stays, also when the app does not hear of it.
  await server.socket('anna', 'refuse');
  await server.socket('anna', 'drop');
  await server.as('hugo', 'PUT', `/channels/${random}/patch`, { purpose: 'Roll again' });
  await seen(app, 'attach').click();
  const picture = { name: 'dice.png', mimeType: 'image/png', buffer: readFileSync('assets/images/app-icon@2x.png') };
  await pickFiles(app, () => press(app, texts['mobile.file_upload.library']), [picture]);
  await expect(seen(app, 'channel-image')).toBeVisible();
  await seen(app, 'channel-name').fill('Odds');
  await seen(app, 'channel-password').fill(' ab ');
  await seen(app, 'button-edit-channel').click();
  await expect(app.getByText('Password must have at least 3 chars')).toBeVisible();
  await seen(app, 'channel-password').fill('sesame');
  await seen(app, 'button-edit-channel').click();
  await expect(row(app, 'Odds')).toBeVisible();
  expect(await server.as('hugo', 'GET', `/channels/${random}`)).toMatchObject({ password_protected: true });
  await expect(app.getByText('Roll again').filter({ visible: true })).toBeVisible();
  await seen(app, 'back').click();
  await expect(seen(app, 'channel-title')).toContainText('Odds');
  await seen(app, 'back').click();
  await expect(list(app).getByText('Odds', { exact: true })).toBeVisible();
});

import type { JSHandle, Page } from '@playwright/test';
import { sid } from '../server/ids';
import { PASSWORD } from '../server/seed/texts';
import type { TestServer } from '../server/test-client';
import texts from '../src/i18n/catalogues/mn.json';
import type { SocialSignInTesting } from '../src/platform/socialSignIn/types';
import type { StorageModule } from '../src/platform/storage/types';
import { expect, test } from './fixtures';
import { appTesting, hold, openChannel, pressFor, seen, write } from './helpers';

// Nobody is signed in yet, so the app speaks its first language.
const say = (page: Page, id: keyof typeof texts) =>
  page.getByText(texts[id], { exact: true }).filter({ visible: true });
const button = (page: Page, id: keyof typeof texts) =>
  page.getByRole('button', { name: texts[id], exact: true }).filter({ visible: true });
const field = (page: Page, id: 'login.email' | 'login.password') =>
  page.getByRole('textbox', { name: texts[id], exact: true }).filter({ visible: true });
const tabs = (page: Page) => page.getByTestId('tab-0');

async function fillIn(page: Page, name: string, password = PASSWORD): Promise<void> {
  await field(page, 'login.email').fill(name);
  await field(page, 'login.password').fill(password);
}

async function openLogin(page: Page): Promise<void> {
  await page.getByRole('link', { name: texts['mobile.routes.login'], exact: true }).click();
  await expect(field(page, 'login.password')).toBeVisible();
}

test('a sign-in that fails says why and can be tried again', async ({ app, server }) => {
  await openLogin(app);
  const submit = button(app, 'mobile.routes.login.log_me_in');
  await expect(submit).toBeDisabled();

  await fillIn(app, 'nobody@post.example');
  await submit.click();
  await expect(say(app, 'login.userNotFound')).toBeVisible();

  await fillIn(app, 'Anna@Post.example', 'not-the-lamp');
  await submit.click();
  await expect(say(app, 'login.invalidPassword')).toBeVisible();

  await server.fail({ method: 'POST', path: '/users/login', kind: 'html' });
  await fillIn(app, 'Anna@Post.example');
  await submit.click();
  await expect(say(app, 'mobile.request.invalid_response')).toBeVisible();

  await submit.click();
  await expect(tabs(app)).toBeVisible();
  await app.reload();
  await expect(tabs(app)).toBeVisible();
});

test('a user name is sent with the key of the keyboard, and the next start opens the sign-in', async ({ app }) => {
  await openLogin(app);
  // The choice reaches the disk a moment later, and a start before that would forget it.
  const storage: JSHandle<StorageModule> = await app.evaluateHandle('platformTesting.storage');
  const stored = () =>
    storage.evaluate(async ({ openSecureStore }) => JSON.stringify(await (await openSecureStore()).getMap('root')));
  await expect.poll(stored).toContain('hide_welcome_screen');
  await app.reload();
  await expect(field(app, 'login.email')).toBeVisible();
  await fillIn(app, 'anna');
  await expect(button(app, 'mobile.routes.login.log_me_in')).toBeDisabled();
  await app.getByRole('link', { name: texts['login.forgot'] }).click();
  await expect(field(app, 'login.password')).toHaveCount(0);
  await expect(field(app, 'login.email')).toHaveValue('');
  await app.keyboard.press('Escape');
  await field(app, 'login.password').press('Enter');
  await expect(tabs(app)).toBeVisible();
});

test('whose teams cannot be loaded is told so, and gets in when they can', async ({ app, server }) => {
  await openLogin(app);
  await server.fail({ method: 'GET', path: '/users/*/teams', times: 3 });
  await fillIn(app, 'anna@post.example');
  await field(app, 'login.password').press('Enter');
  const retry = button(app, 'mobile.failed_network_action.retry');
  await expect(retry).toBeVisible();
  await pressFor(retry, seen(app, 'my-company'));
});

test('an answer that comes after the person went back is told there', async ({ app }) => {
  await openLogin(app);
  const answer = await hold(app, '**/users/login');
  await fillIn(app, 'anna@post.example', 'not-the-lamp');
  await field(app, 'login.password').press('Enter');
  await button(app, 'mobile.rate.back').click();
  answer();
  await expect(say(app, 'login.invalidPassword')).toBeVisible();

  await openLogin(app);
  await fillIn(app, 'anna@post.example');
  await field(app, 'login.password').press('Enter');
  await expect(tabs(app)).toBeVisible();
});

test('a second factor is asked for, and a wrong one leads back to the form', async ({ app }) => {
  await openLogin(app);
  await fillIn(app, 'iris@post.example');
  const token = app.getByRole('textbox', { name: texts['login_mfa.token'] });
  const proceed = button(app, 'mobile.components.select_server_view.proceed');
  await button(app, 'mobile.routes.login.log_me_in').click();
  await proceed.click();
  await expect(say(app, 'login_mfa.tokenReq')).toBeVisible();

  await token.fill('111111');
  await proceed.click();
  await expect(say(app, 'mobile.flash_message.correct_verification_code')).toBeVisible();
  await expect(field(app, 'login.email')).toHaveValue('iris@post.example');

  await button(app, 'mobile.routes.login.log_me_in').click();
  await token.fill('654321');
  await token.press('Enter');
  await expect(tabs(app)).toBeVisible();
});

test('a second factor waits below another screen, but not for a password that was changed there', async ({
  app,
  server,
}) => {
  await openLogin(app);
  await fillIn(app, 'iris@post.example');
  const submit = button(app, 'mobile.routes.login.log_me_in');
  const email = button(app, 'mobile.routes.selectRegion.continue');
  const token = app.getByRole('textbox', { name: texts['login_mfa.token'] });
  const leaveMeanwhile = async () => {
    const answer = await hold(app, '**/users/login');
    const answered = app.waitForResponse('**/users/login');
    await submit.click();
    await pressFor(app.getByRole('link', { name: texts['login.forgot'] }), email);
    answer();
    await answered;
  };
  await leaveMeanwhile();
  await app.keyboard.press('Escape');
  await expect(token).toBeVisible();
  await app.keyboard.press('Escape');

  await leaveMeanwhile();
  await email.click();
  await expect.poll(async () => (await server.mail('iris@post.example')).length).toBe(1);
  const [mail] = await server.mail('iris@post.example');
  await app.getByRole('textbox', { name: texts['mobile.routes.code.noLanguage'] }).fill(mail?.code ?? '');
  await app.getByRole('textbox', { name: texts['mobile.routes.forgot_password.new_password'] }).fill('a-new-password');
  await button(app, 'user.settings.change.password').click();
  await submit.click();
  await token.fill('654321');
  await token.press('Enter');
  await expect(tabs(app)).toBeVisible();
});

test('another service signs a person in, unless the server does not know them', async ({ app }) => {
  await openLogin(app);
  const kit = await app.evaluateHandle<{ socialSignIn: SocialSignInTesting }>('platformTesting');
  const answer = (next: Parameters<SocialSignInTesting['next']>[0]) =>
    kit.evaluate(({ socialSignIn }, value) => socialSignIn.next(value), next);
  const google = app.getByRole('button', { name: 'Google' });

  await answer({ error: 'cancelled' });
  await google.click();
  await expect(app.getByTestId('banner')).toHaveCount(0);
  await answer({ credential: 'somebody' });
  await google.click();
  await expect(app.getByText('The other service does not know you.')).toBeVisible();
  await app.getByRole('button', { name: 'Facebook' }).click();
  await app.getByTestId('alert').getByRole('button', { name: 'anna' }).click();
  await expect(tabs(app)).toBeVisible();
});

test('signing up sends a code to an address that is free', async ({ app, server }) => {
  await button(app, 'mobile.routes.register').click();
  await fillIn(app, 'ben@post.example');
  await button(app, 'mobile.routes.selectRegion.continue').click();
  await expect(app.getByText('Another account uses this address.')).toBeVisible();

  await field(app, 'login.email').fill('rosa@post.example');
  await button(app, 'mobile.routes.selectRegion.continue').click();
  await expect.poll(async () => (await server.mail('rosa@post.example')).length).toBe(1);
});

async function openRegions(page: Page, server: TestServer): Promise<void> {
  await server.appConfig({ AutoSelectServerUrl: false });
  await page.goto(server.url);
  await appTesting(page);
  await expect(button(page, 'mobile.routes.selectRegion.continue')).toBeDisabled();
  await page.getByRole('radio', { name: 'Mongolia' }).click();
}

test('a region is chosen, and chosen again when its server does not answer', async ({ page, server }) => {
  await openRegions(page, server);
  const next = button(page, 'mobile.routes.selectRegion.continue');
  await server.fail({ method: 'GET', path: '/system/ping' });
  await next.click();
  await expect(page.getByText('Cannot connect to the server.')).toBeVisible();
  await server.fail({ method: 'GET', path: '/config/client', message: 'Not ready yet.' });
  await next.click();
  await expect(page.getByText('Not ready yet.')).toBeVisible();

  await page.reload();
  await page.getByRole('radio', { name: 'Mongolia' }).click();
  await next.click();
  await expect(say(page, 'mobile.route.create_an_account')).toBeVisible();
});

test('the server signs in on its own pages, and its cookie is the session until the sign-out', async ({
  context,
  page,
  server,
}) => {
  await server.config({ EnableSignUpWithGitLab: 'true' });
  await openRegions(page, server);
  await button(page, 'mobile.routes.selectRegion.continue').click();
  const refusing = page.waitForEvent('popup');
  await page.getByRole('button', { name: 'GitLab' }).click();
  await (await refusing).getByRole('button', { name: 'Refuse' }).click();
  await expect(page.getByText('You have refused to sign in.')).toBeVisible();

  await page.getByTestId('back').filter({ visible: true }).click();
  const accepting = page.waitForEvent('popup');
  await pressFor(page.getByRole('button', { name: 'GitLab' }), button(page, 'mobile.routes.selectRegion.continue'));
  await (await accepting).getByRole('button', { name: 'Continue as anna' }).click();
  await expect(tabs(page)).toBeVisible();
  expect(await page.evaluate(() => document.cookie)).not.toContain('CVAUTHTOKEN');

  await page.reload();
  await openChannel(page, 'General');
  await write(page, 'Signed in elsewhere');
  await expect(seen(page, 'post').filter({ hasText: 'Signed in elsewhere' })).toBeVisible();
  const answer = { channel_id: sid('chan', 'commons general'), message: 'And heard live' };
  await server.as('ben', 'POST', '/posts', answer);
  await expect(seen(page, 'post').filter({ hasText: answer.message })).toBeVisible();

  const testing = await appTesting(page);
  await testing.evaluate(({ store, actions }) => store.dispatch(actions.session.logout()));
  await expect(field(page, 'login.email')).toBeVisible();
  await expect.poll(() => context.cookies()).toEqual([]);
  await page.reload();
  await button(page, 'mobile.rate.back').click();
  await page.getByRole('radio', { name: 'Mongolia' }).click();
  await button(page, 'mobile.routes.selectRegion.continue').click();
  await expect(page.getByRole('button', { name: 'GitLab' })).toBeVisible();
});

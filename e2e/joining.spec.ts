import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import type { UserRecord } from '../src/client/records';
import texts from '../src/i18n/catalogues/mn.json';
import { expect, test } from './fixtures';
import { appTesting, openChannel, pickFiles, pressFor, seen, signIn, write } from './helpers';

// Nobody has chosen a language yet, so the app speaks its first one.
const button = (page: Page, id: keyof typeof texts) =>
  page.getByRole('button', { name: texts[id], exact: true }).filter({ visible: true });
const field = (page: Page, id: keyof typeof texts) =>
  page.getByRole('textbox', { name: texts[id], exact: true }).filter({ visible: true });
const say = (page: Page, id: keyof typeof texts) => page.getByText(texts[id]).filter({ visible: true }).first();

const picture = { name: 'me.png', mimeType: 'image/png', buffer: readFileSync('server/assets/users/ben.png') };
const choosePicture = async (page: Page, file = picture) => {
  await seen(page, 'attach').click();
  await pickFiles(page, () => page.getByRole('button', { name: texts['mobile.file_upload.library'] }).click(), [file]);
};

test('a new person gets from a link to the first comment below it, whatever goes wrong on the way', async ({
  page,
  server,
}) => {
  test.slow();
  const email = 'rosa@post.example';
  const newestCode = async () => (await server.mail(email))[0]?.code ?? '';
  const code = seen(page, 'code');
  const address = `${server.url}/commons/pl/${sid('post', 'first-week')}`;
  await page.clock.install();
  await page.goto(address);
  await appTesting(page);

  await test.step('a code that is wrong, and one that is sent again', async () => {
    const link = (id: keyof typeof texts) => page.getByRole('link', { name: texts[id] }).filter({ visible: true });
    await link('mobile.routes.login').click();
    await link('mobile.routes.register').click();
    await field(page, 'login.email').fill(email);
    await link('mobile.routes.login').click();
    await expect(field(page, 'login.email')).toHaveValue(email);
    await link('mobile.routes.register').click();
    await expect(field(page, 'login.email')).toHaveValue(email);
    await field(page, 'login.password').press('Enter');
    await expect(say(page, 'login.noPassword')).toBeVisible();
    await field(page, 'login.password').fill('short');
    await button(page, 'mobile.routes.selectRegion.continue').click();
    await code.fill('000000');
    await expect(page.getByText('The code is wrong or has expired.')).toBeVisible();
    await expect(code).toHaveValue('');
    const old = await newestCode();

    const resend = page.getByRole('link', { name: /Resend/ }).last();
    await expect(resend).toHaveAttribute('aria-disabled', 'true');
    await page.clock.runFor(31_000);
    await resend.click();
    await expect.poll(newestCode).not.toBe(old);
  });

  await test.step('a password that the server refuses leads back to where it was chosen', async () => {
    await code.fill(await newestCode());
    await expect(page.getByText('The password needs at least 8 characters.')).toBeVisible();
    await expect(field(page, 'login.email')).toHaveValue(email);
    await field(page, 'login.password').fill('harbour-lamp-9');
    await button(page, 'mobile.routes.selectRegion.continue').click();
    await expect(code).toBeVisible();
    // The account is made, but nobody hears of it.
    await server.fail({ method: 'POST', path: '/users', late: true });
    await code.fill(await newestCode());
    await expect(field(page, 'login.nickname')).toBeVisible();
  });

  await test.step('who leaves meets the same step again', async () => {
    await page.goto(address);
    await expect(field(page, 'login.nickname')).toBeVisible();
    await button(page, 'create_an_account').click();
    await expect(say(page, 'mobile.flash_message.enter_nickname')).toBeVisible();
  });

  await test.step('a name that is taken, and a picture that is refused', async () => {
    await field(page, 'login.nickname').fill('ben');
    await choosePicture(page);
    await button(page, 'create_an_account').click();
    await expect(page.getByText('This user name is taken.')).toBeVisible();

    await field(page, 'login.nickname').fill('rosa');
    await server.fail({ method: 'POST', path: '/users/*/image', message: 'The picture cannot be read.' });
    await button(page, 'create_an_account').click();
    await expect(page.getByText('The picture cannot be read.')).toBeVisible();
    await button(page, 'create_an_account').click();
  });

  await test.step('industry, occupation and position, also after a lost connection', async () => {
    const next = (current: number) =>
      page.getByRole('button', {
        name: texts['mobile.survey.next'].replace('{current}', String(current)).replace('{total}', '2'),
      });
    await page.getByRole('radio', { name: 'Health' }).click();
    await expect(next(1)).toBeDisabled();
    await page.getByRole('radio', { name: 'Nurse' }).click();
    await next(1).click();
    await page.getByRole('radio').first().click();
    await page.context().setOffline(true);
    await next(2).click();
    await expect(say(page, 'mobile.flash_message.oops')).toBeVisible();
    await page.context().setOffline(false);
    await next(2).click();
  });

  await test.step('the bulletin that the link names, and the first comment', async () => {
    const bulletin = seen(page, 'permalink').getByTestId(`bulletin-${sid('post', 'first-week')}`);
    await pressFor(bulletin.getByTestId('bulletin-comments'), seen(page, 'comment-input'));
    await seen(page, 'comment-input').fill('Hello from Rosa.');
    await seen(page, 'comment-send').click();
    await expect(page.getByText('Hello from Rosa.').last()).toBeInViewport();
    const me = await server.as<UserRecord>('rosa', 'GET', '/users/me');
    expect(me).toMatchObject({ email, industry_id: 102, position_id: 0 });
    expect(me.last_picture_update).toBeGreaterThan(0);
  });

  await test.step('a first bulletin finds topics to stand in', async () => {
    await seen(page, 'back').click();
    await seen(page, 'card-close').click();
    await seen(page, 'create-bulletin').click();
    await expect(seen(page, 'topic-careers')).toBeVisible();
  });
});

test('a sign-up that is given up for an account that one has ends there', async ({ app, server }) => {
  const link = (id: keyof typeof texts) => app.getByRole('link', { name: texts[id] }).filter({ visible: true });
  const email = 'rosa@post.example';
  await link('mobile.routes.login').click();
  await link('mobile.routes.register').click();
  await field(app, 'login.email').fill(email);
  await field(app, 'login.password').fill('harbour-lamp-9');
  await button(app, 'mobile.routes.selectRegion.continue').click();
  await expect(seen(app, 'code')).toBeVisible();

  await server.delay({ method: 'POST', path: '/users/email/verify', ms: 4000 });
  const answered = app.waitForResponse('**/email/verify').catch(() => null);
  const asked = app.waitForRequest('**/email/verify');
  await seen(app, 'code').fill((await server.mail(email))[0]?.code ?? '');
  await asked;
  await seen(app, 'back').click();
  await signIn(app);
  await answered;
  await openChannel(app, 'General');
  await write(app, 'Hello from Anna');
  await expect(seen(app, 'post').filter({ hasText: 'Hello from Anna' })).toBeVisible();
  await expect(field(app, 'login.nickname')).toHaveCount(0);
});

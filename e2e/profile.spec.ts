import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import type { UserRecord } from '../src/client/records';
import texts from '../src/i18n/catalogues/en.json';
import mongolian from '../src/i18n/catalogues/mn.json';
import { expect, test } from './fixtures';
import { openChannel, pickFiles, pressFor, seen, signIn } from './helpers';

const picture = { name: 'me.png', mimeType: 'image/png', buffer: readFileSync('server/assets/users/ben.png') };

const option = (page: Page, id: keyof typeof texts) => page.getByRole('button', { name: texts[id] }).last();
const toggle = (page: Page, id: keyof typeof texts) => page.getByRole('switch', { name: texts[id] });

async function openProfile(page: Page, name?: string): Promise<void> {
  await signIn(page, name);
  await seen(page, 'my-profile').click();
  await expect(seen(page, 'own-profile')).toBeVisible();
}

async function rename(page: Page, name: string): Promise<void> {
  await seen(page, 'username').click();
  await page.getByRole('textbox', { name: texts['user.settings.general.username'] }).fill(name);
  await page.keyboard.press('Enter');
}

test('name and picture are saved at once, and come back when the server refuses them', async ({ app, server }) => {
  await openProfile(app);
  await seen(app, 'username').click();
  await app.keyboard.press('Escape');
  await expect(seen(app, 'username')).toBeFocused();
  await rename(app, 'ben');
  await expect(app.getByText('This user name is taken.')).toBeVisible();
  await expect(seen(app, 'username')).toContainText('anna');
  // Another device has changed something else meanwhile.
  await server.as('anna', 'PUT', '/users/me/patch', { nickname: 'Annie' });
  await rename(app, 'anna.v');
  await expect(seen(app, 'username')).toContainText('anna.v');

  const image = seen(app, 'attach').locator('img').first();
  // Until the picture is there, its placeholder shows.
  await expect(image).toHaveAttribute('src', /^blob:/);
  const before = await image.getAttribute('src');
  const choose = async (file: typeof picture) => {
    await seen(app, 'attach').click();
    await pickFiles(app, () => option(app, 'mobile.file_upload.library').click(), [file]);
  };
  await choose({ ...picture, name: 'me.gif', mimeType: 'image/gif' });
  await app.getByTestId('alert').getByRole('button').click();
  await server.fail({ method: 'POST', path: '/users/*/image', message: 'The picture cannot be read.' });
  await choose(picture);
  await expect(app.getByText('The picture cannot be read.')).toBeVisible();
  await expect(image).toHaveAttribute('src', before ?? '');
  await choose(picture);
  const me = () => server.as<UserRecord>('anna.v', 'GET', '/users/me');
  await expect.poll(async () => (await me()).picture_path).toContain('users/');
  await expect(image).not.toHaveAttribute('src', before ?? '');

  const remove = option(app, 'mobile.edit_profile.remove_profile_photo');
  await pressFor(seen(app, 'attach'), remove);
  await remove.click();
  await expect.poll(async () => (await me()).last_picture_update).toBe(0);
  // The old name may be somebody else's by now.
  const notify_props = { mention_keys: 'anna.v,@anna.v' };
  expect(await me()).toMatchObject({ username: 'anna.v', nickname: 'Annie', notify_props });
});

test('theme, pushes and language change at once, and go back with the reason', async ({ app, server }) => {
  await openProfile(app);
  const dark = toggle(app, 'mobile.section.dark.mode');
  await server.fail({ method: 'PUT', path: '/users/*/preferences', message: 'No theme today.' });
  await dark.click();
  await expect(app.getByText('No theme today.')).toBeVisible();
  await expect(dark).not.toBeChecked();
  await dark.click();
  await expect(dark).toBeChecked();

  const push = toggle(app, 'user.notification');
  const level = async () => (await server.as<UserRecord>('anna', 'GET', '/users/me')).notify_props.push;
  await server.fail({ method: 'PUT', path: '/users/*/patch', message: 'No pushes today.' });
  await push.click();
  await expect(app.getByText('No pushes today.')).toBeVisible();
  await app.getByTestId('alert').getByRole('button').click();
  await expect(push).toBeChecked();
  await push.click();
  await expect.poll(level).toBe('none');
  // The second of two quick changes is what holds.
  await server.delay({ method: 'PUT', path: '/users/*/patch', ms: 500 });
  await push.click();
  await push.click();
  await push.click();
  await expect(push).toBeChecked();
  await expect.poll(level).toBe('all');

  await app.getByRole('button', { name: texts['mobile.section.language'] }).click();
  await app.getByRole('radio', { name: 'Монгол' }).click();
  const change = (catalogue: typeof texts) =>
    app.getByRole('button', { name: catalogue['mobile.change'], exact: true });
  await server.fail({ method: 'PUT', path: '/users/*/preferences', message: 'No language today.' });
  await change(texts).click();
  await expect(app.getByText('No language today.')).toBeVisible();
  await change(texts).click();
  await expect(seen(app, 'own-profile').getByText(mongolian['mobile.profile.account'], { exact: true })).toBeVisible();
  await expect(seen(app, 'back')).toHaveAccessibleName(mongolian['mobile.rate.back']);
  await app.reload();
  await expect(seen(app, 'my-company')).toContainText(mongolian['mobile.verified_company']);
});

test('a company address brings the company, a new password the next sign-in, and a mail the colleagues', async ({
  app,
  server,
}) => {
  await openProfile(app, 'carl');
  await seen(app, 'milestones').getByRole('button').last().click();
  const email = 'carl@tarnvik.example';
  await app.getByRole('textbox', { name: texts['login.email'] }).fill('Carl@Tarnvik.example');
  await app.keyboard.press('Enter');
  await expect(seen(app, 'code')).toBeVisible();
  // The code is taken, but nobody hears of it.
  await server.fail({ method: 'POST', path: '/users/email/verify', late: true });
  await seen(app, 'code').fill((await server.mail(email))[0]?.code ?? '');
  await expect(seen(app, 'my-company')).toContainText('Tarnvik');

  await seen(app, 'my-profile').click();
  await expect(app.getByTestId('milestones')).toHaveCount(0);
  await app.getByRole('button', { name: texts['login.password'], exact: true }).click();
  const password = (id: 'user.settings.current.password' | 'user.settings.new.password') =>
    app.getByRole('textbox', { name: texts[id] });
  await password('user.settings.current.password').fill('wrong');
  await password('user.settings.new.password').fill('harbour-lamp-8');
  await app.keyboard.press('Enter');
  await expect(app.getByText('The present password is not correct.')).toBeVisible();
  await password('user.settings.current.password').fill('harbour-lamp-7');
  await app.getByRole('button', { name: texts['mobile.change'], exact: true }).click();
  await expect(app.getByText(texts['mobile.flash_message.changed_password'])).toBeVisible();

  await app.getByRole('button', { name: texts['mobile.profile.referral'] }).click();
  const addresses = app.getByRole('textbox', { name: texts['referral.invite.email.placeholder'] });
  await addresses.pressSequentially('ben@p ole@');
  await addresses.pressSequentially('tarnvik.example');
  await expect(addresses).toHaveValue('ben@post.example, ole@tarnvik.example');
  await app.getByRole('button', { name: texts['mobile.referral.send_invitation'] }).click();
  await expect.poll(async () => (await server.mail('ole@tarnvik.example')).length).toBe(1);
  await expect(seen(app, 'own-profile')).toBeVisible();
});

test('work and address change and change back, also after the server has refused it', async ({ app, server }) => {
  await openProfile(app);
  const press = (id: keyof typeof texts, values: Record<string, string> = {}) =>
    app
      .getByRole('button', { name: texts[id].replace(/{(\w+)}/g, (_, key) => values[key] ?? ''), exact: true })
      .filter({ visible: true })
      .click();
  const changes = [
    {
      row: 'working-field',
      route: { method: 'PUT', path: '/users/*/patch' },
      values: ['Nurse', 'Software Engineer'],
      fillIn: async (occupation: string) => {
        await app.getByRole('radio', { name: occupation === 'Nurse' ? 'Health' : 'Technology' }).click();
        await app.getByRole('radio', { name: occupation }).click();
        await press('mobile.survey.next', { current: '1', total: '2' });
        await app.getByRole('radio').first().click();
      },
      send: () => press('mobile.survey.next', { current: '2', total: '2' }),
      confirm: async () => {},
    },
    {
      row: 'own-email',
      route: { method: 'POST', path: '/users/email/verify/send' },
      values: ['anna.velling@post.example', 'anna@post.example'],
      fillIn: (email: string) => app.getByRole('textbox', { name: texts['login.email'] }).fill(email),
      send: () => press('mobile.routes.selectRegion.continue'),
      confirm: async (email: string) => {
        await expect(seen(app, 'code')).toBeVisible();
        await seen(app, 'code').fill((await server.mail(email))[0]?.code ?? '');
        await seen(app, 'my-profile').click();
      },
    },
  ] as const;
  for (const { row, route, values, fillIn, send, confirm } of changes) {
    await server.fail({ ...route, message: 'Not today.' });
    for (const value of values) {
      await pressFor(seen(app, row), app.getByRole('radio').or(app.getByRole('textbox')).first());
      await fillIn(value);
      await send();
      if (value === values[0]) {
        await expect(app.getByText('Not today.')).toBeVisible();
        await send();
      }
      await confirm(value);
      await expect(seen(app, row)).toContainText(value);
    }
  }
});

test('somebody who forgot the password sets a new one and only has to send the form', async ({ app, server }) => {
  const say = (id: keyof typeof mongolian) => mongolian[id];
  await app.getByRole('link', { name: say('mobile.routes.login'), exact: true }).click();
  await app.getByRole('link', { name: say('login.forgot') }).click();
  const email = app.getByRole('textbox', { name: say('login.email'), exact: true }).filter({ visible: true });
  await email.fill('anna');
  await app.keyboard.press('Enter');
  await expect(app.getByText(say('password_send.error'))).toBeVisible();
  await email.fill('anna@post.example');
  await app.keyboard.press('Enter');
  await expect(seen(app, 'code')).toBeVisible();
  await seen(app, 'code').fill((await server.mail('anna@post.example'))[0]?.code ?? '');
  await app.keyboard.type('harbour-lamp-8');
  await app.keyboard.press('Enter');

  await app.getByRole('button', { name: say('mobile.routes.login.log_me_in'), exact: true }).click();
  await expect(seen(app, 'my-profile')).toBeVisible();
});

test('who rejects the terms is signed out, and who accepts them is not asked again', async ({ app, server }) => {
  await server.config({ EnableCustomTermsOfService: 'true', CustomTermsOfServiceId: 'terms' });
  await server.fail({ method: 'GET', path: '/terms_of_service' });
  await signIn(app);
  await app.getByRole('button', { name: texts['mobile.failed_network_action.retry'] }).last().click();
  await expect(app.getByText('Be kind, tell the truth')).toBeVisible();
  await app.goBack();
  await app.getByTestId('button-reject-terms-of-service').click();
  await app.getByTestId('alert').getByRole('button').click();
  await expect(app.getByRole('link', { name: mongolian['mobile.routes.login'], exact: true })).toBeVisible();
  expect(await server.as<UserRecord>('anna', 'GET', '/users/me')).toMatchObject({ terms_of_service_id: '' });

  await signIn(app);
  await app.getByTestId('button-accept-terms-of-service').click();
  await expect(app.getByText('Be kind, tell the truth')).toHaveCount(0);
});

test('signing out asks first when it would take away what nobody has got yet', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await seen(app, 'message-input').fill('Half a thought');
  await seen(app, 'back').click();
  await pressFor(seen(app, 'back'), seen(app, 'my-profile'));
  await seen(app, 'my-profile').click();
  const logout = seen(app, 'own-profile').getByText(texts['sidebar_right_menu.logout'], { exact: true });
  await logout.click();
  await expect(app.getByTestId('alert')).toContainText('Half a thought');
  await app.getByRole('button', { name: texts['mobile.post.cancel'], exact: true }).click();
  await pressFor(logout, app.getByTestId('alert'));
  await app.getByTestId('alert').getByRole('button', { name: texts['navbar_dropdown.logout'], exact: true }).click();
  await expect(app.getByText(mongolian['mobile.routes.register'], { exact: true })).toBeVisible();
});

import { sid } from '../server/ids';
import { attachment, bulletins, dialogs } from '../server/seed/texts';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { openChannel, seen, signIn, write } from './helpers';

test('a command opens its dialog, which keeps what was filled in until it is accepted', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await seen(app, 'message-input').click();
  // The next letter asks again.
  await server.fail({ method: 'GET', path: `/teams/${sid('team', 'commons')}/commands/autocomplete`, status: 500 });
  const failed = app.waitForResponse((response) => response.status() === 500);
  await app.keyboard.type('/');
  await (await failed).finished();
  await app.keyboard.type('for');
  await expect(seen(app, 'suggestion')).toContainText('/form');
  await app.keyboard.press('Enter');
  await expect(seen(app, 'message-input')).toHaveValue('/form ');
  await seen(app, 'send-message').click();

  const submit = app.getByRole('button', { name: dialogs.form.submit });
  const field = (name: string) => seen(app, `dialog-${name}`);
  await expect(field('what')).toBeVisible();
  await submit.click();
  await expect(field('what').getByRole('alert')).toBeVisible();
  await expect(field('phone').getByRole('alert')).toHaveCount(0);

  await field('what').getByRole('textbox').fill('A chair');
  await field('email').getByRole('textbox').fill('no@post.example');
  await field('count').getByRole('textbox').fill('12 or so');
  await expect(field('count').getByRole('textbox')).toHaveValue('12');
  await field('size').getByTestId('autocomplete-selector').click();
  await app.getByRole('button', { name: 'Two', exact: true }).click();
  await expect(field('size')).toContainText('Two');
  await field('colour').getByRole('radio', { name: 'Three' }).click();
  await field('hurry').getByRole('switch').click();

  await server.fail({ method: 'POST', path: '/actions/dialogs/submit', status: 500, message: 'Out of order.' });
  await submit.click();
  await expect(app.getByText('Out of order.')).toBeVisible();
  await submit.click();
  await expect(field('email').getByRole('alert')).toHaveText(dialogs.refusedField);

  await field('email').getByRole('textbox').fill('anna@post.example');
  const sent = app.waitForRequest((request) => request.url().endsWith('/actions/dialogs/submit'));
  await submit.click();
  expect((await sent).postDataJSON().submission).toMatchObject({
    what: 'A chair',
    email: 'anna@post.example',
    count: 12,
    size: 'two',
    colour: 'three',
    hurry: 'true',
    helper: null,
  });
  await expect(field('what')).toHaveCount(0);

  await write(app, '/confirm');
  await expect(app.getByText(dialogs.confirm.title)).toBeVisible();
  const cancelled = app.waitForRequest((request) => request.url().endsWith('/actions/dialogs/submit'));
  await app.getByRole('button', { name: en['mobile.alert_dialog.alertCancel'] }).click();
  expect((await cancelled).postDataJSON()).toMatchObject({ callback_id: 'confirm', cancelled: true });
});

test('a form opens over the bulletin that it was asked for under, once, and hears that it was closed', async ({
  app,
}) => {
  await signIn(app);
  await app.getByText(bulletins['salary-talk']?.title ?? '').click();
  await seen(app, 'comment-input').fill('/form');
  await seen(app, 'comment-send').click();
  await expect(seen(app, 'dialog-what')).toBeVisible();
  const closed = app.waitForRequest((request) => request.url().endsWith('/actions/dialogs/submit'));
  await seen(app, 'button-close-dialog').click();
  expect((await closed).postDataJSON()).toMatchObject({ callback_id: 'form', cancelled: true });
  await seen(app, 'back').click();
  await expect(seen(app, 'tab-0')).toBeVisible();
  await expect(seen(app, 'dialog-what')).toHaveCount(0);
});

test('the menu of a message sends what was chosen', async ({ app, server }) => {
  const options = [{ text: 'Medium', value: 'medium' }];
  const actions = [{ id: 'size', name: attachment.size, type: 'select', options }];
  const channel_id = sid('chan', 'commons random');
  await server.as('ben', 'POST', '/posts', { channel_id, message: 'T-shirts', props: { attachments: [{ actions }] } });
  await signIn(app);
  await openChannel(app, 'Random');
  const chosen = app.waitForRequest((request) => request.url().includes('/actions/'));
  await seen(app, 'autocomplete-selector').filter({ hasText: attachment.size }).click();
  await app.getByText('Medium', { exact: true }).last().click();
  expect((await chosen).postDataJSON()).toMatchObject({ selected_option: 'medium' });
  await expect(app.getByText(attachment.picked('medium'))).toBeVisible();
});

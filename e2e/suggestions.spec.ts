import { sid } from '../server/ids';
import { expect, test } from './fixtures';
import { openChannel, seen, signIn } from './helpers';

const AUTOCOMPLETE = '/users/autocomplete';
const CHANNELS = `/teams/${sid('team', 'commons')}/channels/search_autocomplete`;

test('names, channels and emoji are completed by key and by hand, and what follows them stays', async ({
  app,
  server,
}) => {
  await signIn(app);
  await openChannel(app, 'Random');
  const input = seen(app, 'message-input');
  const suggestions = seen(app, 'suggestion');
  await input.click();

  await app.keyboard.type('Ask @orri there');
  for (const _ of ' there') await app.keyboard.press('ArrowLeft');
  await expect(suggestions).toHaveText(/@ben/);
  await app.keyboard.press('Enter');
  await expect(input).toHaveValue('Ask @ben  there');
  await expect(suggestions).toHaveCount(0);

  // Without an answer there is still what the device knows.
  for (const path of [AUTOCOMPLETE, CHANNELS, '/emoji/autocomplete']) {
    await server.fail({ method: 'GET', path, status: 500, times: 100 });
  }

  // The cursor stands behind the name.
  await app.keyboard.type('in ~caf');
  await suggestions.filter({ hasText: 'Cafeteria' }).click();
  await expect(input).toHaveValue('Ask @ben in ~cafeteria  there');
  await expect(input).toBeFocused();
  await app.keyboard.type(':m');
  await expect(suggestions.first()).toContainText(':m');
  await app.keyboard.type('an-heart-m');
  await expect(suggestions.first()).toContainText('man-heart-man');
  await app.keyboard.press('Tab');
  await expect(input).toHaveValue('Ask @ben in ~cafeteria 👨‍❤️‍👨 there');

  // What begins so is meant, not what comes first.
  await input.fill('');
  await app.keyboard.type('@here');
  await expect(seen(app, 'suggestions').getByRole('option', { selected: true })).toContainText('@here');
  await app.keyboard.press('Enter');
  await expect(input).toHaveValue('@here ');

  await input.fill('');
  await app.keyboard.type('@be');
  await expect(suggestions.first()).toContainText('@ben');
  await app.keyboard.press('Escape');
  await expect(suggestions).toHaveCount(0);
  await app.keyboard.press('Enter');
  await expect(input).toHaveValue('@be\n');

  await input.fill('');
  for (const smiley of [':P', ':DD', ':-D']) {
    await app.keyboard.type(`ok ${smiley}`);
    await expect(input).toHaveValue(`ok ${smiley}`);
    await app.keyboard.press('Enter');
    await expect(input).toHaveValue(`ok ${smiley}\n`);
    await input.fill('');
  }
});

test('a row stays under the mouse when the server adds others', async ({ app, server }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  await server.delay({ method: 'GET', path: AUTOCOMPLETE, ms: 2000 });
  const answer = app.waitForResponse((response) => response.url().includes(AUTOCOMPLETE));
  await seen(app, 'message-input').click();
  await app.keyboard.type('@');
  const here = seen(app, 'suggestion').filter({ hasText: '@here' });
  await here.hover();
  const before = await here.boundingBox();
  await (await answer).finished();
  await app.evaluate(() => new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve))));
  expect(await here.boundingBox()).toEqual(before);
  await app.mouse.move(10, 10);
  await expect(seen(app, 'suggestion').filter({ hasText: '@anna' })).toBeVisible();
});

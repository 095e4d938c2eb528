import { sid } from '../server/ids';
import { bulletins, samples } from '../server/seed/texts';
import english from '../src/i18n/catalogues/en.json';
import type { LinkingTesting } from '../src/platform/linking/types';
import { expect, test } from './fixtures';
import { openChannel, pressFor, seen, signIn } from './helpers';

const joinMe = 'Come in, the light is good today.';

test('a link to a message opens it among its neighbours, and from there its channel', async ({ app, server }) => {
  await signIn(app);
  const address = `${server.url}/commons/pl/${sid('post', 'join-me')}`;
  await server.as('ben', 'POST', '/posts', { channel_id: sid('chan', 'commons general'), message: `See ${address}` });
  await openChannel(app, 'General');
  const card = seen(app, 'permalink');

  // The server does not answer at first.
  await server.fail({ method: 'GET', path: '/posts/*/thread', status: 500, times: 5 });
  await app.getByRole('link', { name: address }).click();
  await expect(card.getByTestId('post-list-retry')).toBeVisible();
  await pressFor(card.getByTestId('post-list-retry'), card.getByText(joinMe));
  await app.keyboard.press('Escape');
  await expect(card).toHaveCount(0);
  await expect(seen(app, 'channel-title')).toContainText('General');

  await app.getByRole('link', { name: address }).click();
  await card.getByTestId('permalink-jump').click();
  await expect(seen(app, 'channel-title')).toContainText('Photo Club');
  await expect(seen(app, 'post').getByText(joinMe)).toBeVisible();
});

test('links from outside lead to messages and bulletins, and say when there is nothing to see', async ({
  app,
  server,
}) => {
  await signIn(app);
  const device = await app.evaluateHandle<{ linking: LinkingTesting }>('platformTesting');
  const follow = (id: string) =>
    device.evaluate(({ linking }, url) => linking.receive(url), `${server.url}/commons/pl/${id}`);
  const card = seen(app, 'permalink');

  await follow(sid('post', 'thread'));
  await expect(card.getByText(samples.thread).first()).toBeInViewport();
  // The open card goes on to the next one.
  await follow(sid('post', 'first-week'));
  await expect(card.getByText(bulletins['first-week']?.title ?? '')).toBeInViewport();
  await follow('gone'.padEnd(26, 'x'));
  await expect(card.getByText(english['permalink.error.access'])).toBeVisible();
  await card.getByTestId('card-close').click();
  await expect(card).toHaveCount(0);

  // An answer begins in the channel of the message.
  await follow(sid('post', 'thread'));
  await card.getByTestId('post').filter({ hasText: samples.thread }).first().focus();
  await app.keyboard.press('Enter');
  await seen(app, 'post-option-reply').click();
  await expect(seen(app, 'channel-title')).toContainText('Samples');
  await expect(seen(app, 'cancel-reply')).toBeVisible();
  await expect(seen(app, 'message-input')).toBeFocused();
});

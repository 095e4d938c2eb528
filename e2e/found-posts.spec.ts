import type { Route } from '@playwright/test';
import { sid } from '../server/ids';
import { samples } from '../server/seed/texts';
import english from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { openChannel, openScreen, seen, signIn } from './helpers';

test('what is pinned is found through its channel, answers too, and leads to its place', async ({ app, server }) => {
  await server.changeRecord('post', sid('post', 'thread1'), { is_pinned: true });
  await signIn(app);
  await openChannel(app, 'Samples');
  await seen(app, 'channel-title').click();
  await server.fail({ method: 'GET', path: '/channels/*/pinned' });
  await app.getByText(english['channel_header.pinnedPosts']).click();
  await app.getByRole('button', { name: english['mobile.failed_network_action.retry'] }).click();
  const found = seen(app, 'found-posts');
  await expect(found.getByText(samples.pinned)).toBeVisible();
  await found.getByText('At the harbour.').click();
  const card = seen(app, 'permalink');
  await expect(card.getByText(samples.thread).first()).toBeVisible();
  await card.getByTestId('permalink-jump').click();
  await expect(seen(app, 'channel-title')).toContainText('Samples');
});

test('marked messages and mentions are listed with their channels, and lead there', async ({ app, server }) => {
  const testing = await signIn(app);
  await openScreen(app, 'FlaggedPosts');
  await expect(seen(app, 'found-posts')).toContainText(`Samples`);
  await expect(seen(app, 'found-posts').getByText(samples.flagged)).toBeVisible();
  await app.goBack();
  // The first try fails late: a new connection has led to a second one by then.
  let fail = () => {};
  const keep = (route: Route) => {
    fail = () => void route.abort();
  };
  await app.route('**/posts/search', keep, { times: 1 });
  const asked = app.waitForRequest('**/posts/search');
  await openScreen(app, 'RecentMentions');
  await asked;
  await server.socket('anna', 'drop');
  const mention = seen(app, 'found-posts').getByRole('article').filter({ hasText: '@anna could you have a look' });
  await expect(mention).toBeVisible();
  fail();
  // A search in between takes nothing from the list.
  await testing.evaluate(({ navigation }) => navigation.showSearchModal('#nothing'));
  await expect(app.getByText(english['mobile.placeholder.topic.title']).first()).toBeVisible();
  await seen(app, 'close-search').click();
  await mention.getByText('General', { exact: true }).click();
  await expect(seen(app, 'channel-title')).toContainText('General');
});

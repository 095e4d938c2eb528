import { sid } from '../server/ids';
import { bulletins, channels } from '../server/seed/texts';
import en from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { openChannel, seen, signIn } from './helpers';

const SEARCH_TAB = 2;
const payTopic = `topic-${sid('chan', 'commons pay')}`;

test('one search finds companies, topics and bulletins, and keeps its place', async ({ app, server }) => {
  const testing = await signIn(app);
  await testing.evaluate(({ navigation }, tab) => navigation.switchTab(tab), SEARCH_TAB);
  const field = seen(app, 'search-input');

  // Nothing is searched for while one types.
  await field.pressSequentially('pay');
  await expect(app.getByText(en['mobile.placeholder.search.title'])).toBeVisible();
  await field.press('Enter');
  await expect(app.getByText(en['mobile.placeholder.company.title'])).toBeVisible();
  await expect(seen(app, payTopic)).toHaveCount(1);
  const found = seen(app, `bulletin-${sid('post', 'salary-talk')}`);
  await found.getByText(bulletins['salary-talk']?.title ?? '').click();
  await expect(seen(app, 'comment-input')).toBeVisible();

  // Another search over the thread does not take the place of the first one.
  await testing.evaluate(({ navigation }) => navigation.showSearchModal('#nothing'));
  await expect(app.getByText(en['mobile.placeholder.topic.title']).first()).toBeVisible();
  await seen(app, 'close-search').click();
  await expect(seen(app, 'comment-input')).toBeVisible();
  await app.goBack();
  await expect(field).toHaveValue('pay ');
  await expect(found).toBeVisible();
  // The topic stands close above the author's company, which has a page too.
  await found.getByText(channels.pay?.title ?? '').click();
  await expect(app.getByRole('heading', { name: channels.pay?.title })).toBeVisible();
  await seen(app, 'cover-back').click();
  await expect(app.getByTestId('cover-back')).toHaveCount(0);

  // What failed says so, and is asked for again.
  await server.fail({ method: 'POST', path: '/teams/*/posts/search', status: 500, times: 1 });
  await field.fill('tarnvik');
  // Half a second after the first search, a quick machine's second one counts as a double tap.
  await expect(async () => {
    await field.press('Enter');
    await expect(seen(app, `company-${sid('team', 'tarnvik')}`)).toBeVisible({ timeout: 2000 });
  }).toPass();
  const spoken = seen(app, 'spoken-results');
  await expect(spoken).toContainText(en['mobile.failed_network_action.title']);
  await expect(spoken).toContainText(en['mobile.routes.discovery.companies']);
  await seen(app, 'post-list-retry').click();
  await expect(seen(app, 'post-list-retry')).toHaveCount(0);

  // Back ends the search, and leaves what has been typed since.
  await field.fill('tarnvik freight');
  await app.goBack();
  await expect(field).toHaveValue('tarnvik freight');

  await seen(app, 'search-clear').click();
  await expect(seen(app, 'recent-search')).toContainText(['pay', '#nothing', 'tarnvik']);
  await seen(app, 'recent-search-remove').first().click();
  await expect(seen(app, 'recent-search')).toContainText(['#nothing', 'tarnvik']);
});

test('results that come late take nobody away from what they write elsewhere', async ({ app, server }) => {
  const testing = await signIn(app);
  await openChannel(app, 'General');
  const message = seen(app, 'message-input');
  await expect(message).toBeVisible();
  await testing.evaluate(({ navigation }, tab) => navigation.switchTab(tab), SEARCH_TAB);
  await server.delay({ method: 'POST', path: '/teams/*/posts/search', ms: 3000 });
  const found = app.waitForResponse((response) => response.url().endsWith('/posts/search'));
  await seen(app, 'search-input').fill('pay');
  await seen(app, 'search-input').press('Enter');
  await testing.evaluate(({ navigation }) => navigation.switchTab(0));
  await message.click();
  await found;
  const text = 'I will be there at nine and bring the cake';
  await app.keyboard.type(text, { delay: 20 });
  await expect(message).toHaveValue(text);
});

test('topics show as one follows and leaves them', async ({ app, server }) => {
  const testing = await signIn(app, 'carl');
  await testing.evaluate(({ navigation }, tab) => navigation.switchTab(tab), SEARCH_TAB);
  await seen(app, 'all-topics').click();
  await expect(seen(app, payTopic)).toBeVisible();
  const membership = `/channels/${sid('chan', 'commons pay')}/members`;
  await server.as('carl', 'DELETE', `${membership}/${sid('user', 'carl')}`);
  await expect(seen(app, payTopic)).toHaveCount(0);
  await server.as('carl', 'POST', membership, { user_id: sid('user', 'carl') });
  await seen(app, payTopic).click();
  await expect(seen(app, `bulletin-${sid('post', 'salary-talk')}`)).toBeVisible();
  await seen(app, 'cover-back').click();
  await expect(seen(app, payTopic)).toBeVisible();
});

import { sid } from '../server/ids';
import texts from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { openChannel, seen, signIn } from './helpers';

test('a picture is fetched once for all who show it, and a chosen one stays until it is on the server', async ({
  app,
  server,
}) => {
  const asked: string[] = [];
  app.on('request', (request) => {
    const { pathname, search } = new URL(request.url());
    if (pathname.endsWith('/image')) asked.push(pathname + search);
  });
  const testing = await signIn(app);
  const me = await testing.evaluate(({ store }) => store.getState().entities.users.currentUserId);
  await app.evaluate(() => globalThis.platformTesting?.navigation?.open('Showroom', {}));
  const ownPictures = () => asked.filter((address) => address.includes(me));
  await expect(app.getByTestId('showroom-people')).toBeVisible();
  await expect.poll(ownPictures).toHaveLength(1);

  const chosen = 'data:image/gif;base64,R0lGODlhAQABAAAAACwAAAAAAQABAAA=';
  const pending = () => testing.evaluate(({ store }) => store.getState().views.user.profileImageUri);
  await testing.evaluate(({ store }, imageUri) => {
    store.dispatch({ type: 'SET_PROFILE_IMAGE_URI', imageUri });
  }, chosen);
  expect(await pending()).toBe(chosen);
  await server.changeRecord('user', me, { last_picture_update: Date.now() });
  await testing.evaluate(({ store, actions }) => store.dispatch(actions.users.getMe()));
  await expect.poll(pending).toBe('');
  expect(ownPictures()).toHaveLength(2);
  expect(new Set(asked).size).toBe(asked.length);
});

test('pictures that could not be had come with the connection, those of other sites at once', async ({
  app,
  server,
}) => {
  const picture = { contentType: 'image/gif', body: Buffer.from('R0lGODlhAQABAAAAACwAAAAAAQABAAA=', 'base64') };
  // It can be seen, but the page may not read it.
  await app
    .context()
    .route('http://pictures.example/**', (route) =>
      route.request().resourceType() === 'fetch' ? route.abort() : route.fulfill(picture),
    );
  await server.as('ben', 'POST', '/posts', {
    channel_id: sid('chan', 'commons random'),
    message: '![harbour](http://pictures.example/harbour.gif)',
  });
  const profiles = /\/api\/v4\/users\/\w+\/image/;
  // As a train does until one has signed in to its network.
  await app.route(profiles, (route) => route.fulfill({ contentType: 'text/html', body: '<h1>Welcome on board</h1>' }));
  await signIn(app);
  await openChannel(app, 'Random');
  await expect(app.locator('img[src="http://pictures.example/harbour.gif"]').first()).toBeAttached();

  await app.getByRole('button', { name: 'harbour' }).click();
  await seen(app, 'download-options').click();
  const [tab] = await Promise.all([app.context().waitForEvent('page'), seen(app, 'download').click()]);
  await expect(tab).toHaveURL('http://pictures.example/harbour.gif');
  await tab.close();
  await expect(app.getByText(texts['mobile.downloader.android_failed'])).toHaveCount(0);
  await app.keyboard.press('Escape');
  await expect(seen(app, 'media-pager')).toHaveCount(0);

  await app.evaluate(() => globalThis.platformTesting?.navigation?.open('Showroom', {}));
  const people = app.getByTestId('showroom-people');
  const faces = people.locator('img[src^="blob:"]');
  await expect(people).toBeVisible();
  await expect(faces).toHaveCount(0);
  await app.context().setOffline(true);
  await expect(app.getByText(texts['mobile.offlineIndicator.offline']).first()).toBeAttached();
  await app.unroute(profiles);
  await app.context().setOffline(false);
  await expect(faces.first()).toBeAttached();
});

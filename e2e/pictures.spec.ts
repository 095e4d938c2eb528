import { expect, test } from './fixtures';
import { signIn } from './helpers';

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

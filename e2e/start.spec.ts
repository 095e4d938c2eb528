import type { JSHandle, Page } from '@playwright/test';
import { sid } from '../server/ids';
import { PASSWORD } from '../server/seed/texts';
import type { PostRecord } from '../src/client/records';
import english from '../src/i18n/catalogues/en.json';
import mongolian from '../src/i18n/catalogues/mn.json';
import type { DeviceTesting } from '../src/platform/device/types';
import type { LinkingTesting } from '../src/platform/linking/types';
import type { ManagedConfigTesting } from '../src/platform/managedConfig/types';
import type { StorageModule } from '../src/platform/storage/types';
import { expect, test } from './fixtures';
import {
  appTesting,
  expectStored,
  hold,
  openChannel,
  openScreen,
  prepareDevice,
  readDisk,
  seen,
  signIn,
} from './helpers';

type Device = { device: DeviceTesting; linking: LinkingTesting; managedConfig: ManagedConfigTesting };

const deviceOf = (page: Page): Promise<JSHandle<Device>> => page.evaluateHandle('platformTesting');
const deepLink = (page: Page) => page.evaluate(() => globalThis.appTesting?.store.getState().views.root.deepLinkURL);

test('the first start opens the welcome screen, or the choice of a server', async ({ page, server }) => {
  for (const [AutoSelectServerUrl, id] of [
    [true, 'mobile.routes.register'],
    [false, 'mobile.routes.selectRegion.continue'],
  ] as const) {
    await server.appConfig({ AutoSelectServerUrl });
    await page.goto(server.url);
    await expect(page.getByText(mongolian[id], { exact: true })).toBeVisible();
  }
});

test('a browser from 2021 can run the app', async ({ page, server }) => {
  await page.addInitScript(() => {
    for (const name of ['at', 'findLast', 'findLastIndex']) Reflect.deleteProperty(Array.prototype, name);
    Reflect.deleteProperty(String.prototype, 'at');
    Reflect.deleteProperty(Object, 'hasOwn');
  });
  await page.goto(server.url);
  await signIn(page);
  await openChannel(page, 'Random');
});

test('the second start shows the tabs at once and loads the session anew', async ({ app, server }) => {
  await signIn(app);
  await server.changeRecord('user', sid('user', 'anna'), { nickname: 'Anna of the harbour' });
  const release = await hold(app, '**/api/v4/users/me');
  await app.reload();
  await expect(app.getByTestId('tab-3')).toBeVisible();
  const nickname = () =>
    app.evaluate(() => {
      const { appTesting: testing } = globalThis;
      return testing?.selectors.users.getCurrentUser(testing.store.getState())?.nickname;
    });
  release();
  await expect.poll(nickname).toBe('Anna of the harbour');

  // When the system builds the screens anew, the app goes on with what it has.
  await app.evaluate(() => globalThis.platformTesting?.navigation?.relaunch());
  await expect(app.getByTestId('tab-0')).toBeVisible();
});

test('icons that could not be had come with the connection, without a wait for the next try', async ({
  page,
  server,
}) => {
  await page.clock.install();
  await page.route('**/*.ttf*', (route) => route.abort());
  await page.goto(server.url);
  await signIn(page);
  const icons = page.getByRole('tab').locator('img');
  const widths = () => icons.evaluateAll((images: HTMLImageElement[]) => images.map((image) => image.naturalWidth));
  await expect.poll(widths).toEqual([1, 1, 1, 1]);
  await page.clock.runFor(5000);
  await page.clock.pauseAt(Date.now() + 60_000);
  await page.unroute('**/*.ttf*');
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await expect.poll(widths).toEqual([48, 48, 48, 48]);
});

test('a session that could not be loaded at the start is asked for again', async ({ app, server }) => {
  await signIn(app);
  await app.goto('about:blank');
  const user_id = sid('user', 'anna');
  const preference = { user_id, category: 'display_settings', name: 'use_military_time', value: 'true' };
  await server.as('anna', 'PUT', '/users/me/preferences', [preference]);
  await server.fail({ method: 'GET', path: '/users/me', status: 500 });
  await app.goto(server.url);
  await expect(app.getByTestId('tab-0')).toBeVisible();
  const chosen = () =>
    app.evaluate(() => {
      const { preferences } = globalThis.appTesting?.store.getState().entities ?? {};
      return preferences?.myPreferences['display_settings--use_military_time']?.value;
    });
  await expect.poll(chosen).toBe('true');
  await app.waitForFunction(() => globalThis.appTesting?.store.getState().websocket.connected);
});

test('a link that starts the app, or comes later, waits for the screens', async ({ page, server }) => {
  const [first, second] = [`${server.url}/commons/pl/first`, `${server.url}/commons/pl/second`];
  await prepareDevice(page, { linking: { initialUrl: first } });
  await page.goto(server.url);
  await appTesting(page);
  await expect.poll(() => deepLink(page)).toBe(first);
  await (await deviceOf(page)).evaluate(({ linking }, url) => linking.receive(url), second);
  expect(await deepLink(page)).toBe(second);
});

test('a notification that starts the app is told on the first screen', async ({ app, server }) => {
  const payload = {
    type: 'message',
    channel_id: sid('chan', 'commons general'),
    channel_name: 'General',
    message: 'The ferry leaves at nine',
  };
  await signIn(app);
  await expectStored(app, payload.channel_id);
  // The app was ended before it had written who signed in. The page for shares only reads, so nothing changes that.
  await app.goto('/share');
  const storage: JSHandle<StorageModule> = await app.evaluateHandle('platformTesting.storage');
  const { entities, ...rest } = await readDisk(app);
  const forgotten = { ...rest, entities: { ...entities, users: { ...entities?.users, currentUserId: '' } } };
  await storage.evaluate(async (module, state) => (await module.openSecureStore()).setMap('root', state), forgotten);
  await server.delay({ method: 'GET', path: '/users/me', ms: 1000 });
  await prepareDevice(app, { push: { initial: payload } });
  // It shows for three seconds only.
  await app.goto(server.url, { waitUntil: 'commit' });
  await expect(app.getByText(payload.message)).toBeVisible();
  await expect(app.getByTestId('tab-0')).toBeVisible();
});

test('a new version takes the place of the old one, and not of what is being written', async ({ app, server }) => {
  const gone = (files: string) => app.route(files, (route) => route.fulfill({ status: 404 }));
  const field = (id: 'login.email' | 'login.password') => app.getByRole('textbox', { name: mongolian[id] });
  await app.getByRole('link', { name: mongolian['mobile.routes.login'] }).click();
  await field('login.email').fill('anna');
  await gone('**/_expo/**');
  await app.route(`${server.url}/`, async (route) => {
    if (route.request().isNavigationRequest()) {
      await app.unroute('**/_expo/**');
      return route.continue();
    }
    const page = await (await route.fetch()).text();
    return route.fulfill({ contentType: 'text/html', body: page.replace('/index-', `/index-${Date.now()}`) });
  });
  await gone('**/management-screens-*');
  await field('login.password').fill(PASSWORD);
  await field('login.password').press('Enter');
  await seen(app, 'create-bulletin').waitFor();
  await openScreen(app, 'EditPost', { post: await server.record<PostRecord>('post', sid('post', 'my-question')) });
  const message = seen(app, 'edit-message');
  await message.fill('Who has started over?');
  await openScreen(app, 'MoreChannels');
  await expect(app.getByTestId('alert')).toContainText(english['mobile.client_upgrade.listener.message']);
  await app.getByTestId('alert-button-0').click();
  await expect(message).toHaveValue('Who has started over?');
  // The app goes on asking for the missing screen.
  await app.unrouteAll({ behavior: 'ignoreErrors' });
});

test('a changed server configuration arrives while the app is open', async ({ app, server }) => {
  const testing = await signIn(app);
  await app.waitForFunction(() => globalThis.appTesting?.store.getState().websocket.connected);
  await server.config({ SiteName: 'Harbour' });
  await expect
    .poll(() => testing.evaluate(({ store, selectors }) => selectors.general.getConfig(store.getState()).SiteName))
    .toBe('Harbour');
});

test('another language changes the texts and keeps what the screens hold', async ({ app }) => {
  const testing = await signIn(app);
  const speak = (language: string) =>
    testing.evaluate(async ({ store, actions }, value) => {
      const user_id = store.getState().entities.users.currentUserId;
      const preference = { category: 'language_settings', name: user_id, user_id, value };
      await store.dispatch(actions.preferences.savePreferences(user_id, [preference]));
    }, language);
  await speak('en');
  await app.evaluate(() => globalThis.platformTesting?.navigation?.open('Login'));
  const button = app.getByRole('button', { name: english['mobile.routes.login.log_me_in'], exact: true });
  await expect(button).toBeVisible();
  const field = app.getByRole('textbox').first();
  await field.fill('half a name');
  await speak('ja');
  await expect(button).toHaveCount(0);
  await expect(field).toHaveValue('half a name');
});

/** The app goes to the background and comes back, so many seconds later by its own clock. */
const leaveFor = async (page: Page, seconds: number) =>
  (await deviceOf(page)).evaluate(({ device }, time) => {
    device.setAppState('background');
    const now = Date.now;
    Date.now = () => now() + time * 1000;
    device.setAppState('active');
  }, seconds);

test('a managed device must have a lock, and its owner opens it again after a while away', async ({ page, server }) => {
  await prepareDevice(page, { managedConfig: { config: { inAppPinCode: 'true', vendor: 'Quillmere' } } });
  await page.goto(server.url);
  await appTesting(page);
  const phone = await deviceOf(page);
  await phone.evaluate(({ managedConfig }) => managedConfig.device({ authenticates: false }));
  await leaveFor(page, 3);
  await phone.evaluate(({ managedConfig }) => managedConfig.device({ secure: false }));
  await leaveFor(page, 3);
  await expect(page.getByText('Quillmere')).toBeVisible();

  await page.reload();
  await appTesting(page);
  await (await deviceOf(page)).evaluate(({ managedConfig }) => managedConfig.device({ authenticates: false }));
  await leaveFor(page, 6);
  await page.waitForURL('about:blank');
});

test('a device that cannot be read gives the app another try', async ({ page, server }) => {
  await page.addInitScript(() => {
    const { open } = IDBFactory.prototype;
    Object.assign(globalThis, { brokenDisk: true });
    IDBFactory.prototype.open = function (...names) {
      if ('brokenDisk' in globalThis) throw new Error('The disk is broken');
      return open.apply(this, names);
    };
  });
  await page.goto(server.url);
  const retry = page.getByRole('button', { name: english['mobile.post.failed_retry'] });
  await retry.click();
  await expect(retry).toBeVisible();
  await page.evaluate(() => Reflect.deleteProperty(globalThis, 'brokenDisk'));
  await retry.click();
  await expect(page.getByText(mongolian['mobile.routes.register'], { exact: true })).toBeVisible();
});

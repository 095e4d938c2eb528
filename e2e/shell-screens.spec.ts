import type { Locator, Page } from '@playwright/test';
import { sid } from '../server/ids';
import texts from '../src/i18n/catalogues/en.json';
import type { DeviceTesting } from '../src/platform/device/types';
import type { HotUpdateTesting, PackageSet } from '../src/platform/hotUpdate/types';
import { expect, test } from './fixtures';
import { expectStored, prepareDevice, readDisk, seen, signIn } from './helpers';

const open = (page: Page, name: string, passProps = {}) =>
  page.evaluate(([screen, props]) => globalThis.platformTesting?.navigation?.open(screen, props), [
    name,
    passProps,
  ] as const);

const showOverlay = (page: Page, name: string, passProps = {}) =>
  page.evaluate(
    ([screen, props]) =>
      globalThis.platformTesting?.navigation?.commands.showOverlay({
        id: screen,
        name: screen,
        passProps: props,
        options: { overlay: { interceptTouchOutside: false } },
      }),
    [name, passProps] as const,
  );

test('the About screen names the app, its server and the legal pages that the server has', async ({ app, server }) => {
  await server.config({ Version: '5.31.0', BuildNumber: 'harbour', PrivacyPolicyLink: '' });
  await signIn(app);
  await open(app, 'About');
  await expect(app.getByText('Server Version: 5.31.0 (Build harbour)')).toBeVisible();
  await expect(app.getByText(texts['mobile.tos_link'], { exact: true })).toBeVisible();
  await expect(app.getByText(texts['mobile.privacy_link'], { exact: true })).toHaveCount(0);
});

test('a newer version is found when asked for, and fetched from the store', async ({ app, server }) => {
  await server.config({ AndroidLatestVersion: '2.0.0' });
  await signIn(app);
  await open(app, 'ClientUpgrade', { userCheckedForUpgrade: true });
  await expect(app.getByText(texts['mobile.client_upgrade.must_upgrade_title'])).toBeVisible();
  await expect(app.getByText('Latest Version: 2.0.0')).toBeVisible();
  const store = app.waitForEvent('popup');
  await app.getByRole('button', { name: texts['mobile.client_upgrade.upgrade'], exact: true }).click();
  expect((await store).url()).toBe(`${server.url}/pages/store.html`);

  await showOverlay(app, 'ClientUpgradeListener');
  await expect(app.getByText('Download new version of Zarn')).toBeVisible();
});

test('an update that waits on the phone is offered until it runs', async ({ app }) => {
  await signIn(app);
  const phone = await app.evaluateHandle<{ device: DeviceTesting; hotUpdate: HotUpdateTesting }>('platformTesting');
  const find = (packages: PackageSet) =>
    phone.evaluate(({ device, hotUpdate }, found) => {
      hotUpdate.setPackages(found);
      device.setAppState('background');
      device.setAppState('active');
    }, packages);
  const update = { appVersion: '1.0.0', label: 'v12', isPending: true };
  await find({ pending: update });
  await open(app, 'ClientUpgrade', { userCheckedForUpgrade: true });
  await expect(app.getByText(texts['mobile.client_upgrade.can_upgrade_title'])).toBeVisible();
  await expect(app.getByText('Latest Version: 1.0.0-12')).toBeVisible();
  await find({ running: { ...update, isPending: false } });
  await expect(app.getByText(texts['mobile.client_upgrade.no_upgrade_title'])).toBeVisible();
  await expect(app.getByText('Your Version: 1.0.0-12')).toBeVisible();
  await find({});
  await expect(app.getByText('Your Version: 1.0.0', { exact: true })).toBeVisible();
});

test('an upgrade that is not required can wait until after the sign-in', async ({ page, server }) => {
  await server.config({ AndroidLatestVersion: '2.0.0' });
  await server.appConfig({
    AutoSelectServerUrl: false,
    EnableMobileClientUpgrade: true,
    EnableForceMobileClientUpgrade: false,
  });
  await page.goto(server.url);
  await page.getByRole('radio', { name: 'Mongolia' }).click();
  await page.getByRole('button').last().click();
  await expect(page.getByText(texts['mobile.client_upgrade.can_upgrade_title'])).toBeVisible();
  await page.getByRole('button', { name: texts['mobile.client_upgrade.close'] }).click();
  await expect(page.getByTestId('screen-CreateAccount')).toBeVisible();
});

test('the banner of a notification opens its channel', async ({ app }) => {
  await signIn(app);
  const channel_id = sid('chan', 'commons general');
  const data = { channel_id, sender_id: sid('user', 'ben') };
  await open(app, 'About');
  await showOverlay(app, 'Notification', { notification: { message: 'Ben: The ferry is late', data } });
  await app.getByText('Ben The ferry is late').click();
  await expect(seen(app, 'channel-title')).toContainText('General');
  await seen(app, 'back').click();
  await expect(app.getByTestId('screen-About')).toBeVisible();
});

test('what stands at the bottom leaves the phone its own bar, and no more', async ({ page, server }) => {
  const bars = { top: 24, bottom: 48 };
  await (await page.context().newCDPSession(page)).send('Emulation.setSafeAreaInsetsOverride', { insets: bars });
  await prepareDevice(page, { device: { insets: bars } });
  await page.goto(server.url);
  await signIn(page);
  const roomBelow = async (control: Locator) => {
    const { y = 0, height = 0 } = (await control.boundingBox()) ?? {};
    return 844 - y - height;
  };
  await seen(page, /^bulletin-[a-z0-9]{26}$/)
    .first()
    .click();
  await expect.poll(() => roomBelow(seen(page, 'comment-send'))).toBe(bars.bottom);
  await open(page, 'ChangeLanguage');
  const change = page.getByRole('button', { name: texts['mobile.change'], exact: true });
  await expect.poll(() => roomBelow(change)).toBe(bars.bottom + 16);
});

test('a relaunch after a crash keeps nothing stored that may have caused it', async ({ app }) => {
  const testing = await signIn(app);
  await testing.evaluate(({ store }) => store.dispatch({ type: 'ANNOUNCEMENT_BANNER', data: 'The broken notice' }));
  await expectStored(app, 'The broken notice');
  await app.evaluate(() => {
    document.getElementById('root')?.replaceChildren();
    setTimeout(() => {
      throw new Error('The notice cannot be drawn');
    });
  });
  await app.getByRole('button', { name: texts['mobile.error_handler.button'] }).click();
  await expect(app.getByTestId('tab-0')).toBeVisible();
  expect(JSON.stringify(await readDisk(app))).not.toContain('The broken notice');
});

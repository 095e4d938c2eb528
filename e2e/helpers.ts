import { type Browser, expect, type JSHandle, type Locator, type Page } from '@playwright/test';
import { PASSWORD } from '../server/seed/texts';
import type { ScreenName, ScreenProps } from '../src/app/screens';
import type { AppTesting } from '../src/app/testing';
import texts from '../src/i18n/catalogues/en.json';
import type { StorageModule } from '../src/platform/storage/types';
import type { PartialState } from '../src/store/state';

/** The app's own store, client, actions and selectors, in a page that shows its first screen. */
export async function appTesting(page: Page): Promise<JSHandle<AppTesting>> {
  await page.waitForFunction(
    () => 'appTesting' in globalThis && (globalThis.platformTesting?.navigation?.ids().length ?? 0) > 0,
  );
  return page.evaluateHandle('appTesting');
}

/** Signs in past the sign-in screen; the four tabs are open afterwards. */
export async function signIn(page: Page, username = 'anna'): Promise<JSHandle<AppTesting>> {
  const testing = await appTesting(page);
  await testing.evaluate((app, [name, password]) => app.signIn(name, password), [username, PASSWORD] as const);
  return testing;
}

/** What the modules of the platform layer find when the next page loads, by module name. */
export async function prepareDevice(page: Page, device: Record<string, object>): Promise<void> {
  await page.addInitScript((text) => sessionStorage.setItem('platformTesting', text), JSON.stringify(device));
}

/** Puts the feed of the board into another order. */
export async function sortBy(page: Page, order: 'post.sort_by.hot' | 'post.sort_by.recent'): Promise<void> {
  await page.getByTestId('feed-sort').filter({ visible: true }).click();
  await page.getByRole('button', { name: texts[order] }).last().click();
}

/** Covered screens stay in the page, hidden. */
export const seen = (page: Page, testId: string | RegExp): Locator =>
  page.getByTestId(testId).filter({ visible: true });

/** Somebody else in a browser of their own, signed in. Close it with `page.context().close()`. */
export async function secondPerson(browser: Browser, url: string, username = 'ben'): Promise<Page> {
  const page = await (await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'en-US' })).newPage();
  await page.goto(url);
  await signIn(page, username);
  return page;
}

/** Presses until what it leads to is there: soon after a press, and a way back, the next one counts as a double tap. */
export async function pressFor(control: Locator, shown: Locator): Promise<void> {
  await expect(async () => {
    if (!(await shown.isVisible())) await control.click({ timeout: 1000 });
    await expect(shown).toBeVisible({ timeout: 1000 });
  }).toPass();
}

/** From the board through the list of conversations, as a person would. */
export async function openChannel(page: Page, name: string): Promise<void> {
  await seen(page, 'open-chat').click();
  await page.getByTestId('conversations').getByText(name, { exact: true }).first().click();
  await expect(seen(page, 'channel-title')).toContainText(name);
}

/** From one channel back to the list and into another. */
export async function changeChannel(page: Page, name: string): Promise<void> {
  await seen(page, 'back').click();
  const row = page.getByTestId('conversations').getByText(name, { exact: true }).first();
  await pressFor(row, seen(page, 'channel-title').filter({ hasText: name }));
}

/** Sends a message in the channel that is open. */
export async function write(page: Page, text: string): Promise<void> {
  await seen(page, 'message-input').fill(text);
  await seen(page, 'send-message').click();
}

/** Opens a screen by its name, for those that no other screen leads to yet. */
export async function openScreen<Name extends ScreenName>(
  page: Page,
  name: Name,
  passProps?: ScreenProps<Name>,
  title = '',
): Promise<void> {
  const testing = await appTesting(page);
  const inputs: [ScreenName, string, object?] = [name, title, passProps];
  // They were checked against the screen above, which the names of all screens together do not allow any more.
  await testing.evaluate(({ navigation }, values) => Reflect.apply(navigation.goToScreen, undefined, values), inputs);
}

/** The state as it stands on disk. */
export async function readDisk(page: Page): Promise<PartialState> {
  const storage: JSHandle<StorageModule> = await page.evaluateHandle('platformTesting.storage');
  return storage.evaluate(async ({ openSecureStore }) => (await (await openSecureStore()).getMap('root')) ?? {});
}

/** Waits until the next start would find this text. */
export async function expectStored(page: Page, text: string): Promise<void> {
  const isStored = async () => JSON.stringify(await readDisk(page)).includes(text);
  await expect.poll(isStored, `"${text}" has not been stored`).toBe(true);
}

/** Picks the post in the middle of a list and tells, whenever it is asked, how far down the page that one stands. */
export async function followPost(list: Locator): Promise<() => Promise<number>> {
  const post = await list.evaluateHandle(async (element) => {
    // The last turn of the wheel may not be drawn yet.
    for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame);
    const middle = element.getBoundingClientRect().y + element.clientHeight / 2;
    const posts = [...element.querySelectorAll('[data-testid=post]')];
    const distance = (row: Element) => Math.abs(row.getBoundingClientRect().y - middle);
    return posts.sort((a, b) => distance(a) - distance(b))[0];
  });
  return async () => (await post.asElement()?.boundingBox())?.y ?? Number.NaN;
}

/**
 * Holds these calls back from the server until the function that it answers is called. The app gives up on them after
 * five seconds.
 */
export async function hold(page: Page, url: string): Promise<() => void> {
  let release = () => {};
  const released = new Promise<void>((done) => {
    release = done;
  });
  await page.route(url, async (route) => {
    await released;
    await route.fallback();
  });
  return release;
}

type PickedFile = { name: string; mimeType: string; buffer: Buffer };

/** Answers the file chooser that `open` brings up. */
export async function pickFiles(page: Page, open: () => Promise<unknown>, files: PickedFile[]): Promise<void> {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), open()]);
  await chooser.setFiles(files);
}

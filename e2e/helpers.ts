import type { JSHandle, Page } from '@playwright/test';
import { PASSWORD } from '../server/seed/texts';
import type { AppTesting } from '../src/app/testing';
import texts from '../src/i18n/catalogues/en.json';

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

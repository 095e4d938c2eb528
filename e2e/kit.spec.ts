import type { Page } from '@playwright/test';
import { expect, test } from './fixtures';
import { seen, signIn } from './helpers';

async function openShowroom(page: Page): Promise<void> {
  await page.evaluate(() => globalThis.platformTesting?.navigation?.open('Showroom', {}));
  await expect(page.getByTestId('showroom')).toBeVisible();
}

const chosen = (page: Page) => page.getByText('chosen:');

test('every control has a name, can be reached by keyboard and is large enough to hit', async ({ app }) => {
  await openShowroom(app);
  const faults = await app.getByTestId('showroom').evaluate((showroom) =>
    [...showroom.querySelectorAll('[role=button], [role=radio], [role=checkbox], input')].flatMap((control) => {
      // A link in a sentence is as high as its line.
      if (control.parentElement?.hasAttribute('dir')) return [];
      const name = control.getAttribute('aria-label') || control.textContent;
      const areas = [control, ...control.children].map((part) => part.getBoundingClientRect());
      const width = Math.max(...areas.map((area) => area.width));
      const height = Math.max(...areas.map((area) => area.height));
      const isDisabled = control.getAttribute('aria-disabled') === 'true';
      const isReachable = isDisabled || (control instanceof HTMLElement && control.tabIndex === 0);
      return name && isReachable && width >= 44 && height >= 44 ? [] : [`${name} ${width} by ${height}`];
    }),
  );
  expect(faults).toEqual([]);

  const dark = app.getByRole('radio', { name: 'dark' });
  await dark.focus();
  await app.keyboard.press('Space');
  await expect(dark).toBeChecked();
});

test('the options sheet tells what was chosen, by keyboard too', async ({ app }) => {
  await openShowroom(app);
  const open = app.getByTestId('showroom-open-options');
  const option = app.getByRole('button', { name: 'Copy link' });
  await open.click();
  await expect(app.getByRole('button', { name: 'Copy text' })).toBeFocused();
  await app.keyboard.press('Tab');
  await app.keyboard.press('Enter');
  await expect(chosen(app)).toHaveText('chosen: Copy link');
  await expect(option).toHaveCount(0);

  await open.click();
  // Nothing takes a press while the sheet slides up.
  await option.hover();
  await app.getByTestId('options-backdrop').click({ position: { x: 5, y: 5 } });
  await expect(option).toHaveCount(0);
  await expect(chosen(app)).toHaveText('chosen: Copy link');
});

test('the panel follows the pointer, stops where it may and closes', async ({ app }) => {
  await openShowroom(app);
  await app.getByTestId('showroom-open-panel').click();
  const first = app.getByRole('button', { name: 'reply-corner-left-regular' }).first();
  const top = async () => Math.round((await first.boundingBox())?.y ?? -1);
  const drag = async (from: number, to: number) => {
    await app.mouse.move(195, from);
    await app.mouse.down();
    await app.mouse.move(195, to, { steps: 8 });
    await app.mouse.up();
  };
  await expect.poll(top).toBe(422);
  await drag(600, 400);
  await expect.poll(top).toBe(44);
  await drag(200, 450);
  await expect.poll(top).toBe(422);
  await drag(500, 800);
  await expect(first).toHaveCount(0);
  // The end of a drag is no press.
  await expect(chosen(app)).toHaveText('chosen: nothing yet');

  // A wheel brings the last row into view, however low the panel stands.
  await app.getByTestId('showroom-open-panel').click();
  await expect.poll(top).toBe(422);
  await app.mouse.move(195, 600);
  await app.mouse.wheel(0, 5000);
  await expect(app.getByRole('button', { name: 'flag-report-regular' }).last()).toBeInViewport({ ratio: 1 });
  await app.getByRole('button', { name: 'pin-regular' }).last().click();
  await expect(chosen(app)).toHaveText('chosen: pin-regular');
});

test('the search bar stays in search mode until the user cancels', async ({ app }) => {
  await openShowroom(app);
  const field = app.getByRole('textbox', { name: 'Search' }).first();
  const cancel = app.getByTestId('search-cancel');
  await field.fill('harbour');
  await app.getByRole('textbox', { name: 'Email' }).focus();
  await expect(cancel).toBeVisible();
  await app.getByTestId('search-clear').click();
  await expect(field).toHaveValue('');
  await field.fill('quay');
  await cancel.click();
  await expect(cancel).toHaveCount(0);
  await expect(field).toHaveValue('');
});

test('a sheet takes the keyboard, keeps it from what lies below and gives it back', async ({ app }) => {
  await signIn(app);
  await expect(app.getByText('How do you open a talk about pay?')).toBeVisible();
  const sort = seen(app, 'feed-sort');
  await sort.press('Enter');
  const sheet = app.getByRole('dialog');
  await expect(sheet).toBeFocused();
  const focused = () => sheet.evaluate((dialog) => dialog.contains(document.activeElement));
  await app.keyboard.press('Tab');
  expect(await focused()).toBe(true);
  // The page ends with the sheet.
  for (let step = 0; step < 8; step++) await app.keyboard.press('Tab');
  expect(await app.evaluate(() => document.activeElement?.closest('[inert]'))).toBeNull();
  await app.keyboard.press('Escape');
  await expect(sheet).toHaveCount(0);
  await expect(sort).toBeFocused();
});

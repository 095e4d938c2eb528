import type { Page } from '@playwright/test';
import { PASSWORD } from '../server/seed/texts';
import english from '../src/i18n/catalogues/en.json';
import mongolian from '../src/i18n/catalogues/mn.json';
import { expect, test } from './fixtures';
import { seen } from './helpers';

/** Presses the Tab key until the focus is on what has this name, as somebody without a pointer would. */
async function goTo(page: Page, name: string): Promise<void> {
  const passed: string[] = [];
  while (!passed.at(-1)?.includes(name)) {
    expect(passed.length, `The Tab key reaches only ${passed.join(', ')}`).toBeLessThan(40);
    await page.keyboard.press('Tab');
    const focused = await page.evaluate(() => {
      const { activeElement } = document;
      // Screens and sheets hold the focus only until the first key.
      if (!(activeElement instanceof HTMLElement) || activeElement.tabIndex < 0) return '';
      const [label, hint] = ['aria-label', 'placeholder'].map((name) => activeElement.getAttribute(name));
      return label || hint || activeElement.textContent;
    });
    passed.push(focused);
  }
}

test('the way to a conversation, and a message and what can be done with it, need no pointer', async ({ app }) => {
  const press = async (name: string) => {
    await goTo(app, name);
    await app.keyboard.press('Enter');
  };
  await press(mongolian['mobile.routes.login']);
  await goTo(app, mongolian['login.email']);
  await app.keyboard.type('anna@post.example');
  await goTo(app, mongolian['login.password']);
  await app.keyboard.type(PASSWORD);
  await app.keyboard.press('Enter');
  await expect(seen(app, 'open-chat')).toBeVisible();

  await press(english['mobile.channel_list.dms']);
  await expect(seen(app, 'conversations').getByText('Random', { exact: true })).toBeVisible();
  await press('Random');
  await expect(seen(app, 'message-input')).toBeVisible();
  await goTo(app, 'Write to');
  await app.keyboard.type('By keys alone');
  await press('Send');
  const message = seen(app, 'post-list').getByRole('article').filter({ hasText: 'By keys alone' });
  await expect(message).toBeVisible();
  await expect(seen(app, 'message-input')).toBeFocused();

  await press('By keys alone');
  await expect(app.getByRole('dialog')).toBeFocused();
  await app.keyboard.press('Escape');
  await expect(message).toBeFocused();
  await app.keyboard.press('Escape');
  await expect(seen(app, 'channel-random')).toBeFocused();
});

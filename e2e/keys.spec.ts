import type { Page } from '@playwright/test';
import { PASSWORD } from '../server/seed/texts';
import english from '../src/i18n/catalogues/en.json';
import mongolian from '../src/i18n/catalogues/mn.json';
import { expect, test } from './fixtures';
import { openChannel, pickFiles, seen, signIn, write } from './helpers';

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

async function pressAt(page: Page, name: string): Promise<void> {
  await goTo(page, name);
  await page.keyboard.press('Enter');
}

test('the way to a conversation, and a message and what can be done with it, need no pointer', async ({ app }) => {
  const press = (name: string) => pressAt(app, name);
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
  // It went down in the browser's own search, which it has closed.
  await app.keyboard.up('Escape');
  // The key takes back a word that is being composed, and comes up when that is over.
  const driver = await app.context().newCDPSession(app);
  const compose = (text: string) =>
    driver.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await compose('に');
  await app.keyboard.down('Escape');
  await compose('');
  await app.keyboard.up('Escape');
  await app.keyboard.type('By keys alone');
  // Nothing can be done with a message that is still on its way.
  const sent = app.waitForResponse('**/api/v4/posts');
  await press('Send');
  await sent;
  const message = seen(app, 'post-list').getByRole('article').filter({ hasText: 'By keys alone' });
  await expect(message).toBeVisible();
  await expect(seen(app, 'message-input')).toBeFocused();

  await press('By keys alone');
  await expect(app.getByRole('dialog')).toBeFocused();
  await app.keyboard.press('Escape');
  await expect(message).toBeFocused();
  await expect(message).toHaveAccessibleName(/^You By keys alone \d/);
  await app.keyboard.press('Escape');
  await expect(seen(app, 'channel-random')).toBeFocused();
});

test('files, reactions and answers need no pointer', async ({ app }) => {
  await signIn(app);
  await openChannel(app, 'Random');
  const input = seen(app, 'message-input');
  await write(app, 'Who comes along?');
  const message = seen(app, 'post-list').getByRole('article').filter({ hasText: 'Who comes along?' });
  await expect(message).toBeVisible();
  // What is pressed before a sheet is there still goes to the page below.
  const openOptions = async () => {
    await pressAt(app, 'Who comes along?');
    await expect(app.getByRole('dialog')).toBeFocused();
  };

  await input.focus();
  const file = { name: 'plan.txt', mimeType: 'text/plain', buffer: Buffer.from('At noon.') };
  await pickFiles(app, () => pressAt(app, english['mobile.file_upload.browse']), [file]);
  await pressAt(app, 'plan.txt');
  await expect(seen(app, 'draft-file')).toHaveCount(0);
  await expect(input).toBeFocused();

  await openOptions();
  await pressAt(app, english['mobile.post_info.add_reaction']);
  await expect(seen(app, 'emoji-search')).toBeVisible();
  await goTo(app, 'grinning');
  await app.keyboard.press('ArrowRight');
  await app.keyboard.press('Enter');
  await expect(message).toBeFocused();
  await pressAt(app, 'smiley 1');
  await expect(seen(app, 'reaction-smiley')).toHaveCount(0);

  await openOptions();
  await pressAt(app, english['mobile.post_info.reply']);
  await expect(input).toBeFocused();
});

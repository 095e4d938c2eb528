import type { JSHandle, Page } from '@playwright/test';
import type { NavigationModule } from '@/platform/navigation/types';
import { expect, test } from './fixtures';

type Commands = NavigationModule['testing']['commands'];

/** The app's own screens make room for plain ones, so that only navigation is tested. */
async function openTabs(page: Page): Promise<{ commands: JSHandle<Commands>; events(): Promise<string> }> {
  await page.waitForFunction(() => (globalThis.platformTesting?.navigation?.ids().length ?? 0) > 0);
  const commands = await page.evaluateHandle(() => {
    const commands = globalThis.platformTesting?.navigation?.commands;
    if (!commands) throw new Error('The page was not served for tests.');
    return commands;
  });
  const log = await commands.evaluateHandle(async (navigation) => {
    navigation.registerComponent('Plain', (props) => `This is ${props.componentId}`);
    const stacks = ['Board', 'Jobs', 'Search'].map((id) => ({
      stack: [{ name: 'Plain', id, options: { topBar: { title: { text: `Title of ${id}` } } } }],
    }));
    await navigation.setRoot({ bottomTabs: { id: 'TABS', children: stacks } });
    const events: string[] = [];
    navigation.onAppeared(({ componentId }) => events.push(`+${componentId}`));
    navigation.onDisappeared(({ componentId }) => events.push(`-${componentId}`));
    navigation.onTabPressed(({ tabIndex }) => events.push(`press ${tabIndex}`));
    navigation.onTabSelected((tab) => events.push(`${tab.unselectedTabIndex} to ${tab.selectedTabIndex}`));
    return events;
  });
  return { commands, events: () => log.evaluate((events) => events.splice(0).join(', ')) };
}

const screen = (page: Page, id: string) => page.getByTestId(`screen-${id}`);

test('tabs, pushes and the way back', async ({ app }) => {
  const { commands, events } = await openTabs(app);
  await expect(screen(app, 'Board')).toContainText('Title of Board');

  await app.getByTestId('tab-2').click();
  await expect(screen(app, 'Search')).toBeVisible();
  await expect(screen(app, 'Board')).toBeHidden();
  await app.getByTestId('tab-2').click();
  expect(await events()).toBe('press 2, -Board, +Search, 0 to 2, press 2');

  await commands.evaluate((navigation) => navigation.mergeOptions('TABS', { bottomTabs: { currentTabIndex: 0 } }));
  expect(await events()).toBe('-Search, +Board, 2 to 0');

  const hideTabs = { bottomTabs: { visible: false } };
  await commands.evaluate(async (navigation, options) => {
    for (const id of ['Detail', 'Detail', 'Rate']) await navigation.push('Board', { name: 'Plain', id, options });
  }, hideTabs);
  await expect(screen(app, 'Rate')).toBeVisible();
  await expect(app.getByTestId('tab-0')).toBeHidden();
  await commands.evaluate((navigation) => navigation.popTo('Detail'));
  await app.getByTestId('back').filter({ visible: true }).click();
  await expect(screen(app, 'Detail')).toHaveCount(1);
  await app.keyboard.press('Escape');
  await expect(screen(app, 'Detail')).toHaveCount(0);
  expect(await events()).toBe(
    '-Board, +Detail, -Detail, +Detail, -Detail, +Rate, -Rate, +Detail, -Detail, +Detail, -Detail, +Board',
  );

  await commands.evaluate(async (navigation) => {
    for (const id of ['A', 'B']) await navigation.push('Board', { name: 'Plain', id });
    await navigation.popToRoot('B');
    await navigation.popToRoot('Board');
    for (const id of ['C', 'D']) await navigation.push('Board', { name: 'Plain', id });
  });
  // A busy page hears of two presses on Back at once.
  await app.evaluate(() => history.go(-2));
  await expect(screen(app, 'Board')).toBeVisible();
  expect(await commands.evaluate((navigation) => navigation.pop('C').catch(({ code }) => code))).toBe('notShown');
  // Where nothing is left to close, the browser's Back leaves the app.
  await app.goBack();
  await expect.poll(() => app.url()).toBe('about:blank');
});

test('modals, overlays and options', async ({ app }) => {
  const { commands, events } = await openTabs(app);
  await commands.evaluate(async (navigation) => {
    await navigation.showModal({ stack: [{ name: 'Plain', id: 'Search' }] });
    await navigation.push('Search', { name: 'Plain', id: 'Result' });
    const glass = { modalPresentationStyle: 'overCurrentContext', topBar: { visible: false } } as const;
    await navigation.showModal({ stack: [{ name: 'Plain', id: 'Sheet', options: glass }] });
    await navigation.showOverlay({
      name: 'Plain',
      id: 'Alert',
      options: { overlay: { interceptTouchOutside: false } },
    });
  });
  await expect(screen(app, 'Result')).toBeVisible();
  await expect(screen(app, 'Board')).toBeHidden();
  expect(await events()).toBe('-Board, +Search, -Search, +Result, +Sheet, +Alert');

  await app.keyboard.press('Escape');
  await expect(screen(app, 'Sheet')).toHaveCount(0);
  expect(await events()).toBe('-Sheet, +Result');

  // The tab and the modal have the same id: the dot belongs to the tab, the title to the modal.
  await commands.evaluate((navigation) => {
    navigation.mergeOptions('Search', {
      topBar: { title: { text: 'Found' } },
      bottomTab: { dotIndicator: { visible: true } },
    });
    return navigation.pop('Result');
  });
  await expect(screen(app, 'Search').filter({ visible: true })).toContainText('Found');
  await commands.evaluate((navigation) => navigation.dismissModal('Search'));
  await expect(app.getByTestId('tab-2-dot')).toBeVisible();

  // A touch goes past the overlay, which also outlives a new root.
  await app.getByTestId('tab-1').click();
  await expect(screen(app, 'Jobs')).toBeVisible();
  await commands.evaluate(async (navigation) => {
    await navigation.showModal({ stack: [{ name: 'Plain', id: 'Last' }] });
    await navigation.setRoot({ stack: [{ name: 'Plain', id: 'Login' }] });
  });
  await expect(screen(app, 'Last')).toHaveCount(0);
  await expect(screen(app, 'Alert')).toBeVisible();
  await commands.evaluate((navigation) => navigation.dismissOverlay('Alert'));
  await expect(screen(app, 'Alert')).toHaveCount(0);
});
